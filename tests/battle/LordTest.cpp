/*
 * Puts a lord and a very tough enemy on a test battlefield and checks how the lord turns into a
 * beast for a limited time, and how his mana grows and is spent. SetUp ties the lord to a battle
 * screen, so a test can tap the real buttons or call the lord directly. The tests keep the lord's
 * view and attributes from before the transformation, let time pass, and compare. The mana tests
 * create a MagicManager of their own and feed it with events, deaths and waiting.
 */
#include "battle/lord/Lord.h"

#include "app/GameFactory.h"
#include "battle/Battlefield.h"
#include "battle/lord/LordUI.h"
#include "battle/lord/MagicManager.h"
#include "battle/ui/BattleUI.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "config/lords/LordConfig.h"
#include "platform/ui/UIRoot.h"
#include "platform/ui/Ui.h"
#include "skills/BaseSkill.h"
#include "skills/lord/CastCutIn.h"

using enum CustomEventType;

class LordBattleTest : public Battlefield {
protected:
    static constexpr int ZhuQue = 12;  // a beast with two skills that have buttons

    BattleUI* screen = nullptr;
    Lord* lord = nullptr;
    Fighter* enemy = nullptr;

    // The order matters: PlaceLord reads the places of the skill buttons from the screen's lord
    // panel, so the screen comes first, and the panel's Init needs the finished lord.
    void SetUp() override {
        Battlefield::SetUp();
        screen = Templates::Create<BattleUI>("Prefabs/UI/BattleUI", UIRoot::Current()->gameObject);
        field->bUI = screen;
        lord = PlaceLord();
        screen->userLordUI->Init(lord);
        enemy = Place(BattleSide::Enemy);
        // An enemy with one point of physical power and a million health keeps the fight going
        // through the long waits below.
        enemy->attribute->power_physical = 1;
        enemy->attribute->curHp = enemy->attribute->maxHp = 1000000;
    }
    // The mana tests pass the battle seconds per unit of mana here: 5 means one unit every five
    // seconds, 0 none at all. The value must be in the record before Init receives it. Every call
    // creates and registers a further lord.
    Lord* PlaceLord(float manaIncrease = 5) {
        const auto record = ConfigManager::lordData.GetLocalLordAttr(1, 10, ZhuQue, 3, 0);
        record->mana_Increase = manaIncrease;
        Lord* placed = GameFactory::CreateLord(1, 1, ZhuQue);
        const LordUI* panel = screen->userLordUI;
        placed->Init(record, BattleSide::User, {0, 0, -6}, glm::quat(1, 0, 0, 0), panel->bigSkillUIPos,
                     panel->smallSkillUIPos, nullptr);
        field->Register(placed);
        return placed;
    }
    static void Raise(CustomEventType type) { EventManager::DispatchSimpleEvent(type); }
};

TEST_F(LordBattleTest, LordTransformsIntoHisBeastForALimitedTime) {
    // This is a copy, so it keeps the old values while the transformation changes the lord's
    // attribute. In contrast, own is just a pointer, and comparing it with lord->view tells which
    // figure is on show.
    const FighterBattleAttribute before = *lord->attribute;
    const FighterView* own = lord->view;
    EXPECT_EQ(before.curHp, before.maxHp);
    EXPECT_FALSE(UiDriver::Tap("transformBtn"));  // ignored: the fight hasn't begun
    StartFight();
    Frames();
    // The change is made before the transformation and must still be there after it, so the
    // interval is later compared with the old value minus 0.5 instead of the old value itself.
    lord->attribute->curAttackInterval -= 0.5f;  // as a speed buff does
    ASSERT_TRUE(UiDriver::Tap("transformBtn"));
    EXPECT_TRUE(lord->isInTransform());
    EXPECT_EQ(lord->view, own);  // the lord keeps his own figure until the light effect of the transformation has ended
    Seconds(0.5f);
    EXPECT_NE(lord->view, own);
    EXPECT_FALSE(own->body.model->IsActive());
    EXPECT_GT(lord->attribute->maxHp, before.maxHp);
    EXPECT_EQ(lord->attribute->attackRange, 14);
    EXPECT_GT(lord->attribute->projectileTypeID, 0);
    EXPECT_TRUE(screen->userLordUI->bigSkillUIPos->IsActive());
    ASSERT_TRUE(lord->activeSkill && lord->chooseTargetSkill);

    const auto& config = *ConfigManager::lordData.GetConfigByID(1);
    // Polls in steps of 0.1 s and gives up a second after the configured duration, so a
    // transformation that doesn't end fails the next check instead of hanging the test.
    for (float waited = 0; lord->isInTransform() && waited < config.transformDuration + 1; waited += 0.1f)
        Seconds(0.1f);
    EXPECT_FALSE(lord->isInTransform());
    EXPECT_TRUE(screen->userLordUI->bigSkillUIPos->IsActive());  // the buttons of the beast's skills are shrinking
    // The flag falls before the figure and the attributes change back. In between the skill button
    // is still on the screen, but it must refuse the cast.
    EXPECT_FALSE(lord->activeSkill->OnSkillBtn());
    Seconds(1);
    EXPECT_EQ(lord->view, own);
    EXPECT_TRUE(own->body.model->IsActive());
    EXPECT_EQ(lord->attribute->maxHp, before.maxHp);
    EXPECT_EQ(lord->attribute->power_magical, before.power_magical);
    EXPECT_EQ(lord->attribute->attackRange, before.attackRange);
    EXPECT_FLOAT_EQ(lord->attribute->curAttackInterval, before.curAttackInterval - 0.5f);
    EXPECT_FALSE(screen->userLordUI->bigSkillUIPos->IsActive());
    EXPECT_FALSE(screen->userLordUI->startTransformEffect->gameObject->IsActive());
    // The command goes straight to the lord, because the button is hidden during the cooldown and
    // can't be tapped.
    lord->OnTransformCommand();
    EXPECT_FALSE(lord->isInTransform());  // ignored: the transformation is still in cooldown
    EXPECT_FALSE(screen->userLordUI->transformBtn->gameObject->IsActive());
    Seconds(config.transformCd);
    // The fraction refers to the lord's normal maximum, not to the larger one of the beast. One
    // point below the maximum plus the beast's bonus exceeds it, which gives 1. Half of the normal
    // maximum, set while he is the beast, gives about 0.5; the tolerance absorbs the rounding.
    lord->attribute->curHp = before.maxHp - 1;
    ASSERT_TRUE(UiDriver::Tap("transformBtn"));  // the button is back although the lord's state hasn't changed
    EXPECT_TRUE(lord->isInTransform());
    EXPECT_EQ(lord->HealthFractionAfterTransformation(), 1);  // the beast's additional health also heals him
    lord->attribute->curHp = before.maxHp / 2;
    EXPECT_NEAR(lord->HealthFractionAfterTransformation(), 0.5f, 0.01f);
}

// The lord transforms into a beast. A freeze or stun that begins meanwhile continues in the beast's form, and must be
// gone when he turns back.
TEST_F(LordBattleTest, LordIsNoLongerStunnedOrFrozenAfterHisTransformation) {
    StartFight();
    FighterView* own = lord->view;
    lord->OnTransformCommand();
    // The freeze begins while the lord still shows his own figure, so it has to pass to the
    // beast's view when the figures are swapped.
    lord->ActFrozen(1, "");
    Seconds(0.5f);
    ASSERT_NE(lord->view, own);
    EXPECT_EQ(lord->view->motionSpeed, 0);
    Seconds(1);
    EXPECT_EQ(lord->view->motionSpeed, 1);
    Seconds(20);
    EXPECT_EQ(lord->view, own);
    // The lord's own view was on show when the freeze began. It must not come back with the
    // standstill from that time, although the freeze ended on the beast's view.
    EXPECT_EQ(own->motionSpeed, 1);
    EXPECT_GT(own->body.animator->speed, 0);

    Seconds(40);  // until the lord can transform again
    lord->OnTransformCommand();
    lord->ActStun(2);
    Seconds(0.5f);
    ASSERT_NE(lord->view, own);
    EXPECT_EQ(lord->view->body.animator->Current(), "stun");
    // The victory comes while the beast is on show. After turning back, the lord's own figure must
    // play the win animation and not the stun that began before the swap.
    Raise(Battle_Win);
    Seconds(30);
    ASSERT_EQ(lord->view, own);
    EXPECT_EQ(own->body.animator->Current(), "win");
}

TEST_F(LordBattleTest, DeathEndsTheLordsTransformation) {
    const int maxHp = lord->attribute->maxHp;
    FighterView* own = lord->view;
    // The first death comes just after the command, around the light effect; the second comes when
    // the beast has replaced the lord's figure. Both must restore figure and health maximum within
    // 0.4 s.
    for (const float wait : {0.1f, 2.0f}) {
        StartFight();
        lord->OnTransformCommand();
        ASSERT_TRUE(lord->isInTransform());
        Seconds(wait);
        lord->BeenSeckill();
        Seconds(0.4f);
        EXPECT_FALSE(lord->isInTransform());
        EXPECT_EQ(lord->view, own);
        EXPECT_TRUE(own->body.model->IsActive());
        EXPECT_EQ(lord->attribute->maxHp, maxHp);
        // The second round uses the same lord, so he has to be alive again and past his cooldown.
        lord->StopDead();
        lord->Revive(1);
        Seconds(40);  // until the lord can transform again
    }
}

TEST_F(LordBattleTest, TransformationTimerPausesBetweenStages) {
    StartFight();
    lord->OnTransformCommand();
    Seconds(1);
    Raise(Stage_Completed);
    // This wait is far longer than the transformation lasts in a fight: after the next start, 20 s
    // are enough to end it.
    Seconds(60);
    EXPECT_TRUE(lord->isInTransform());
    StartFight();
    Seconds(20);
    EXPECT_FALSE(lord->isInTransform());
}

// The player casts a skill in the last moment. He doesn't choose the ultimate's target himself.
TEST_F(LordBattleTest, TransformationLastsUntilTheRunningSkillEnds) {
    const auto& config = *ConfigManager::lordData.GetConfigByID(1);
    enemy->attribute->IsImmunePhysicalHurt = true;  // only the two skills can hurt him, not normal attacks
    for (const bool isUltimate : {false, true}) {
        StartFight();
        lord->OnTransformCommand();
        Seconds(0.3f);
        // The duration counts battle time, so it is divided by the game speed. Both waits together
        // exceed the result by 0.1 s: with a duration of 15 and a speed of 1.5, they last 10.1 s
        // instead of 10. The lord must still be transformed then, so his time doesn't run from the
        // command itself.
        Seconds(config.transformDuration / BattleManager::GameSpeed - 0.2f);
        ASSERT_TRUE(lord->isInTransform());
        isUltimate ? lord->CastTransformChooseSkill() : lord->CastTransformActiveSkill();
        Frames();
        // A skill may show as a cut-in or as a running cast. Asking for both keeps the loop below
        // from stopping while one of them still holds.
        const auto isCasting = [&] { return lord->CurrentCast() || CastCutIn::IsRunningFor(lord); };
        ASSERT_TRUE(isCasting());
        const int health = enemy->attribute->curHp;
        while (isCasting()) {
            EXPECT_TRUE(lord->isInTransform());
            Frames();
        }
        Frames(2);
        EXPECT_FALSE(lord->isInTransform());
        // Health is compared a second after the cast, which leaves time for damage that arrives
        // late.
        Seconds(1);
        EXPECT_LT(enemy->attribute->curHp, health);
        Seconds(config.transformCd);
    }
}

TEST_F(LordBattleTest, ShoutAnimationOfALordCallsItsCallbackOnce) {
    int shouts = 0;
    // Counting the calls, and waiting well beyond the first one, also reveals a second call.
    lord->ActShout([&] { ++shouts; });
    Seconds(5);
    EXPECT_EQ(shouts, 1);
}

TEST_F(LordBattleTest, ManaRegeneratesInWholeUnitsUpToItsMaximum) {
    struct Case {
        const char* what;
        float secondsPerUnit, battleSeconds;
        int expected;
    };
    // The bar starts at 3 and holds 8. After 5.1 s at 5 s per unit, one whole unit has been added,
    // which makes 4. After 60 s it would be 12 units, but the bar stops at 8. After 0.31 s at 0.1
    // s per unit, three units make 6. The small extra times put the check just past the last whole
    // unit.
    for (const Case& one : {Case{"as it begins", 5, 0, 3},
                            {"one after its time", 5, 5.1f, 4},
                            {"a full bar", 5, 60, 8},
                            {"tenths of a second", 0.1f, 0.31f, 6},
                            {"none by waiting", 0, 60, 3}}) {
        SCOPED_TRACE(one.what);
        MagicManager* mana = GameFactory::CreateMagicManager(screen->magicManagerPostion, true);
        mana->Init(PlaceLord(one.secondsPerUnit), 8);
        Raise(Start_Fight);
        Seconds(one.battleSeconds / BattleManager::GameSpeed);
        EXPECT_EQ(mana->curMana(), one.expected);
        Destroy(mana->gameObject);
    }
}

TEST_F(LordBattleTest, KillsAndCompletedStagesRestoreManaUntilTheLordDies) {
    MagicManager* mana = GameFactory::CreateMagicManager(screen->magicManagerPostion, true);
    mana->Init(lord, 8);
    Raise(Start_Fight);
    mana->FrozenMagicInDuration(3);
    mana->FrozenMagicInDuration(2);
    // These 4.8 battle seconds are less than the 5 that a unit takes, so the gains below come from
    // the kill and the completed stage alone.
    Seconds(4.8f / BattleManager::GameSpeed);
    EXPECT_EQ(mana->curMana(), 3);
    Place(BattleSide::Enemy)->BeenSeckill();
    EXPECT_EQ(mana->curMana(), 4);
    Place(BattleSide::User)->BeenSeckill();
    EXPECT_EQ(mana->curMana(), 4);
    Raise(Stage_Completed);
    EXPECT_EQ(mana->curMana(), 5);
    // Waiting between two stages adds nothing, though 20 s would be enough for several units in a
    // fight.
    Seconds(20);
    EXPECT_EQ(mana->curMana(), 5);
    // A cost above the current mana is refused as a whole: 5 stays 5 and doesn't drop to 0 or
    // below.
    mana->CostMana(6);
    EXPECT_EQ(mana->curMana(), 5);
    mana->CostMana(5);
    EXPECT_EQ(mana->curMana(), 0);
    mana->Recovery(2);
    // Death empties the bar, including the 2 units just restored, and a new fight doesn't start it
    // again.
    lord->BeenSeckill();
    EXPECT_EQ(mana->curMana(), 0);
    Raise(Start_Fight);
    Seconds(20);
    EXPECT_EQ(mana->curMana(), 0);
}
