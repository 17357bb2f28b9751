#include "skills/BaseSkill.h"
#include "skills/ChargeElect.h"

// 蓄雷: calls lightning on an enemy, and a spark of it stays for 天雷 (21).
class Skill_22 : public BaseSkill {
    void SkillInit() override {
        energyBar = m_actor->gameObject->GetOrAdd<ChargeElect>();
        energyBar->Init("dianqiu", 3);
    }
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(main, GetRandomEnemy(),
                            [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
        energyBar->Charge();
    }

    ChargeElect* energyBar = nullptr;
};
static const Registered<Skill_22> skill22(22);
