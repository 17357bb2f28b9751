/*
 * Plays the mine features through the game's own windows, against a local server whose world the
 * tests can edit directly. Each test calls Play first, since the helpers need the player's role,
 * then puts mines into a known state and taps its way to the window under test. An edit of the
 * world happens behind the client's back, which is how the tests stage lost mines, late victories
 * and refused requests. Results are checked on both sides: the toasts, windows and countdowns that
 * the player sees, and the mine as the server holds it.
 */
#include <gmock/gmock.h>

#include <cstdio>

#include "Lords.h"
#include "app/NotifyManager.h"
#include "battle/flow/BattleManager.h"
#include "city/City.h"
#include "config/fighters/FighterConfig.h"
#include "game/GameManager.h"
#include "modes/mine/MineCityWindow.h"
#include "modes/mine/MineDefenceZhenrongView.h"
#include "modes/mine/MineDetailWindow.h"
#include "modes/mine/MineInfo.h"
#include "modes/mine/MineMailWindows.h"
#include "modes/mine/MineMails.h"
#include "modes/mine/MineOccupyedWindow.h"
#include "modes/mine/MineWorldInfo.h"
#include "modes/mine/MineWorldWindow.h"
#include "net/Net.h"
#include "platform/ui/Input.h"
#include "platform/ui/TemplateCheck.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/lineup/ZhenRongView.h"
#include "replies/Chapters.h"
#include "replies/Mines.h"
#include "replies/Stamina.h"

using local_server::Mine;
using testing::Contains;
using testing::ElementsAre;
using testing::Field;

namespace {

// In seconds, like the server's clock offset. The 64-bit type carries over into products such as
// 1000 * Hour.
constexpr int64_t Hour = 3600;
// The hundreds of an id choose the city and the rest the place in it, counted from 1. All three
// mines are thus in city 3, on different pages of eight: 301 on page 1, 311 on page 2 and 327 on
// page 4.
constexpr int Poor = 301, Common = 311, Rich = 327;  // ids of mines for levels 40 to 54

// Helpers that use ASSERT_TRUE return void, as GoogleTest demands. A failed assertion leaves just
// the helper, so the test that called it still runs on and may report further failures.
class MineTest : public City {
protected:
    // The change runs after the defaults, so a test can override any of them.
    void Play(const std::function<void(local_server::Role&)>& change = {}) {
        Begin([&](local_server::Role& role) {
            role.Of<local_server::Chapters>().common = {.chapter = 4, .index = 0};
            // Within the range of city 3, so the player can enter it and attack there unless a
            // test changes his level.
            role.level = 48;
            role.vipLevel = 1;  // allows the player to hold two mines
            // Starting from nothing lets a test compare the loot with a plain amount, such as
            // 12000.
            role.bag[local_server::Gold] = 0;
            if (change) change(role);
        });
    }
    // Changes a mine on the server. Without a change it is free, and no NPC lord visits it.
    void Set(int id, const std::function<void(local_server::World&, Mine&)>& change = {}) {
        // Owner 0 stands for a free mine. The change runs last and so wins over the values set
        // here, but fields that neither of them names keep what an earlier step left in them.
        server.EditWorld([&](local_server::World& world) {
            Mine& mine = GetMines(world).at(id);
            mine.ownerId = 0;
            mine.extraReward = {0, 0};
            mine.ownedSince = world.Now();
            // Far beyond the longest time that a test skips, so no NPC lord interferes unless a
            // test moves the attack forward.
            mine.nextNpcAttackTime = world.Now() + 1000 * Hour;
            if (change) change(world, mine);
        });
    }
    // Gives the mine to a weak NPC lord, who has held it for five hours.
    void SetHeld(int id) {
        Set(id, [](local_server::World& world, Mine& mine) {
            auto& weak = local_server::NpcLords(world).front();
            SetMineOwner(world, mine, weak, world.Now() - 5 * Hour);
            // Repeated after SetMineOwner, so that the distant time holds whatever that call does
            // to the field.
            mine.nextNpcAttackTime = world.Now() + 1000 * Hour;
        });
    }
    // Makes the player the owner since the given number of hours; 0 means that he has just taken
    // the mine. He is looked up by nickname and the result is dereferenced, so his role must
    // already exist on the server.
    void SetOwn(int id, int hours) {
        Set(id, [&](local_server::World& world, Mine& mine) {
            SetMineOwner(world, mine, *world.FindRole(UserInfo::nickname), world.Now() - hours * Hour);
            mine.nextNpcAttackTime = world.Now() + 1000 * Hour;
        });
    }
    // Returns a copy, which keeps its values while the server's mine changes. A test can therefore
    // compare the mine before and after a step.
    Mine Now(int id) {
        Mine found;
        server.EditWorld([&](local_server::World& world) { found = GetMines(world).at(id); });
        return found;
    }
    // Moves the server's and the client's clock by the same amount. If just one of them moved, the
    // countdowns on screen would no longer match the server's times.
    void Skip(int64_t seconds) {
        server.EditWorld([&](local_server::World& world) { world.clockOffsetSeconds += seconds; });
        Clock::Advance(seconds);
    }

    MineWorldWindow& World() { return *Manager().Window<MineWorldWindow>(); }
    MineCityWindow& CityWindow() { return *World().mineCityWindow; }
    MineDetailWindow& Detail() { return *CityWindow().mineDetailWindow; }
    void OpenWorld() {
        MainCityManager::Open(UIType::MineWorld);
        ASSERT_TRUE(WaitFor([&] { return World().IsShown(); }));
    }
    // Goes straight to the mine's page and taps it. For 327 the index is 26, so the page is 26 / 8
    // + 1 = 4 and the item 26 % 8 + 1 = 3, which is tapped as MineItem3.
    void OpenMine(int id) {
        if (!World().IsShown()) OpenWorld();
        const int index = id % 100 - 1;
        CityWindow().Show(MineWorldInfo::Instance().cityMap[id / 100], index / 8 + 1);
        // The city window is shown directly here and not by a tap on the map, so the chosen city
        // has to be set by hand.
        GameManager::m_instance->choosedCity = MineWorldInfo::Instance().cityMap[id / 100];
        const std::string item = "MineItem" + std::to_string(index % 8 + 1);
        ASSERT_TRUE(Tap(item)) << id;
        ASSERT_TRUE(WaitFor([&] { return Detail().IsShown(); }));
    }
    // Taps the button, then confirms the windows with the enemy's and the player's lineup, which starts the battle.
    void Attack(GameObject* button) {
        ASSERT_TRUE(Tap(button->name));
        ASSERT_TRUE(Tap("confirmFightBtn"));
        ASSERT_TRUE(WaitFor([&] { return Manager().Window<ZhenRongView>()->IsShown(); }));
        Seconds(0.5f);
        BeginFight();
    }
    // Kept apart from Attack because a test may have to start again from a lineup window that is
    // already open, for example after a lost reply.
    void BeginFight() {
        ASSERT_TRUE(Tap("ZhenRongConfirmBtn"));
        // The offer doesn't appear for every lineup, so its absence is no failure and the wait for
        // it is short.
        if (WaitFor("确定", 1)) Tap("确定");  // accepts if the game offers to fill the automatic cast order
    }
    // Reports a victory without fighting the battle out. The battle scene must have been loaded
    // first, since the result goes through its BattleManager.
    void Win() {
        ASSERT_TRUE(WaitForScene("MineBattle"));
        Seconds(1);
        BattleManager::instance()->SendBattleResult(BattleResult::Win);
    }
};

}  // namespace

TEST_F(MineTest, MineMapOpensOnlyCitiesUnlockedByThePlayersLevel) {
    Play();
    SetOwn(Common, 5);
    OpenWorld();
    Seconds(0.5f);
    SavePicture("mine world");
    EXPECT_TRUE(Tap("汝南"));
    EXPECT_TRUE(Tap("洛阳"));
    EXPECT_TRUE(Tap("下邳"));
    // The three cities refuse for different reasons: the player's level is too high, the city is
    // reserved for guilds, or his level is too low. ElementsAre also checks the order and that no
    // further toast came.
    EXPECT_THAT(toasts,
                ElementsAre("主公等级过高,无法进入该城市！", "帮派专属城市暂未开启!", "主公等级不足,无法进入该城市！"));
    EXPECT_FALSE(CityWindow().IsShown());

    // The third city on the map, the one open to level 48.
    const MineCityItem& open = *World().itemList[2];
    const glm::vec2 ore(open.oreTapArea->gameObject->Position());
    EXPECT_EQ(Input::HitTest(ore), open.oreTapArea->gameObject);
    // A point 150 units lower must hit the window's background, so that a tap beside the ore
    // doesn't enter the city.
    EXPECT_EQ(Input::HitTest({ore.x, ore.y - 150}), World().viewObj) << "bare earth below the ore";
    EXPECT_TRUE(Tap("寿春"));
    // Mine 311 has index 10, and 10 / 8 + 1 = 2, so the window must open on the second page and
    // not on the first.
    EXPECT_TRUE(WaitFor("2/4"));  // the page with the player's mine
    SavePicture("mine city");
    for (const char* page : {"3/4", "4/4"}) {
        EXPECT_TRUE(Tap("mineNextBtn"));
        EXPECT_TRUE(WaitFor(page));
    }
    EXPECT_FALSE(Sees("mineNextBtn"));  // there is an arrow only where the pages go on
    EXPECT_TRUE(Sees("minePreBtn"));
    SavePicture("mine city depth");
}

TEST_F(MineTest, LordWhoHasOutgrownACityCanEnterItWhileHeHoldsAMineThere) {
    Play();
    // The level is set on the server and in the client, because an edit of the server's role
    // doesn't reach the running client by itself.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.level = 60; });
    UserInfo::lordInfo->level = 60;
    SetOwn(Common, 5);
    OpenWorld();
    // The arrow marks the city where the player holds a mine; further down it must be gone once
    // the mine is lost.
    EXPECT_TRUE(World().itemList[2]->arrow->gameObject->IsActive());
    EXPECT_TRUE(Tap("寿春"));
    EXPECT_TRUE(WaitFor("2/4"));

    // A free mine beside his own. He may enter the city for the sake of the mine he holds, but his
    // level still bars him from taking another.
    Set(Common + 1);
    OpenMine(Common + 1);
    UserInfo::strength->UpdateCurStrength(0);  // stamina isn't offered, since it wouldn't help him
    EXPECT_TRUE(Tap("攻 占"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("主公等级过高,无法攻打该城市的矿产！"));
    toasts.clear();
    // The map is closed so that OpenWorld shows it anew, after the loss of the mine.
    World().Hide();

    Set(Common);  // the mine is lost
    OpenWorld();
    EXPECT_FALSE(World().itemList[2]->arrow->gameObject->IsActive());
    EXPECT_TRUE(Tap("寿春"));
    EXPECT_THAT(toasts, ElementsAre("主公等级过高,无法进入该城市！"));
}

// The mine is lost while its owner has it open, so that his next request is refused.
TEST_F(MineTest, RefusedRequestKeepsTheYieldOfALostMine) {
    Play();
    SetOwn(Common, 5);
    OpenMine(Common);
    // Just the server's clock moves, unlike in Skip, so the client still takes the mine for the
    // player's own. With the five hours already passed he has held it for 25 hours, more than the
    // day an owner may keep it.
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 20 * Hour; });
    Net::Send(ActionType::MineGetExtraReward, nullptr, ActionParam().Int("id", Common));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_EQ(toasts.back(), "此矿已不归主公所有");
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) {
        // The yield stops at 24 hours although 25 have passed, and the refused request must not
        // make it disappear.
        EXPECT_THAT(role.Of<local_server::MineRecords>().yields, ElementsAre(Field(&local_server::Yield::hours, 24)));
    });
}

TEST_F(MineTest, MineMapIsLegibleAtTheHighestLevel) {
    Play();
    // Changing the client's copy is enough, since this test is about the layout and not about what
    // the server allows.
    UserInfo::lordInfo->level = 99;
    OpenWorld();
    Seconds(0.5f);
    SavePicture("mine world depth");
    EXPECT_THAT(FindLayoutFaults(Manager().Window<MineWorldWindow>()->gameObject), testing::IsEmpty());
    EXPECT_GT(Manager().Window<MineWorldWindow>()->lordLvLb->gameObject->Parent()->localPosition.y, 15 - 360);
}

TEST_F(MineTest, FreeMineCanBeOccupiedAndGivenAGarrison) {
    Play();
    Set(Poor);
    SetOwn(Common, 1);
    // The same hero is put into the garrison of the other mine and later tapped for this one,
    // which brings up the question whether to move him.
    const int hero = UserInfo::enableFighterList.front()->id;
    server.EditWorld([&](local_server::World& world) { GetMines(world).at(Common).defenceLineup.heroes = {hero}; });
    OpenMine(Poor);
    Seconds(0.5f);
    SavePicture("mine free");
    // A free mine has no owner to rob, so robbery isn't offered.
    EXPECT_FALSE(Sees("洗 劫"));
    const int stamina = UserInfo::strength->curStrength();
    EXPECT_TRUE(Tap("攻 占"));
    EXPECT_TRUE(WaitFor("占领成功"));
    Seconds(0.5f);
    SavePicture("mine taken");
    EXPECT_FALSE(Detail().IsShown());
    // Taking a free mine costs 5 stamina even though there is no battle.
    EXPECT_EQ(UserInfo::strength->curStrength(), stamina - 5);

    EXPECT_TRUE(Tap("派将驻守"));
    auto& editor = *CityWindow().myDefenceZhenRongView;
    ASSERT_TRUE(WaitFor([&] { return editor.IsShown(); }));
    Seconds(0.5f);
    SavePicture("mine garrison");
    // The pieces in the editor are named after the hero's type, whereas the server's lineup stores
    // his id. The two must not be mixed up when the lineup is checked below.
    const std::string piece =
        "FighterBriefItem" + std::to_string(UserInfo::enableFighterList.front()->configInfo->typeId);
    EXPECT_TRUE(Tap(piece));  // this hero defends the other mine: the game asks whether to move him
    EXPECT_TRUE(Tap("确定"));
    const auto lineup =
        CityWindow().mineItemList[0] ? MineWorldInfo::Instance().FindMine(Poor)->curDefenceZhenRong : nullptr;
    // Agreeing to the move doesn't place the hero yet: this mine's lineup is still empty, and the
    // second tap on the same piece puts him in.
    EXPECT_TRUE(lineup->shangzhenFighterList.empty());
    Seconds(0.5f);
    EXPECT_TRUE(Tap(piece));
    Seconds(0.5f);
    EXPECT_TRUE(Tap("保 存"));
    EXPECT_TRUE(Tap("确定"));  // accepts the offer to fill the automatic cast order
    EXPECT_TRUE(WaitFor([&] { return !editor.IsShown(); }));
    EXPECT_THAT(toasts, Contains("保存阵容成功!"));
    // The hero must now stand in this garrison and be gone from the other one, since he can't
    // defend two mines at once.
    EXPECT_THAT(Now(Poor).defenceLineup.heroes, ElementsAre(hero));
    EXPECT_TRUE(Now(Common).defenceLineup.heroes.empty());

    // The player already holds two mines, which is the maximum: he can't occupy a third one.
    Set(Rich);
    OpenMine(Rich);
    EXPECT_TRUE(Tap("攻 占"));
    // The toasts were not cleared after the lineup was saved, so the list has an entry and back()
    // may be read from the first check on.
    EXPECT_TRUE(WaitFor([&] { return toasts.back() == "当前最多只能占领2个矿"; }));

    // Without stamina, he is only offered some once a third mine is possible.
    toasts.clear();
    // With both obstacles present, the limit on mines must be reported before the lack of stamina.
    UserInfo::strength->UpdateCurStrength(0);
    EXPECT_TRUE(Tap("攻 占"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("当前最多只能占领2个矿"));
    EXPECT_FALSE(Sees("体力每6分钟恢复1点"));
    // With this mine free again the player holds one of his two mines. The limit no longer stands
    // in the way, and the same tap now fails for lack of stamina.
    Set(Poor);
    EXPECT_TRUE(Tap("攻 占"));
    EXPECT_TRUE(WaitFor("体力每6分钟恢复1点"));
}

TEST_F(MineTest, ClosingTheGarrisonEditorSavesTheLineup) {
    Play();
    SetOwn(Common, 1);
    OpenMine(Common);
    EXPECT_TRUE(Tap("派将驻守"));
    auto& editor = *CityWindow().myDefenceZhenRongView;
    ASSERT_TRUE(WaitFor([&] { return editor.IsShown(); }));
    Seconds(0.5f);
    const auto& hero = UserInfo::enableFighterList.front();
    EXPECT_TRUE(Tap("FighterBriefItem" + std::to_string(hero->configInfo->typeId)));
    Seconds(0.5f);
    // Clicks the close button and not the save button: leaving the editor must save the lineup as
    // well.
    ClickListener::Of(editor.closeBtn)->Click();
    // The window has to close at once, without waiting for the server. The toast about the saved
    // lineup may come later, hence the wait below.
    EXPECT_FALSE(editor.IsShown());
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("保存阵容成功!"));
    EXPECT_THAT(Now(Common).defenceLineup.heroes, ElementsAre(hero->id));
}

// Another lord takes the mine while its garrison is edited.
TEST_F(MineTest, GarrisonOfALostMineIsClosedAndTheNewOwnerShown) {
    Play();
    SetOwn(Common, 1);
    OpenMine(Common);
    auto& editor = *CityWindow().myDefenceZhenRongView;
    const auto edit = [&] {
        EXPECT_TRUE(Tap("派将驻守"));
        ASSERT_TRUE(WaitFor([&] { return editor.IsShown(); }));
        Seconds(0.5f);
    };
    // First the ordinary case, in which an empty lineup is saved for a mine that is still his: the
    // editor closes and the toast says that nobody guards the mine.
    edit();
    EXPECT_TRUE(Tap("保 存"));
    EXPECT_TRUE(WaitFor([&] { return !editor.IsShown(); }));
    EXPECT_THAT(toasts, ElementsAre("此矿目前无人驻守"));
    edit();
    // Changes the owner on the server while the editor is open, so the client learns of it from
    // the refusal of the next request.
    SetHeld(Common);
    EXPECT_TRUE(Tap("保 存"));
    EXPECT_TRUE(WaitFor([&] { return !editor.IsShown(); }));
    EXPECT_EQ(toasts.back(), "此矿已不归主公所有");
    EXPECT_TRUE(WaitFor("攻 占"));
    EXPECT_FALSE(Sees("我的矿产"));

    // The cast plan is saved before the lineup.
    SetOwn(Common, 1);
    // The detail window is closed so that OpenMine loads the mine again as the player's own.
    Detail().Hide();
    OpenMine(Common);
    edit();
    EXPECT_TRUE(Tap("FighterBriefItem" + std::to_string(UserInfo::enableFighterList.front()->configInfo->typeId)));
    Seconds(0.5f);
    SetHeld(Common);
    // With a hero in the lineup there is a cast plan to save, so the refusal may already meet that
    // first request. The outcome must be the same as for a refused lineup.
    EXPECT_TRUE(Tap("保 存") && Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return !editor.IsShown(); }));
    EXPECT_EQ(toasts.back(), "此矿已不归主公所有");
}

TEST_F(MineTest, DoubleTapOnAFreeMineOpensItsDetailsWithoutOccupyingTheMine) {
    // Id of a mine: a tap on it opens the detail window, which has a button at the same place. A second tap may hit it.
    constexpr int Last = 308;
    Play();
    Set(Last);
    OpenWorld();
    // OpenMine won't do here because it taps once and waits. Mine 308 has index 7, so it is on
    // page 7 / 8 + 1 = 1 as item 7 % 8 + 1 = 8, the one tapped below.
    CityWindow().Show(MineWorldInfo::Instance().cityMap[Last / 100], 1);
    Seconds(0.5f);
    TapTwiceInPlace("MineItem8");
    EXPECT_TRUE(Detail().IsShown());
    // Owner 0 shows that the second tap didn't reach the button that takes the mine.
    EXPECT_EQ(Now(Last).ownerId, 0);
}

TEST_F(MineTest, LostAndLateMineRepliesLeaveNoOutdatedWindows) {
    Play();
    Set(Poor);
    OpenMine(Poor);
    server.BreakNextReply(ActionType::MinePrepareFight);  // the player takes the mine, but the reply is lost
    EXPECT_TRUE(Tap("攻 占"));
    // The buttons for an owner must appear although the reply was lost, so the client has to find
    // out the mine's true state by itself.
    EXPECT_TRUE(WaitFor("派将驻守"));
    EXPECT_TRUE(Sees("我的矿产"));
    World().rewardMailWindow->Show();
    // The map is closed right after the mail window was opened. The mails then arrive when their
    // window should be gone, and they must not leave it on the screen.
    World().Hide();
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::MineRewardMail) > 1; }));
    Seconds(0.5f);
    EXPECT_FALSE(World().rewardMailWindow->IsShown());
}

// The replies to the start and to the result of the fight are lost. The client sends both again, and they count once.
TEST_F(MineTest, MineConquestSurvivesLostRepliesAndCountsOnce) {
    Play();
    SetHeld(Common);
    OpenMine(Common);
    Seconds(0.5f);
    SavePicture("mine held");
    const int stamina = UserInfo::strength->curStrength();
    server.BreakNextReply(ActionType::MineStartFight);
    Attack(Detail().occupyBtn);
    // Waits until the client has given up on the lost reply. Starting again earlier would run into
    // the request that is still pending.
    ASSERT_TRUE(WaitFor(
        [&] { return CountRequests(ActionType::MineStartFight) == 1 && !Net::Instance()->IsWaitingForReply(); }));
    BeginFight();
    server.BreakNextReply(ActionType::MineFightResult);
    Win();
    // The fight was started twice, but the 5 stamina are taken once.
    EXPECT_EQ(UserInfo::strength->curStrength(), stamina - 5);
    ASSERT_TRUE(WaitFor("战斗结果没有送达服务器，要再试一次吗？取消将直接离开战斗。"));
    // Taken between the two deliveries of the result. If the second one conquered the mine again,
    // ownedSince would differ from this copy.
    const Mine taken = Now(Common);
    EXPECT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor("占领成功"));
    EXPECT_EQ(Now(Common).ownedSince, taken.ownedSince);
    Seconds(0.5f);
    SavePicture("mine won");
    EXPECT_TRUE(Tap("派将驻守"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_TRUE(WaitFor([&] { return CityWindow().myDefenceZhenRongView->IsShown(); }));
    // The flag must be cleared on the return to the city, or a later return would be treated as
    // coming from a mine battle too.
    EXPECT_FALSE(GameManager::m_instance->backFromMineBattle);
}

TEST_F(MineTest, PlayerReturnsToThePageOfTheMineAfterABattle) {
    Play();
    SetHeld(Common);
    OpenMine(Common);
    Detail().Hide();
    // Leads away from page 2, where the mine is, to page 3. This tells a restored page apart from
    // one that is worked out from the mine.
    ASSERT_TRUE(Tap("mineNextBtn"));
    ASSERT_TRUE(WaitFor("3/"));
    // Stands in for a battle: the flag is what makes the main scene open the mine windows again.
    GameManager::m_instance->backFromMineBattle = true;
    Enter();
    ASSERT_TRUE(WaitFor([&] { return CityWindow().IsShown(); }));
    EXPECT_TRUE(WaitFor("3/"));
}

TEST_F(MineTest, LateVictoryIsShownAsADefeatWithTheReason) {
    Play();
    SetHeld(Common);
    OpenMine(Common);
    Attack(Detail().occupyBtn);
    ASSERT_TRUE(WaitForScene("MineBattle"));
    // Another NPC lord takes the mine while the battle is running. The client still reports a
    // victory, and the server has to turn it down.
    server.EditWorld([](local_server::World& world) {
        SetMineOwner(world, GetMines(world).at(Common), local_server::NpcLords(world).back(), world.Now());
    });
    Win();
    EXPECT_TRUE(WaitFor([&] { return toasts.back() == "您晚了一步，别人已经抢先得手"; }));
    Seconds(1);
    SavePicture("mine too late");
    EXPECT_NE(Now(Common).ownerId, UserInfo::RoleId);
}

TEST_F(MineTest, RobberyWithoutLootNamesTheReason) {
    Play();
    SetHeld(Common);
    OpenMine(Common);
    Attack(Detail().robBtn);
    ASSERT_TRUE(WaitForScene("MineBattle"));
    // Done after the battle scene has loaded, so the robbery was accepted at its start and finds
    // nothing to take at its end.
    Set(Common, [](auto&, Mine& mine) { mine.yield.hours = 0; });  // the owner collects the yield
    Win();
    EXPECT_TRUE(WaitFor("矿主已抢先收走产出"));
    Seconds(0.5f);
    SavePicture("mine without loot");
    EXPECT_TRUE(Tap("收下"));
    EXPECT_TRUE(WaitForScene(GameManager::MainSceneName));
}

TEST_F(MineTest, RobbingAMineGivesTheYieldOfThreeHours) {
    Play();
    SetHeld(Common);  // the next line makes the mine one of kind 2, which yields 4000 gold an hour
    server.EditWorld([](local_server::World& world) { GetMines(world).at(Common).kind = 2; });
    OpenMine(Common);
    const int stamina = UserInfo::strength->curStrength();
    Attack(Detail().robBtn);
    Win();
    ASSERT_TRUE(WaitFor("探索成功"));
    EXPECT_LT(UserInfo::strength->curStrength(), stamina);
    // The mine has been held for five hours, but a robbery takes three of them: 3 * 4000 = 12000,
    // on top of the 0 gold set by Play.
    EXPECT_EQ(UserInfo::goldNum(), 12000);
    Seconds(0.5f);
    SavePicture("mine robbed");
    EXPECT_TRUE(Tap("收下"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_TRUE(WaitFor([&] { return World().IsShown() && CityWindow().IsShown(); }));
    // The garrison editor opens after a conquest if the player asks for it there; after a robbery
    // it must stay closed.
    EXPECT_FALSE(CityWindow().myDefenceZhenRongView->IsShown());

    // The extra reward of an own mine.
    const int gold = UserInfo::goldNum();
    SetOwn(Rich, 0);
    // Set clears the owner and the extra reward before it runs the change, so both are given here,
    // with the reward after the change of owner.
    Set(Rich, [](local_server::World& world, Mine& mine) {
        SetMineOwner(world, mine, *world.FindRole(UserInfo::nickname), world.Now());
        mine.extraReward = {local_server::Gold, 700};
    });
    OpenMine(Rich);
    EXPECT_TRUE(Tap("领取") && WaitFor("收下") && Tap("收下"));
    EXPECT_EQ(UserInfo::goldNum(), gold + 700);
    CityWindow().Hide();

    // A robbed mine is protected for a while, after which it may have nothing left.
    OpenMine(Common);
    EXPECT_TRUE(Tap(Detail().robBtn->name));
    EXPECT_EQ(toasts.back(), "这个矿区正处于保护状态");
    // The windows show the state loaded earlier, so the city is closed before the edit and the
    // mine opened again after it.
    CityWindow().Hide();
    server.EditWorld([](local_server::World& world) {
        Mine& mine = GetMines(world).at(Common);
        // The protection has to end as well, or its message would hide the one about the empty
        // mine.
        mine.theftProtectionEnd = mine.yield.hours = 0;
    });
    OpenMine(Common);
    EXPECT_TRUE(Tap(Detail().robBtn->name));
    EXPECT_EQ(toasts.back(), "这个矿区已经被洗劫一空");
}

// The mine changes after the player has opened it and before he attacks.
TEST_F(MineTest, RefusedMineBattleShowsTheReason) {
    // One change that happens on the server between the opening of the lineup window and the
    // request to start the fight. An empty toast means that none may appear; isTaken means that
    // the player gets the mine without a battle.
    struct Case {
        const char* name;
        bool isRobbery;
        std::function<void(local_server::World&, Mine&)> meanwhile;
        std::string toast;
        bool isTaken = false;
    };
    // The last two states of a mine without an owner differ by intent: a robbery is refused, while
    // an attack simply occupies the mine.
    const Case cases[] = {
        {"protected", false, [](auto& world, Mine& mine) { mine.conquestProtectionEnd = world.Now() + 60; },
         "这个矿区正处于保护状态"},
        {"busy", false, [](auto& world, Mine& mine) { mine.attackerId = 1, mine.attackEndTime = world.Now() + 60; },
         "这个矿区正处于交战状态"},
        {"free, nothing to rob", true, [](auto&, Mine& mine) { mine.ownerId = 0; }, "矿里暂时没有可洗劫的产出"},
        {"just collected", true, [](auto&, Mine& mine) { mine.yield.hours = 0; }, "矿里暂时没有可洗劫的产出"},
        {"free", false, [](auto&, Mine& mine) { mine.ownerId = 0; }, "", true},
    };
    Play();
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        toasts.clear();
        // All cases share one world, so the mine is given back to the NPC lord before each of
        // them.
        SetHeld(Common);
        OpenMine(Common);
        ASSERT_TRUE(Tap((one.isRobbery ? Detail().robBtn : Detail().occupyBtn)->name));
        ASSERT_TRUE(Tap("confirmFightBtn"));
        auto& editor = *Manager().Window<ZhenRongView>();
        ASSERT_TRUE(WaitFor([&] { return editor.IsShown(); }));
        Seconds(0.5f);
        server.EditWorld([&](local_server::World& world) { one.meanwhile(world, GetMines(world).at(Common)); });
        // Earlier cases have already sent such requests, so the test waits for the count to rise
        // and not for a fixed number.
        const int asked = CountRequests(ActionType::MineStartFight);
        BeginFight();
        ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::MineStartFight) > asked; }));
        Seconds(0.5f);
        // The check for an empty list comes first because back() must not be called on one.
        EXPECT_EQ(toasts.empty() ? "" : toasts.back(), one.toast);
        // The std::string makes this a comparison of the text; two plain char pointers would be
        // compared by address.
        EXPECT_EQ(editor.IsShown(), one.name == std::string("busy"));  // only then can he try again
        EXPECT_EQ(Detail().IsShown(), !one.isTaken);
        EXPECT_EQ(CityWindow().occupyedWindow->IsShown(), one.isTaken);
        // Whatever the outcome, the client must agree with the server on whether the mine is free,
        // so the reply also has to bring its data up to date.
        const bool isShownFree = MineWorldInfo::Instance().FindMine(Common)->ownerType == MineOwnerType::Empty;
        EXPECT_EQ(isShownFree, Now(Common).ownerId == 0);
        // The lineup window is still open in the busy case and would cover the mines in the next
        // one.
        editor.Hide();
        CityWindow().Hide();
    }
}

// Reads a countdown's text, in seconds.
static int Shown(const Label& countdown) {
    // Parts that can't be read stay 0, so an empty label counts as 0 seconds. "0:50:00" gives (0 *
    // 60 + 50) * 60 + 0 = 3000.
    int hours = 0, minutes = 0, seconds = 0;
    std::sscanf(countdown.text.c_str(), "%d:%d:%d", &hours, &minutes, &seconds);
    return (hours * 60 + minutes) * 60 + seconds;
}

TEST_F(MineTest, OccupiedMineYieldsHourlyAndIsLostAfterADay) {
    constexpr int Delay = 30;  // tolerance in seconds: the clocks go on while the test runs
    Clock::Freeze(Clock::Now());
    Play();
    SetOwn(Common, 0);
    server.EditWorld([](local_server::World& world) { GetMines(world).at(Common).kind = 2; });
    OpenMine(Common);
    const auto& mine = *MineWorldInfo::Instance().FindMine(Common);
    EXPECT_EQ(mine.ownerNick, "我的矿产");
    EXPECT_NEAR(Shown(*Detail().rewardTimeLine.text), 3600, Delay);
    Skip(600);
    Seconds(1);
    // After 600 seconds the countdown to the next yield has fallen from 3600 to 3000, while the
    // time of occupation has risen to 600.
    EXPECT_NEAR(Shown(*Detail().rewardTimeLine.text), 3000, Delay);
    EXPECT_NEAR(Shown(*Detail().occupyTimeLine.text), 600, Delay);
    const int requestCount = CountRequests(ActionType::MineDetail);
    // Holds the reply back long enough to check that the client can still be used while it waits.
    server.DelayNextReply(ActionType::MineDetail, 0.3);
    // 600 + 3001 seconds is just past the full hour, at which the client has to ask for the mine's
    // details by itself.
    Skip(3001);  // the server's countdown can end up to a second later
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::MineDetail) > requestCount; }));
    EXPECT_FALSE(Net::Instance()->IsWaitingForReply());  // taps aren't blocked
    EXPECT_TRUE(
        WaitFor([&] { return Shown(*Detail().rewardTimeLine.text) > 3500; }));  // the next hour's countdown has begun

    Skip(3 * Hour);
    // Lets the NPC lord's attack fall due now, with four full hours of yield gathered; the half
    // hour skipped next gives it time to take place.
    server.EditWorld([](local_server::World& world) { GetMines(world).at(Common).nextNpcAttackTime = world.Now(); });
    Skip(Hour / 2);
    CityWindow().Hide();
    MineWorldInfo::Instance().FetchMails();
    const auto& world = MineWorldInfo::Instance();
    EXPECT_TRUE(WaitFor([&] { return world.awardMailMap.size() == 1; }));
    World().battleMailWindow->Show();
    ASSERT_TRUE(WaitFor([&] { return world.battleMailMap.size() == 1; }));
    const auto& report = *(*world.battleMailMap.begin()).second;
    const auto& yield = *(*world.awardMailMap.begin()).second;
    const bool isRobbed = report.AnyLost;  // true if an NPC lord stole from the yield, false if he took the mine
    // The test doesn't fix how the attack ends. If the mine is taken, the mail holds all four
    // hours; if it is robbed, three hours are lost and 4 - 3 = 1 is left.
    EXPECT_EQ(yield.occupyHour, isRobbed ? 1 : 4);
    // Whether the mine was robbed or taken before, more than a day has now passed, so the player
    // can't be its owner any longer.
    Skip(25 * Hour);
    EXPECT_NE(Now(Common).ownerId, UserInfo::RoleId);
}

TEST_F(MineTest, MineReportsCanBeReadAndYieldsClaimedOnce) {
    Play();
    server.EditWorld([&](local_server::World& world) { AddTestMine(world, *world.FindRole(UserInfo::nickname)); });
    // Logs in again so that the client loads the mails just added on the server.
    LogIn("云长");
    Enter();
    EXPECT_TRUE(WaitFor([&] {
        return RedDotCount("mineWorldArea") == 0 &&
               NotifyManager::Instance().GetNotifyNum(NotifyType::UnreadMineBattleMail) == 2;
    }));
    EXPECT_EQ(NotifyManager::Instance().GetNotifyNum(NotifyType::UnreadMineRewardMail), 1);
    OpenWorld();
    EXPECT_TRUE(Tap("mineReportBtn"));
    EXPECT_TRUE(WaitFor("全部删除"));
    Seconds(0.5f);
    SavePicture("mine reports");
    // Opening the list is enough to mark the reports as read.
    EXPECT_TRUE(WaitFor([] { return NotifyManager::Instance().GetNotifyNum(NotifyType::UnreadMineBattleMail) == 0; }));
    const int fetchCount = CountRequests(ActionType::MineBattleMail);
    MineWorldInfo::Instance().FetchMails();  // as the city does on the hour
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::MineBattleMail) > fetchCount; }));
    Seconds(0.5f);
    // Loading the same reports again must not make them unread.
    EXPECT_EQ(NotifyManager::Instance().GetNotifyNum(NotifyType::UnreadMineBattleMail), 0);
    MineWorldInfo::Instance().battleMailMap.Clear();  // as after a new start of the game
    MineWorldInfo::Instance().FetchMails();
    EXPECT_TRUE(WaitFor([] { return MineWorldInfo::Instance().battleMailMap.size() == 2; }));
    // The client's own copy was thrown away, so the fact that the reports were read has to come
    // from somewhere that outlasts it.
    EXPECT_EQ(MineWorldInfo::Instance().GetUnReadBattleMailCnt(), 0);
    EXPECT_TRUE(Tap("全部删除"));
    EXPECT_TRUE(WaitFor("矿山平安无事"));
    World().battleMailWindow->Hide();

    // A claimed yield disappears.
    EXPECT_TRUE(Tap("mineRewardBtn"));
    EXPECT_TRUE(WaitFor("收 取") && Tap("收 取"));
    EXPECT_TRUE(WaitFor("矿产还在路上，过些时候再来看看"));
    World().rewardMailWindow->Hide();
    // The first yield is gone, so a new one is added for the case of the lost reply.
    server.EditWorld([&](local_server::World& world) { AddTestMine(world, *world.FindRole(UserInfo::nickname)); });

    // The reply to the claim is lost: the mail disappears and can't be claimed again.
    EXPECT_TRUE(Tap("mineRewardBtn"));
    EXPECT_TRUE(WaitFor("收 取"));
    Seconds(0.5f);
    SavePicture("mine rewards");
    server.BreakNextReply(ActionType::MailGetAttachment);
    EXPECT_TRUE(Tap("收 取"));
    EXPECT_TRUE(WaitFor("矿产还在路上，过些时候再来看看"));
    EXPECT_EQ(NotifyManager::Instance().GetNotifyNum(NotifyType::UnreadMineRewardMail), 0);
    // One request for each of the two yields. A third would mean that the client had sent the
    // claim with the lost reply again.
    EXPECT_EQ(CountRequests(ActionType::MailGetAttachment), 2);
}
