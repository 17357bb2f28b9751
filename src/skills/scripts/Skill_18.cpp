#include "skills/BaseSkill.h"

// 鹰视狼顾: his look hurts all enemies, and the further they stand below him the slower they become.
class Skill_18 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Blast(GetNearestEnemy(), Everywhere, [this](Fighter* enemy) {
            const float seconds = C;
            MagicalSkillHurtTarget(enemy, Level(A, B), hit1);
            const int slower = std::max(0, m_actor->attribute->level + 20 - enemy->attribute->level);
            AddBaseBuffToTarget(
                enemy, {}, seconds, [slower](Fighter* slowed) { SlowDownTarget(slowed, static_cast<float>(slower)); },
                [](Fighter* slowed) { SlowDownTarget(slowed, 0); });
        });
    }
};
static const Registered<Skill_18> skill18(18, CastAnimaType::SpecialAnima);
