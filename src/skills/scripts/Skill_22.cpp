#include "skills/ChargeElect.h"
#include "skills/LightningSkill.h"

// 蓄雷: lightning strikes a random enemy. Each cast also stores a charge for skill 21 (天雷).
class Skill_22 : public LightningSkill {
    void SkillInit() override {
        energyBar = m_actor->gameObject->GetOrAdd<ChargeElect>();
        energyBar->Init("dianqiu", 3);
    }
    void OnCastAnimaLanuch() override {
        StrikeRandomEnemies(1);
        energyBar->Charge();
    }

    ChargeElect* energyBar = nullptr;
};
static const Registered<Skill_22> skill22(22);
