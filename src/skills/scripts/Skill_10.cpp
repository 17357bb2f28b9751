#include "app/EngineUtils.h"
#include "battle/fighter/FighterView.h"
#include "skills/BaseSkill.h"

// 雷霆怒吼: hurts, stuns and knocks up all enemies around the caster. He can't be pushed during the cast.
class Skill_10 : public BaseSkill {
    void OnCastBegin() override {
        m_actor->view->SetCanCollide(false);
        BaseSkill::OnCastBegin();
    }
    void OnCastAnimaLanuch() override {
        const float radius = D;
        Blast(m_actor, radius, [this](Fighter* enemy) {
            const float seconds = C;
            StunTarget(enemy, seconds);
            FlyTarget(enemy, 2);
            PhysicalSkillHurtTarget(enemy, Level(A, B));
        });
    }
    void Deactive() override {
        StartRoutine(EngineUtils::TimeCountDown(0.5f, [this] {
            if (!isCasting) m_actor->view->SetCanCollide(true);
        }));
    }
};
static const Registered<Skill_10> skill10(10, CastAnimaType::SpecialAnima);
