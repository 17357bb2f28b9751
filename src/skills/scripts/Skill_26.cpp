#include "skills/BaseSkill.h"

// 破法: strips all enemies of some of their guard against magic.
class Skill_26 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        for (Fighter* each : GetAllEnemy()) {
            PointEffectAtTarget(main, each, [this](Fighter* enemy) {
                const float seconds = C;
                Weaken(enemy, FighterAttrEnum::Armor_magical, Level(A, B), seconds);
            });
        }
    }
};
static const Registered<Skill_26> skill26(26);
