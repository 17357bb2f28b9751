#include "skills/BaseSkill.h"

// 背水列阵: makes friends immune to crowd control and raises their physical armour for a while. The chance falls with
// the friend's level.
class Skill_185 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float chance = A, fallOff = B, seconds = E;
        const int armour = Level(C, D);
        for (Fighter* ally : GetAllFriend()) {
            if (!ProbabilityHappen(LevelProbability(ally, chance, fallOff))) continue;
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
