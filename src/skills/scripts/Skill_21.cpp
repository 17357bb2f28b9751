#include "skills/ChargeElect.h"
#include "skills/LightningSkill.h"

// 天雷: lightning strikes random enemies. Charges stored by skill 22 (蓄雷) add strikes and are used up.
class Skill_21 : public LightningSkill {
    void OnCastAnimaLanuch() override {
        auto* energyBar = m_actor->gameObject->Get<ChargeElect>();
        const int charges = energyBar ? energyBar->Consume() : 0;
        const float extra = charges == 1 ? D : charges == 2 ? E : charges == 3 ? F : 0;
        StrikeRandomEnemies(Truncate(C) + Truncate(extra));
    }
};
static const Registered<Skill_21> skill21(21, CastAnimaType::SpecialAnima);
