/*
 * Sweeps over the whole skill table to find skills that leave something behind when they are cut
 * short. For each skill, Fight sets up the same squad, casts, interrupts, lets further events
 * happen and then compares the game's speed, the layers, the tap handlers and the fighters with
 * their usual state. The table is divided among the test's parameters, and the id of a skill fixes
 * its speed, its delay and its interruption, so a failure can be repeated.
 */
#include "config/ConfigManager.h"
#include "config/skills/SkillConfig.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Time.h"
#include "platform/ui/Gestures.h"
#include "skills/BaseSkill.h"
#include "skills/SkillBattle.h"
#include "skills/lord/CastCutIn.h"

// Casts each skill of the tables and interrupts its caster in one of five ways. Afterwards, the battle must be in its
// usual state.
class EverySkill : public SkillBattle, public testing::WithParamInterface<int> {
public:
    static constexpr int Parts = 3;  // each part tests every third skill, so that they can run side by side

protected:
    // Read while the fixture is constructed, before a skill can change the layers.
    const unsigned usualLayers = Collisions::ActiveLayers();

    void Interrupt(int interruption) {
        switch (interruption) {
            case 0: me->BeenSeckill(); break;
            case 1: me->SetCanCastSkill(false), me->stateMachine->ChangeToState(FighterNormalAttack()); break;
            case 2: me->ActStun(1); break;
            case 3: {  // interrupted by another skill, which only plays its animation
                constexpr int withoutClass = -1;
                BaseSkill* other = BaseSkill::AddSkillToTarget(me->gameObject, withoutClass);
                other->Init(me, std::make_shared<SkillInfo>(withoutClass, SkillSlotType::NormalSkill_2, 1), nullptr);
                other->StartAct();
                break;
            }
            case 4: Happen("stage ends"); break;
        }
    }
    void Fight(int id, int interruption) {
        SCOPED_TRACE("skill " + std::to_string(id) + ", cut short in way " + std::to_string(interruption));
        // Counted before the cast, so that a handler which the skill adds and forgets shows up as
        // a difference.
        const size_t taps = Gestures::TapHandlers().Count();
        Set({.skill = id,
             .parameters = "A3 B2 C2 D2 E2 F2 G2",
             .field = "me power_magical=20, friend -2 hp=500, friend 1 ranged, enemy 3, enemy 5 ranged hp=300, enemy 8 "
                      "lord"});
        field->ChangeGameSpeed(static_cast<BattleSpeedLevel>(id % 4));
        Cast();
        // The interruption comes after 0.3, 0.5, 0.7 or 0.9 seconds, to meet skills at different
        // stages. Skill 44, for example, runs at speed level 0, is cut short after 0.3 seconds,
        // and ends by way 4, the end of the stage.
        Seconds(0.3f + 0.2f * static_cast<float>(id % 4));
        Interrupt(interruption);
        // These events come after the interruption, so a listener that the skill failed to remove
        // gets a chance to act.
        Happen("enemy1 strikes me, enemy1 hits me 5, enemy2 burns me 5, enemy1 casts, friend1 healed 5, friend2 dies");
        Seconds(6);
        EXPECT_EQ(Time::Scale(), 1);
        EXPECT_EQ(Collisions::ActiveLayers(), usualLayers);
        EXPECT_EQ(Gestures::TapHandlers().Count(), taps);
        EXPECT_FALSE(CastCutIn::IsAnyRunning());
        // Way 0 kills the caster, and then there is no movement or cast left to check.
        if (me->IsSelfValid()) {
            EXPECT_TRUE(me->view->body.movement->IsEnabled());
            EXPECT_FALSE(me->CurrentCast());
        }
        for (const auto& [name, fighter] : squad) EXPECT_EQ(fighter->gameObject->layer, 0) << name;
    }
};

TEST_P(EverySkill, InterruptedSkillsRestoreTheBattleState) {
    int index = 0;
    // The rows are counted rather than divided by id, so gaps between the ids don't make the parts
    // uneven, and each skill falls into exactly one part.
    for (const auto& [id, row] : ConfigManager::skillData.ConfigMap())
        if (index++ % Parts == GetParam()) Fight(id, id % 5);
}

// Range leaves out its end, so the parameters are 0, 1 and 2.
INSTANTIATE_TEST_SUITE_P(Parts, EverySkill, testing::Range(0, EverySkill::Parts));
