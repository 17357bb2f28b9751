#include "skills/BaseSkill.h"

// 疾风: raises the caster's attack speed for a while.
class Skill_39 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        ShowEffect(main, m_actor, [this] {
            const float seconds = C;
            AddBaseBuffToTarget(
                m_actor, {}, seconds, [this](Fighter*) { SpeedUpAttacks(); },
                [this](Fighter* actor) { actor->attribute->curAttackInterval += changeAttackInterval; });
        });
    }
    void SpeedUpAttacks() {
        float& interval = m_actor->attribute->curAttackInterval;
        const float shortenedInterval =
            CalculateAttackSpeed(interval, ToPercent(LevelFraction(A, B)), ValueChangeMethod::Increase);
        changeAttackInterval = interval - shortenedInterval;
        interval = shortenedInterval;
        ShowBuffText(m_actor, BuffTextType::SpeedIncrese);
    }

    float changeAttackInterval = 0;  // seconds by which the latest cast has shortened the attack interval
};
static const Registered<Skill_39> skill39(39, CastAnimaType::NormalAnima2);
