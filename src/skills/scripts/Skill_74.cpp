#include "skills/BaseSkill.h"

// 铜墙: behind a wall of shields no weapon hurts his side for a while.
class Skill_74 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = A;
        for (Fighter* ally : GetAllFriend()) Immunize(ally, HurtType::PhysicalSkillHurt, seconds, main);
    }
};
static const Registered<Skill_74> skill74(74);
