#include "skills/BaseSkill.h"

// 七星坠: three stars fall, one after the other, each on an enemy of its own.
class Skill_35 : public BaseSkill {
    void SkillInit() override {
        for (const CustomEventType end : FightEndEvents) Listen(end, &Skill_35::StopVolley);
    }
    void OnCastAnimaLanuch() override {
        const FighterList enemies = GetRandomEnemyWithCount(3);
        StartVolley(static_cast<int>(enemies.size()), 0.7f, [this, enemies, nextIndex = size_t{0}]() mutable {
            Fighter* enemy = enemies[nextIndex++];
            const auto strike = [this, enemy] { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); };
            ShowEffect(main, enemy->gameObject->Position(), strike, GetActorPositiveDirection());
        });
    }
};
static const Registered<Skill_35> skill35(35, CastAnimaType::SpecialAnima);
