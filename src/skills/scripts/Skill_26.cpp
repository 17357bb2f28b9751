#include "skills/BaseSkill.h"

// 破法: lowers the magical armour of all enemies for a while.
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
