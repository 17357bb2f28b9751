/*
 * Both buffs scale with each friend's own values at the launch, so a friend with more critical
 * chance gains more.
 */
#include "skills/BaseSkill.h"

// 同袍: raises critical chance and attack speed of nearby friends for a while.
class Skill_83 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float crit = LevelFraction(A, B), speed = ToPercent(LevelFraction(C, D)), seconds = E, radius = F;
        for (Fighter* ally : GetTargetSurround(m_actor->curSide, radius)) {
            Strengthen(ally, FighterAttrEnum::Crit_physical, Share(crit, ally->attribute->crit_physical), seconds,
                       main);
            // The buff wants the difference, not the new interval: if an interval of 2 becomes
            // 1.6, it is shortened by 0.4.
            const float interval = ally->attribute->curAttackInterval;
            AddAttrBuffToTarget(ally, FighterAttrEnum::AttackInterval, ValueChangeMethod::Decrease,
                                interval - CalculateAttackSpeed(interval, speed, ValueChangeMethod::Increase), {},
                                seconds, BuffTextType::SpeedIncrese);
        }
    }
};
static const Registered<Skill_83> skill83(83);
