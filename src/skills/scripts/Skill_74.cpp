#include "skills/BaseSkill.h"

// 铜墙: makes all friends immune to physical damage for a while.
class Skill_74 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = A;
        for (Fighter* ally : GetAllFriend()) Immunize(ally, HurtType::PhysicalSkillHurt, seconds, main);
    }
};
static const Registered<Skill_74> skill74(74);
