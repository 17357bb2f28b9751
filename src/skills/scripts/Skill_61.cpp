#include <map>

#include "platform/base/Random.h"
#include "skills/BaseSkill.h"
#include "skills/buffs/BuffEntity.h"

// 连环火: sets one or two enemies on fire. When one of them dies, the fire spreads to one or two others.
class Skill_61 : public BaseSkill {
    void SkillInit() override {
        const float powerFraction = C;
        hurt = RoundHalfEven(powerFraction * static_cast<float>(m_actor->attribute->power_magical) +
                             static_cast<float>(Level(A, B)));
        Listen(CustomEventType::Fighter_WipeOut, &Skill_61::OnWipeOut);
    }
    void OnCastAnimaLanuch() override { SpreadFire(m_actor); }
    void OnWipeOut(Fighter* fallen) {
        if (debuffMap.erase(fallen) > 0) SpreadFire(fallen);
    }
    void SpreadFire(Fighter* from) {
        for (Fighter* enemy : GetRandomEnemyWithCount(Random::Range(1, 3)))
            FlyEffectToTarget(
                main, enemy, [this](Fighter* target) { BurnEnemy(target); }, from->projecticleLanuchPoint());
    }
    // Sets an enemy on fire, or prolongs the fire while he burns.
    void BurnEnemy(Fighter* enemy) {
        const float seconds = D;
        BuffEntity*& fire = debuffMap[enemy];
        if (fire && fire->IsActive()) {
            fire->AddDuration(seconds);
        } else {
            fire = HurtEachSecond(enemy, hurt, seconds, hit1);
        }
    }

    int hurt = 0;
    std::map<Fighter*, BuffEntity*> debuffMap;
};
static const Registered<Skill_61> skill61(61, CastAnimaType::SpecialAnima);
