#include <algorithm>

#include "skills/BaseSkill.h"

// 白马破法: hurts and silences the one or two enemies with the highest magical power, or three if the caster's bond
// with certain heroes is active. The damage grows with their magical power.
class Skill_177 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float secondTargetChance = E;
        const int bond = Truncate(F);
        const size_t count = IsTargetHaveJiban(m_actor, bond) ? 3 : ProbabilityHappen(secondTargetChance) ? 2 : 1;
        FighterList mages = GetAllEnemy();
        std::stable_sort(mages.begin(), mages.end(), [](const Fighter* a, const Fighter* b) {
            return a->attribute->power_magical > b->attribute->power_magical;
        });
        mages.resize(std::min(mages.size(), count));
        for (Fighter* mage : mages) FlyEffectToTarget(main, mage, [this](Fighter* target) { Strike(target); });
    }
    void Strike(Fighter* mage) {
        const float seconds = D;
        const double damageFactor = C;
        Silence(mage, seconds);
        const int64_t hurt = int64_t{Level(A, B)} * mage->attribute->power_magical;
        PhysicalSkillHurtTarget(mage, RoundHalfEven(damageFactor * static_cast<double>(hurt)), hit1);
    }
};
static const Registered<Skill_177> skill177(177, CastAnimaType::SpecialAnima);
