/*
 * At the launch of the cast animation, each friend's shield gets Level(A, B) for C seconds.
 */
#include "skills/BaseSkill.h"

// 金钟罩: gives each friend a shield.
class Skill_6 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        for (Fighter* ally : GetAllFriend()) AddSheildToTarget(ally, hit1, seconds, Level(A, B));
    }
};
static const Registered<Skill_6> skill6(6, CastAnimaType::SpecialAnima);
