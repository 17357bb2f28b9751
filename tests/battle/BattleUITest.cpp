/*
 * Drives the battle screen, the result screen and the loot counters through simulated taps and
 * time, and checks what the player would see. The fixture builds the screen from its prefab and
 * hands it to the field, so hits and deaths of placed fighters act on the same widgets that the
 * tests read. Callbacks count casts, level-ups and exits, which shows whether something happened
 * once, repeatedly or not at all. Time scale and pause are global, so tests that change them
 * restore them at the end.
 */
#include "battle/ui/BattleUI.h"

#include <gmock/gmock.h>

#include <limits>

#include "app/GameFactory.h"
#include "app/ui/Blinks.h"
#include "app/ui/UIType.h"
#include "battle/Battlefield.h"
#include "battle/loot/NormalLootManager.h"
#include "battle/ui/AnimaExpBar.h"
#include "battle/ui/CastSlips.h"
#include "battle/ui/ResultScreen.h"
#include "battle/ui/SkillUI.h"
#include "city/MainCityManager.h"
#include "game/GameManager.h"
#include "net/records/NetAwards.h"
#include "platform/base/Random.h"
#include "platform/scene/Time.h"
#include "platform/ui/ImpatientTaps.h"
#include "platform/ui/Input.h"
#include "player/UserInfo.h"
#include "player/lord/LordLvUpWindow.h"

class BattleUITest : public Battlefield {
protected:
    BattleUI* screen = nullptr;

    // The base set-up has to run first, because the last line writes to the field, which must
    // exist by then.
    void SetUp() override {
        Battlefield::SetUp();
        screen = Templates::Create<BattleUI>("Prefabs/UI/BattleUI", UIRoot::Current()->gameObject);
        field->bUI = screen;
    }
    // Reads the text of the label, so a test sees what is on display and not an internal sum.
    std::string Counted(BattleLootType type) const { return screen->loot[static_cast<int>(type)].label->text; }
};

TEST_F(BattleUITest, BattleScreenShowsStageProgressAndRemainingTime) {
    screen->ShowStageProgress(2, 3);
    screen->ShowLeftTime(84);
    // 84 seconds are one minute and 24 seconds. A negative rest is shown as zero.
    EXPECT_TRUE(Sees("2/3"));
    EXPECT_TRUE(Sees("01:24"));
    screen->ShowLeftTime(-3);
    EXPECT_TRUE(Sees("00:00"));
    int ended = 0;
    // The announcement of the next stage must run to its end and call back although game time
    // stands still.
    Time::Pause();
    screen->ShowChangeStage(2, 3, [&] { ++ended; });
    Frames(3);
    EXPECT_TRUE(Sees("第二"));
    Seconds(2);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(Sees("第二"));
    Time::Resume();
}

TEST_F(BattleUITest, SkillButtonIsDisabledWhileBlockedAndAfterItsHeroDies) {
    SkillUI* skill = GameFactory::CreateSkillUI(screen->user_Fighter_SkillUI_Position[0], false, "DianWei");
    int casts = 0;
    // The callback counts the cast and also reports it as successful, since the raised counter is
    // above zero.
    skill->Init(
        "hero111", 3, [&] { return ++casts > 0; }, false, 4);
    skill->ShowCanCast(true);
    Seconds(0.3f);
    EXPECT_TRUE(skill->canCastObj->IsActive());
    // The exact comparison holds only once the growth to the ready size has finished, hence the
    // wait before it.
    EXPECT_EQ(skill->gameObject->localScale.x, skill->canCastScale);
    EXPECT_TRUE(UiDriver::Tap("SkillUIDianWei"));
    skill->DiableClick(true);
    UiDriver::Tap("SkillUIDianWei");
    // The block is lifted before the hero dies, so the last tap can be refused only because of the
    // death. Of three taps, just the first one counts.
    skill->DiableClick(false);
    skill->ShowFighterDead();
    UiDriver::Tap("SkillUIDianWei");
    EXPECT_EQ(casts, 1);
    EXPECT_TRUE(skill->deadIcon->gameObject->IsActive());
}

// The icon grows when the skill becomes ready. The player has been hammering at its rim.
TEST_F(BattleUITest, SkillCanBeCastAtItsRimAsSoonAsItIsReady) {
    SkillUI* skill = GameFactory::CreateSkillUI(screen->user_Fighter_SkillUI_Position[0], false, "DianWei");
    int casts = 0;
    // Presses before the skill is ready are refused here and don't raise the counter.
    skill->Init(
        "hero111", 3, [&] { return skill->canCastObj->ActiveSelf() && ++casts > 0; }, false, 4);
    Seconds(0.3f);
    const glm::vec2 rim = Ui::PositionOf(skill->gameObject) + glm::vec2(49, 0);
    // A press starts every 12 frames and is released 4 frames later. The skill becomes ready at
    // frame 65, so the presses at 0 to 60 come too early, and those at 72, 84, 96 and 108 make the
    // four casts.
    for (int frame = 0; frame < 120; ++frame) {
        if (frame == 65) skill->ShowCanCast(true);
        if (frame % 12 == 0) Input::Press(rim, Time::RealNow());
        if (frame % 12 == 4) Input::Release(rim);
        Frames();
        ImpatientTaps::OnDrawn(Time::RealNow(), Ui::VisibleWidgets());
    }
    EXPECT_EQ(casts, 4);
}

TEST_F(BattleUITest, ResultScreenClosesOnceAfterItsLastStarAppears) {
    int left = 0;
    // With a scale of zero the stars can appear only if the result screen doesn't depend on scaled
    // time.
    Time::SetScale(0);
    screen->ShowResult(
        true, [&] { ++left; }, nullptr, 2);
    Seconds(1.95f);
    EXPECT_TRUE(screen->result->viewObj->IsActive());
    // Stars are indexed from zero: with two stars won, index 1 is lit and index 2 stays hidden.
    const auto isShown = [&](int star) { return screen->result->starScale[star]->gameObject->IsActive(); };
    EXPECT_TRUE(isShown(1));
    EXPECT_FALSE(isShown(2));
    UiDriver::Tap("result");
    Seconds(1);
    UiDriver::Tap("result");  // ignored until the last star is shown: the tap may be meant for a skill
    EXPECT_EQ(left, 0);
    EXPECT_TRUE(Tap("点击屏幕离开"));
    // A second tap on the same text must not call the exit callback again.
    Tap("点击屏幕离开");
    EXPECT_EQ(left, 1);
    Time::SetScale(1);
}

TEST_F(BattleUITest, RepeatedSkillTapsDoNotCloseTheResultScreen) {
    SkillUI* skill = GameFactory::CreateSkillUI(screen->user_Fighter_SkillUI_Position[0], false, "DianWei");
    int casts = 0, left = 0;
    skill->Init(
        "hero111", 3, [&] { return ++casts > 0; }, false, 4);
    screen->ShowResult(
        true, [&] { ++left; }, nullptr, 3);
    TapRepeatedly("SkillUIDianWei", 4);
    // Proves that the taps still reached the skill while the result was coming up. Otherwise the
    // zero exits below would show nothing.
    EXPECT_GT(casts, 5);
    EXPECT_EQ(left, 0);
    EXPECT_TRUE(screen->result->starScale[2]->gameObject->IsActive());
    Tap("点击屏幕离开");
    EXPECT_EQ(left, 1);
}

// The window of a level-up becomes visible one frame after it is due.
TEST_F(BattleUITest, ResultScreenCannotBeLeftBeforeALevelUpIsSeen) {
    UserInfo::lordInfo = std::make_shared<LordInfo>();
    // The level-up is requested before the result, so it is already due when the result offers to
    // leave.
    GameFactory::CreateLordLvUpWindow()->Show({.lv = 1}, {.lv = 2});
    int left = 0;
    screen->SetResultDelay(0.2f);
    screen->ShowNoStarResult(
        BattleResult::Lose, [&] { ++left; }, nullptr);
    ASSERT_TRUE(WaitFor("点击屏幕离开"));
    // Both taps come as soon as the hint to leave appears, with the level-up not seen yet, and
    // must be ignored.
    for (int tap = 0; tap < 2; ++tap) UiDriver::Tap("result");
    EXPECT_EQ(left, 0);
    EXPECT_TRUE(WaitFor("主公升级"));
}

TEST_F(BattleUITest, DefeatScreenOffersToUpgradeHeroes) {
    int left = 0;
    screen->SetResultDelay(0.2f);
    screen->ShowNoStarResult(
        BattleResult::Lose, [&] { ++left; }, nullptr);
    Seconds(0.3f);
    EXPECT_FALSE(screen->result->resultObj->IsActive());
    Seconds(1);
    SavePicture("defeat");
    UiDriver::Tap("result");
    EXPECT_EQ(left, 0);  // the player may still be tapping skills
    // This button leaves the battle through the same callback and also stores the hero list as the
    // window to recover in the city.
    EXPECT_TRUE(Tap("培养武将"));
    EXPECT_EQ(left, 1);
    EXPECT_EQ(MainCityManager::_recoverUI, UIType::FighterList);
}

// If the heroes gain no experience from a victory, the result shows the winners beside the defeated lord.
TEST_F(BattleUITest, VictoryWithoutExperienceShowsWinnersAndDefeatedLord) {
    Place(BattleSide::User, 111);
    Place(BattleSide::User, 112);
    Fighter *soldier = Place(BattleSide::Enemy, 201), *lord = Place(BattleSide::Enemy, 141);
    // Both enemies fall, but just the one marked as lord may appear in the result; the soldier
    // must be missing.
    lord->attribute->isLord = true;
    lord->BeenSeckill();
    soldier->BeenSeckill();
    Frames(2);
    screen->SetResultDelay(0.2f);
    screen->ShowNoStarResult(
        BattleResult::Win, [] {}, std::make_shared<NetBattleAward>());
    Seconds(1.5f);
    SavePicture("victory of two");
    std::vector<std::string> shownPieces;
    // The suffix lets one comparison check both who is shown and who lies on the ground.
    for (const PieceWidget* piece : FindComponents<PieceWidget>())
        if (piece->IsActive()) shownPieces.push_back(piece->name + (piece->isFlat ? " lies" : ""));
    EXPECT_THAT(shownPieces, testing::UnorderedElementsAre("hero111", "hero112", "hero141 lies"));
    EXPECT_FALSE(Sees("+0"));
}

TEST_F(BattleUITest, NamesOfCastSkillsStayWhileTheGameIsPaused) {
    const Fighter* hero = Place(BattleSide::User, 111);
    ASSERT_TRUE(hero->specialSkill);
    auto* slips = screen->gameObject->FindInSubtree<CastSlips>();
    slips->AddSlip(hero, hero->specialSkill);
    // The same three seconds pass twice: paused they leave the name in place, resumed they remove
    // it.
    Time::Pause();
    Seconds(3);
    EXPECT_EQ(slips->VisibleNames().size(), 1u);
    Time::Resume();
    Seconds(3);
    EXPECT_TRUE(slips->VisibleNames().empty());
}

TEST_F(BattleUITest, CriticalHitFlashesTheScreen) {
    const Widget* flash = FindComponent<MaskBlink>()->Get<Widget>();
    EXPECT_FALSE(flash->enabled);
    Fighter *striker = Place(BattleSide::User), *struck = Place(BattleSide::Enemy);
    struck->BeenHurt(striker, 10, true, false, HurtType::NormalAttackHurt, "");
    Frames(2);
    EXPECT_TRUE(flash->enabled);
    Seconds(0.2f);
    EXPECT_FALSE(flash->enabled);
}

TEST_F(BattleUITest, ExperienceBarAnimatesThroughEachGainedLevel) {
    auto* bar = GameObject::CreateWith<AnimaExpBar>("bar");
    int levels = 0, ends = 0;
    // From 50/100 on level 4 to 20/200 on level 6: two level-ups, one end, and a bar that stops at
    // 20/200 = 0.1.
    bar->Show(
        50, 100, 4, 20, 200, 6, [&] { ++levels; }, [&] { ++ends; });
    Seconds(4);
    EXPECT_EQ(levels, 2);
    EXPECT_EQ(ends, 1);
    EXPECT_NEAR(bar->Value(), 0.1f, 0.01f);
    // A gain of one point on the same level ends within the call: the counter is read without any
    // frame in between.
    bar->Show(50, 100, 4, 51, 100, 4, nullptr, [&] { ++ends; });
    EXPECT_EQ(ends, 2);
    EXPECT_NEAR(bar->Value(), 0.51f, 0.001f);
    levels = 0;
    bar->Show(
        50, 100, 4, 0, 200, 5, [&] { ++levels; }, nullptr);  // the gained experience ends exactly at the next level
    Seconds(2);
    EXPECT_EQ(levels, 1);
    EXPECT_NEAR(bar->Value(), 0, 0.001f);
    // A maximum of zero must give an empty bar and not the result of 0/0.
    bar->Show(0, 0, 1, 0, 0, 1, nullptr, nullptr);
    EXPECT_EQ(bar->Value(), 0);
    // The largest int as maximum stands for the last level. Its bar is expected to be full even
    // with zero points, whether it is reached from level 4 or shown from the start.
    constexpr int LastLevel = std::numeric_limits<int>::max();
    bar->Show(50, 100, 4, 0, LastLevel, 5, nullptr, nullptr);
    Seconds(4);
    EXPECT_NEAR(bar->Value(), 1, 0.001f);
    bar->Show(0, LastLevel, 5, 0, LastLevel, 5, nullptr, nullptr);
    EXPECT_EQ(bar->Value(), 1);
}

// Two stages: 30 % of the loot drops in the first, 70 % in the second.
TEST_F(BattleUITest, StageLootIsSplitAmongEnemiesAndCountedOnce) {
    auto battle = std::make_shared<NormalModeBattleInfo>();
    battle->stageQueue.resize(2);
    battle->dropGoldNum = 100;
    battle->dropDiamondNum = 10;
    battle->dropItemList = {{7, 5}};
    // The loot manager is given just the percentages, so the totals can reach it only through the
    // current battle.
    GameManager::m_instance->curBattleInfo = battle;
    NormalLootManager* loot = nullptr;
    World::Build([&] {
        loot = GameObject::CreateWith<NormalLootManager>("LootManager");
        loot->stageLootPercent = {0.3f, 0.7f};
    });
    // Both enemies stand before the stage starts, so its 30 gold are split into 15 for each.
    Fighter *first = Place(BattleSide::Enemy), *second = Place(BattleSide::Enemy);
    EventManager::DispatchSimpleEvent(CustomEventType::Stage_Start);
    Random::SetNextResults({0, 0, 1, 1});  // random draws: position of the gold, then no diamonds and no item
    first->BeenSeckill();
    const auto all = FindComponents<BattleLootItem>();
    ASSERT_EQ(all.size(), 1u);
    EXPECT_EQ(all[0]->info().num, 15);
    Seconds(2);
    // The same gold is picked up by hand and then collected with the rest, yet must count as 15,
    // not 30.
    all[0]->GetLoot();
    loot->GetAllLoot();
    second->BeenSeckill();
    Seconds(3);
    EXPECT_EQ(Counted(BattleLootType::Gold), "15");
    // The second enemy's loot stays uncounted until the next stage starts. The first stage then
    // totals 30 gold, 3 diamonds and 1 item, as 30 % of 5 items is 1.5, rounded down.
    EventManager::DispatchSimpleEvent(CustomEventType::Stage_Start);
    Seconds(3);
    EXPECT_EQ(Counted(BattleLootType::Gold), "30");
    EXPECT_EQ(Counted(BattleLootType::Diamond), "3");
    EXPECT_EQ(Counted(BattleLootType::Item), "1");
    // The last enemy brings whatever is left, 70 gold, 7 diamonds and 4 items, so rounding loses
    // nothing. Victory collects it.
    Place(BattleSide::Enemy)->BeenSeckill();
    EventManager::DispatchSimpleEvent(CustomEventType::Battle_Win);
    Seconds(3);
    EXPECT_EQ(Counted(BattleLootType::Gold), "100");
    EXPECT_EQ(Counted(BattleLootType::Diamond), "10");
    EXPECT_EQ(Counted(BattleLootType::Item), "5");
}
