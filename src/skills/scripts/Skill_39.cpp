#include "skills/BaseSkill.h"

// 疾风: raises the caster's attack speed for a while.
class Skill_39 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        ShowEffect(main, m_actor, [this] {
            const float seconds = C;
            AddBaseBuffToTarget(
                m_actor, {}, seconds, [this](Fighter*) { Hasten(); },
                [this](Fighter* actor) { actor->attribute->curAttackInterval += changeAttackInterval; });
        });
    }
    void Hasten() {
        float& interval = m_actor->attribute->curAttackInterval;
        const float faster = CalculateAttackSpeed(interval, ToPercent(LevelShare(A, B)), ValueChangeMethod::Increase);
        changeAttackInterval = interval - faster;
        interval = faster;
        ShowBuffText(m_actor, BuffTextType::SpeedIncrese);
    }

    float changeAttackInterval = 0;  // seconds by which the latest cast has shortened the attack interval
};
static const Registered<Skill_39> skill39(39, CastAnimaType::NormalAnima2);
