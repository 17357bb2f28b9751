/*
 * A cast gives each enemy a timed buff whose callbacks add him to cursedEnemies and take him out
 * again; the cast listener only has to look the caster up there.
 */
#include <set>

#include "skills/BaseSkill.h"

// 反间: curses all enemies for a while: each cast hurts its own caster.
class Skill_150 : public BaseSkill {
    void SkillInit() override { Listen(CustomEventType::Fighter_start_cast, &Skill_150::OnCast); }
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        for (Fighter* enemy : GetAllEnemy()) {
            AddBaseBuffToTarget(
                enemy, main, seconds, [this](Fighter* target) { cursedEnemies.insert(target); },
                [this](Fighter* target) { cursedEnemies.erase(target); });
        }
    }
    void OnCast(Fighter* caster) {
        // The listener isn't limited to one fighter, so casts by anyone without the curse must be
        // dropped here.
        if (!cursedEnemies.contains(caster) || !IsEnemy(caster) || !IsTargetValid(caster)) return;
        ShowEffect(hit1, caster);
        caster->UnderMagicSkillHurt(caster, Level(A, B));
    }

    std::set<const Fighter*> cursedEnemies;
};
static const Registered<Skill_150> skill150(150, CastAnimaType::NormalAnima2);
