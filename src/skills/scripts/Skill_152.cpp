/*
 * Each prisoner has a damage debuff, recorded in prisonDebuffs, alongside a freeze of the same
 * length. A heal or the end of the skill goes through FreePrisoner, which ends both early.
 */
#include <map>

#include "platform/base/Random.h"
#include "skills/BaseSkill.h"
#include "skills/buffs/BuffEntity.h"

// 锁魂: immobilises one or two enemies, who lose health every second. Healing an enemy frees him.
class Skill_152 : public BaseSkill {
    void SkillInit() override { Listen(CustomEventType::Fighter_AddHp, &Skill_152::FreePrisoner); }
    void SkillDespose() override {
        // Loops over a copy, because freeing a prisoner can erase his entry from the map.
        for (const auto& [prisoner, debuff] : std::map(prisonDebuffs)) FreePrisoner(prisoner);
    }
    void OnCastAnimaLanuch() override {
        const auto seconds = static_cast<float>(Truncate(C));
        for (Fighter* enemy : GetRandomEnemyWithCount(Random::Range(1, 3))) {
            // Skipping enemies already held keeps one debuff per fighter, so no entry is
            // overwritten.
            if (!IsTargetValid(enemy) || prisonDebuffs.contains(enemy)) continue;
            prisonDebuffs[enemy] = AddIntervalBuffToTarget(
                enemy, 1, {}, seconds, [this](Fighter* prisoner) { DebuffHurtTarget(prisoner, Level(A, B)); }, {},
                [this](Fighter* prisoner) { prisonDebuffs.erase(prisoner); });
            FrozenTarget(enemy, seconds, hit1);
        }
    }
    void FreePrisoner(Fighter* prisoner) {
        const auto found = prisonDebuffs.find(prisoner);
        if (found == prisonDebuffs.end() || !IsTargetValid(prisoner)) return;
        // The erase callback may invalidate found here, so the next line uses prisoner.
        found->second->Deactive();
        UnFrozenTarget(prisoner);
    }

    std::map<Fighter*, BuffEntity*> prisonDebuffs;
};
static const Registered<Skill_152> skill152(152, CastAnimaType::SpecialAnima);
