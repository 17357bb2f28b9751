#include "skills/BaseSkill.h"

// 背水列阵: has a chance to make each friend immune to crowd control and raise his physical armour for a while. The
// chance is lower for friends above the skill's level.
class Skill_185 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float chance = A, chanceDecreasePerLevel = B, seconds = E;
        const int armour = Level(C, D);
        for (Fighter* ally : GetAllFriend()) {
            if (!ProbabilityHappen(LevelProbability(ally, chance, chanceDecreasePerLevel))) continue;
            AddBaseBuffToTarget(
                ally, main, seconds,
                [=](Fighter* steadfast) {
                    steadfast->attribute->armor_physical += armour;
                    TargetImmuneControlSwitch(steadfast, true);
                },
                [=](Fighter* steadfast) {
                    steadfast->attribute->armor_physical -= armour;
                    TargetImmuneControlSwitch(steadfast, false);
                });
        }
    }
};
static const Registered<Skill_185> skill185(185, CastAnimaType::SpecialAnima);
