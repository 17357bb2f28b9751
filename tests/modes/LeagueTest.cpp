/*
 * Plays the league mode against a local server: ranking, rewards, bought fights, the three troops
 * with their cast orders, and the change of seasons. A test first calls Play to prepare the role;
 * most then open the league window and act through taps, as a player would. Outcomes are read in
 * three places: the client's league manager, the visible windows and toasts, and the role that the
 * server has saved. Client data arrives with replies, so the tests wait for these before they read
 * or tap further, except where a late or lost reply is the very thing they try out.
 */
#include <gmock/gmock.h>

#include "Armies.h"
#include "Troops.h"
#include "battle/BattleStrategy.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "city/City.h"
#include "config/fighters/FighterConfig.h"
#include "game/GameManager.h"
#include "modes/arena/ArenaBattleInfo.h"
#include "modes/league/QunXiongMainView.h"
#include "modes/league/QunXiongManager.h"
#include "modes/league/QunXiongRankWindow.h"
#include "modes/league/QunXiongStageRuleWindow.h"
#include "modes/league/QunXiongWindow.h"
#include "modes/troops/FriendBattleInfo.h"
#include "modes/troops/FriendBattleWindow.h"
#include "modes/troops/FriendBattleZhenRong.h"
#include "modes/troops/FriendTroopSetView.h"
#include "modes/troops/FriendTroopsWindow.h"
#include "modes/troops/FriendZhenRongView.h"
#include "net/Net.h"
#include "platform/scene/Scenes.h"
#include "platform/services/Clock.h"
#include "platform/ui/Input.h"
#include "platform/ui/TemplateCheck.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/fighters/FighterBriefItem.h"
#include "replies/Chapters.h"
#include "replies/Mails.h"
#include "social/mail/MailManager.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

// The server saves a hero under ten times his type, so GuanYu (121) appears as 1210 in the lineups
// below.
constexpr int GuanYu = 121, ZhangFei = 122, LiuBei = 123, ZhuGe = 124, HuangZhong = 125, ZhaoYun = 126;

// A player who has won three chapters, with ten heroes for his three troops.
class LeagueTest : public City {
protected:
    // The change runs last and can override what is set here. At the default level players can set
    // cast orders, which can add a question when troops are saved.
    void Play(int level = 48, const std::function<void(local_server::Role&)>& change = {}) {
        Begin([&](local_server::Role& role) {
            role.Of<local_server::Chapters>().common = {.chapter = 4, .index = 0};
            role.level = level;
            role.bag[local_server::Diamond] = 1000;
            GiveHeroes(role, {GuanYu, ZhangFei, LiuBei, ZhuGe, HuangZhong, ZhaoYun, 111, 112, 113, 116});
            if (change) change(role);
        });
    }
    // Looks the manager up anew on each call, because some tests replace it with a new one.
    static QunXiongManager& League() { return *UserInfo::QunXiongManager; }
    // Waits for an opponent to be listed and then for outstanding replies, so that none of them
    // changes the window under the next tap.
    void OpenLeague() {
        MainCityManager::Open(UIType::QunXiongWindow);
        ASSERT_TRUE(WaitFor("胜利积分+15"));
        ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
        Frames(2);
    }
    template <class W>
    W& Shown() {
        W* window = Manager().Window<W>();
        EXPECT_TRUE(WaitFor([&] { return window->IsShown(); }));
        Frames(2);
        return *window;
    }

    // Hero types of one of the loaded troops.
    static std::vector<int> Troop(int index) {
        std::vector<int> heroes;
        for (const auto& fighter : League().troops.battleZhenRong->GetTroopZhenRong(index)->shangzhenFighterList)
            heroes.push_back(fighter->configInfo->typeId);
        return heroes;
    }
    // Hero types of a troop as the server has saved it. A hero's id is ten times his type.
    std::vector<int> SavedTroop(int index) {
        std::vector<int> heroes;
        server.EditWorld(UserInfo::nickname, [&](local_server::Role& role) {
            const auto& troops = role.Of<std::map<local_server::TroopPurpose, local_server::Troops>>();
            for (const int id : troops.at(local_server::TroopPurpose::League).at(index).lineup.heroes)
                heroes.push_back(id / 10);
        });
        return heroes;
    }
};

}  // namespace

TEST_F(LeagueTest, LeagueWindowShowsOpponentsRankingAndRewards) {
    Play();
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::QunXiongUpdateAllInfo) == 1; }))
        << "the red dot needs it before the window opens";
    EXPECT_TRUE(WaitFor([&] { return NotifyManager::Instance().GetNotifyNum(NotifyType::QunXiongAward) == 2; }))
        << "the salary and the first office's reward";
    OpenLeague();
    // Opening the window must use what was loaded at login and not ask for it again.
    EXPECT_EQ(CountRequests(ActionType::QunXiongUpdateAllInfo), 1);
    EXPECT_EQ(League().CurRank, 0);  // the player has no score yet
    EXPECT_TRUE(Sees("伍长"));
    const QunXiongWindow& window = *Manager().Window<QunXiongWindow>();
    EXPECT_TRUE(window.FengluNotifyView->gameObject->IsActive() && window.StageNotifyView->gameObject->IsActive());
    EXPECT_FALSE(window.DailyNotifyView->gameObject->IsActive());
    EXPECT_THAT(FindLayoutFaults(window.gameObject), IsEmpty());
    SavePicture("league");
    auto& view = *static_cast<QunXiongMainView*>(Manager().Window<QunXiongWindow>()->views[0]);
    for (const QunXiongTargetItem* guest : view.TargetItemList) {
        // A point 50 above the icon's position must hit the same guest. If a neighbour covered him
        // there, a tap would choose the wrong opponent.
        const GameObject* head = Input::HitTest(Ui::PositionOf(guest->icon->gameObject) + glm::vec2(0, 50));
        EXPECT_TRUE(head && head->FindInAncestors<QunXiongTargetItem>() == guest);
    }

    ASSERT_TRUE(Tap("排行"));
    EXPECT_TRUE(WaitFor("冠"));
    Seconds(0.4f);
    SavePicture("league ranks");
    view.RankWindow->Hide();
    view.StageRuleWindow->Show(3);
    Seconds(0.4f);
    SavePicture("league salaries");
}

TEST_F(LeagueTest, LeagueRewardsCanBeClaimedOnce) {
    Play();
    OpenLeague();
    const int diamonds = UserInfo::diamondNum();
    ASSERT_TRUE(Tap("俸禄"));
    EXPECT_TRUE(WaitFor("每日俸禄"));
    SavePicture("league salary");
    EXPECT_GT(UserInfo::diamondNum(), diamonds);
    Manager().Window(UIType::GetReward)->Hide();
    ASSERT_TRUE(Tap("俸禄"));
    EXPECT_THAT(toasts, testing::Contains("已经获取过俸禄了!"));
    // The second tap must be refused by the client itself, so the server has seen just one
    // request.
    EXPECT_EQ(CountRequests(ActionType::QunXiongGetFenglu), 1);

    League().DailyScore = 39;  // the client thinks that a reward can be claimed; the server refuses it
    ASSERT_TRUE(Tap("每日积分"));
    Seconds(0.3f);
    SavePicture("league score");
    ASSERT_TRUE(Tap("领 取"));
    EXPECT_TRUE(WaitFor([&] { return std::ranges::count(toasts, "今天还没有到达积分目标哦") == 1; }));
    // The refusal must also correct the client's score, from the 39 set above back to 0.
    EXPECT_EQ(League().DailyScore, 0);
    ASSERT_TRUE(Tap("54"));
    EXPECT_EQ(std::ranges::count(toasts, "今天还没有到达积分目标哦"), 2);

    ASSERT_TRUE(Tap("官阶奖励"));
    Seconds(0.3f);
    SavePicture("league offices");
    ASSERT_TRUE(Tap("领 取"));
    EXPECT_TRUE(WaitFor([&] { return League().StageAwardNum == 0; }));
    Manager().Window(UIType::GetReward)->Hide();
    League().SeaonStageRewardMap.Clear();  // as if it was claimed on another device
    ASSERT_TRUE(Tap("伍长"));
    EXPECT_TRUE(WaitFor([&] { return toasts.back() == "已经领取过这个官阶奖励了哦"; }));
    ASSERT_TRUE(Tap("什长"));
    EXPECT_EQ(toasts.back(), "主公还没有升到这个官阶哦");
}

TEST_F(LeagueTest, FailedLeagueRequestCanBeSentAgain) {
    Play();
    // The request sent at login must be finished first. Otherwise it could get in the way of the
    // one whose reply is broken below.
    ASSERT_TRUE(WaitFor([&] { return League().CurStage == 1; }));
    UserInfo::QunXiongManager = std::make_shared<QunXiongManager>();
    server.BreakNextReply(ActionType::QunXiongUpdateAllInfo);
    int callbacks = 0;
    Tracked owner;
    // The first call sends the request, and its callback doesn't come because the reply is lost.
    // The second call finds a request under way and is called back at once, which makes 1. The
    // third call succeeds and makes 2. The stage goes from 0 to 1 with it, which shows that data
    // has arrived.
    League().UpdateAllInfo({&owner, [&] { ++callbacks; }});
    League().UpdateAllInfo({&owner, [&] { ++callbacks; }});
    EXPECT_EQ(callbacks, 1) << "who asks meanwhile is told at once";
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_EQ(League().CurStage, 0);
    League().UpdateAllInfo({&owner, [&] { ++callbacks; }});
    EXPECT_TRUE(WaitFor([&] { return callbacks == 2; }));
    EXPECT_EQ(League().CurStage, 1);
}

TEST_F(LeagueTest, AdditionalLeagueFightsCanBeBoughtWithDiamonds) {
    Play();
    OpenLeague();
    const int left = League().TodayLeftCnt, diamonds = UserInfo::diamondNum();
    ASSERT_TRUE(Tap("+"));
    ASSERT_TRUE(WaitFor("今日剩余购买次数6"));
    ASSERT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return League().TodayLeftCnt == left + 1; }));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - 20);
    League().TodayCanBuyCnt = 0;
    ASSERT_TRUE(Tap("+"));
    EXPECT_THAT(toasts, testing::Contains("今天的购买次数已经用完了"));
    EXPECT_FALSE(Sees("确定"));
}

TEST_F(LeagueTest, TroopOrderChangesForOneBattleOrPermanently) {
    Play();
    OpenLeague();
    ASSERT_TRUE(Tap("胜利积分+15"));
    Shown<FriendBattleWindow>();
    SavePicture("troops");
    const GameObject* river = Input::HitTest({0, 0});
    EXPECT_TRUE(river && river->FindInAncestors<FriendBattleWindow>()) << "what lies behind it isn't tapped";
    const std::vector<int> first = Troop(1), third = Troop(3);
    // Exchanges the first and the third troop. The items are counted from 0, so 0 and 2 here are
    // the troops that Troop(1) and Troop(3) return. The flag chooses whether the item itself or
    // its arrow button is tapped.
    const auto exchange = [&](const FriendTroopSetView& view, bool usesButtons) {
        const auto tap = [&](size_t troop) {
            const FriendTroopItem* item = view.TroopItems[troop];
            EXPECT_TRUE(Input::Tap(usesButtons ? item->arrowBtn->gameObject : item->gameObject));
        };
        ASSERT_TRUE(Tap("调整顺序"));
        tap(0);
        Frames(2);
        SavePicture("troops order");
        tap(2);
        Seconds(0.5f);
        ASSERT_TRUE(Tap("完 成"));
        EXPECT_FALSE(view.IsInChoose());
    };
    exchange(*Manager().Window<FriendBattleWindow>()->UserTroopSetView, false);
    EXPECT_EQ(Troop(1), first) << "the lineup itself stays";
    Manager().Window<FriendBattleWindow>()->Hide();

    ASSERT_TRUE(Tap("阵容"));
    Shown<FriendTroopsWindow>();
    SavePicture("troops own");
    exchange(*Manager().Window<FriendTroopsWindow>()->TroopSetView, true);
    // Closing the window this way saves the new order, so the server's first troop must become the
    // former third.
    Manager().Window<FriendTroopsWindow>()->ClickOnClose(nullptr);
    EXPECT_TRUE(WaitFor([&] { return SavedTroop(1) == third; }));
    EXPECT_EQ(Troop(3), first);
}

// Cast orders belong to the heroes. After an exchange of troops, each hero still casts in his own order, even if an
// older order of the other troop names one of the heroes several times. A hero who is new in a troop takes the place of
// the one who has left it.
TEST_F(LeagueTest, ExchangedTroopsKeepTheirCastOrder) {
    Play(48, [](local_server::Role& role) {
        auto& troops = role.Of<std::map<local_server::TroopPurpose, local_server::Troops>>();
        // In troop 2, hero 1260 has left and 1250 is new, so 1250 should inherit the first cast.
        // Troop 3 names 1210 three times although he belongs to troop 1, and the exchange must not
        // give him those places.
        troops[local_server::TroopPurpose::League] = {
            {1, {.lineup = {.heroes = {1210, 1220}}, .plan = {.isDefined = true, .casts = {{1, 1220}, {2, 1210}}}}},
            {2, {.lineup = {.heroes = {1230, 1250}}, .plan = {.isDefined = true, .casts = {{1, 1260}, {2, 1230}}}}},
            {3,
             {.lineup = {.heroes = {1240}},
              .plan = {.isDefined = true, .casts = {{1, 1210}, {2, 1210}, {3, 1210}, {4, 1240}}}}}};
    });
    OpenLeague();
    std::shared_ptr<FriendBattleInfo> battle;
    Tracked owner;
    const auto start = [&](const QunXiongManager::TargetList& targets) {
        const auto exchanged = League().troops.battleZhenRong->Clone();
        // The exchange is made in a copy, so the loaded troops keep their order and can be
        // exchanged again further down.
        exchanged->ChangeTroopIndex(1, 3);
        League().StartBattle(targets.front(), exchanged, {&owner, [&](const auto& info) { battle = info; }});
    };
    // The lineups must be loaded before they can be copied, so the opponents are asked for in the
    // callback.
    League().troops.GetZhenRong({&owner, [&](const QunXiongManager::ZhenRong&) {
                                     League().GetTargetInfo({&owner, start});
                                 }});
    ASSERT_TRUE(WaitFor([&] { return battle != nullptr; }));
    const auto castersOf = [](const BattleStrategy& plan) {
        std::vector<int> casters;
        for (const auto& cast : plan.CastList()) casters.push_back(cast->FighterId);
        return casters;
    };
    // The queue is counted from 0. Entry 2 is the third fight, which now has the heroes of the
    // former first troop, 1220 casting before 1210. In entry 1, hero 1250 has taken the place of
    // 1260.
    EXPECT_THAT(castersOf(*battle->BattleQueue[2]->userStrategy), ElementsAre(1220, 1210));
    EXPECT_THAT(castersOf(*battle->BattleQueue[1]->userStrategy), ElementsAre(1250, 1230));

    // The saved orders follow the troops as well, on the client and on the server.
    const auto& troops = League().troops.battleZhenRong;
    bool isLoaded = false;
    const auto loadPlans = [&] {
        isLoaded = false;
        League().troops.GetZhenRongStrategy({&owner, [&] { isLoaded = true; }});
        return WaitFor([&] { return isLoaded; });
    };
    ASSERT_TRUE(loadPlans());
    troops->ChangeTroopIndex(1, 3);
    EXPECT_THAT(castersOf(*troops->GetStrategy(3)), ElementsAre(1220, 1210));
    League().troops.SaveZhenRong(nullptr);
    ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
    // Loading the plans again after the save shows what the server has kept, not just what the
    // client has changed.
    ASSERT_TRUE(loadPlans());
    EXPECT_THAT(castersOf(*troops->GetStrategy(3)), ElementsAre(1220, 1210));
}

TEST_F(LeagueTest, UpgradedBeastStaysInItsLeagueTroop) {
    constexpr int Young = 11, Grown = 12;
    Play(48, [](local_server::Role& role) {
        role.beasts.front().lucky = 99;
        role.GainItem(301, 1);
        role.GainItem(local_server::Gold, 1000);
    });
    OpenLeague();
    // A reference to the manager's own pointer, not a copy. It is null until the troops are
    // loaded, which the wait below relies on.
    const auto& troops = League().troops.battleZhenRong;
    League().troops.GetZhenRong(nullptr);
    ASSERT_TRUE(WaitFor([&] { return troops != nullptr; }));
    ASSERT_EQ(troops->GetTroopZhenRong(1)->CurChooseBeastTypeId, Young);
    Net::Send(ActionType::BeastUpStage, nullptr, ActionParam().Short("typeId", Young));
    ASSERT_TRUE(WaitFor([&] { return UserInfo::lordInfo->beastMap.Contains(Grown); }));

    ASSERT_TRUE(Tap("胜利积分+15"));
    Shown<FriendBattleWindow>();
    // The troops were loaded before the upgrade and named beast 11. They must now name the grown
    // one, although nobody has edited the lineup.
    EXPECT_EQ(troops->GetTroopZhenRong(1)->CurChooseBeastTypeId, Grown);
    server.EditWorld([](local_server::World& world) {
        local_server::Role& role = world.accounts.back().roles.front();
        // A lineup that still names the old type must keep a power above 0 on the server, though
        // the role's beast has become type 12.
        EXPECT_GT(local_server::LineupPower(world, role, {.beast = Young}), 0)
            << "also in lineups that were saved before";
    });
}

TEST_F(LeagueTest, HeroBelongsToOneLeagueTroopAtATime) {
    Play(10);  // below the level at which players can set the cast order
    League().troops.GetZhenRong(nullptr);
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::QunXiongGetZhenRong) == 1; }));
    Seconds(0.5f);
    // The ten heroes are dealt out in the order in which Play gives them: four, four and the
    // remaining two.
    ASSERT_THAT(Troop(1), ElementsAre(GuanYu, ZhangFei, LiuBei, ZhuGe));
    ASSERT_THAT(Troop(2), ElementsAre(HuangZhong, ZhaoYun, 111, 112));
    ASSERT_THAT(Troop(3), ElementsAre(113, 116));
    OpenLeague();
    ASSERT_TRUE(Tap("阵容"));
    Shown<FriendTroopsWindow>();
    ASSERT_TRUE(Tap("调整武将"));
    auto& view = Shown<FriendZhenRongView>();
    EXPECT_THAT(FindLayoutFaults(view.gameObject), IsEmpty());
    SavePicture("troops heroes");

    ASSERT_TRUE(Tap("黄忠"));  // refused: the first troop is full
    EXPECT_THAT(toasts, testing::Contains("最多只能4个武将参加战斗!"));
    EXPECT_THAT(Troop(2), ElementsAre(HuangZhong, ZhaoYun, 111, 112));

    // Two steps lead from the first troop to the third, which has two heroes and so has room for
    // another.
    ASSERT_TRUE(Tap("下一队"));
    ASSERT_TRUE(Tap("下一队"));
    Seconds(0.5f);
    ASSERT_TRUE(Tap("黄忠"));
    ASSERT_TRUE(WaitFor("该武将已经在其他队伍中了，是否让他交换到新队伍中?"));
    ASSERT_TRUE(Tap("确定"));
    Seconds(0.5f);
    // The hero is moved and not copied: the second troop falls from 4 heroes to 3, and the third
    // rises from 2 to 3.
    EXPECT_THAT(Troop(2), ElementsAre(ZhaoYun, 111, 112));
    EXPECT_THAT(Troop(3), ElementsAre(113, 116, HuangZhong));
    SavePicture("troops heroes third");
    view.ClickOnClose(nullptr);
    EXPECT_TRUE(WaitFor([&] { return SavedTroop(3) == Troop(3); })) << "closing saves as well";
}

TEST_F(LeagueTest, IncompleteCastOrderOfATroopIsFilledWhenSaved) {
    Play();
    OpenLeague();
    ASSERT_TRUE(Tap("阵容"));
    Shown<FriendTroopsWindow>();
    ASSERT_TRUE(Tap("调整武将"));
    auto& view = Shown<FriendZhenRongView>();
    ASSERT_TRUE(Tap("保 存"));
    ASSERT_TRUE(WaitFor("有上阵武将没有配置在技能顺序中,是否由系统自动配置?"));
    ASSERT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return !view.IsShown(); }));
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::QunXiongSaveZhenRong) == 1; }));
    EXPECT_EQ(CountRequests(ActionType::SaveTroopStrategy), 1);
    server.EditWorld(UserInfo::nickname, [&](local_server::Role& role) {
        const auto& troops = role.Of<std::map<local_server::TroopPurpose, local_server::Troops>>();
        // The first troop has four heroes, so the completed order must have four casts.
        EXPECT_EQ(troops.at(local_server::TroopPurpose::League).at(1).plan.casts.size(), 4u);
    });
}

TEST_F(LeagueTest, OpponentsCanBeChallengedAfterANewLeagueSeasonStarts) {
    Play();
    OpenLeague();
    // 31 days, the length of the longest month, are enough to get past the end of the current
    // season.
    constexpr int Month = 31 * 86400;
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += Month; });
    // The client's clock has to move along with the server's, or the two would disagree about the
    // season.
    Clock::Freeze(Clock::Now() + Month);
    OpenLeague();
    ASSERT_TRUE(Tap("胜利积分+15"));
    Shown<FriendBattleWindow>();
}

// The next season begins while the player looks at his opponent's troops.
TEST_F(LeagueTest, RefusedLeagueFightReturnsToTheNewOpponents) {
    Play();
    OpenLeague();
    ASSERT_TRUE(Tap("胜利积分+15"));
    Shown<FriendBattleWindow>();
    const int opponentRequests = CountRequests(ActionType::QunXiongRefreshTarget);
    // Here the server's clock moves alone. The client still believes in the old season and offers
    // a fight that the server refuses.
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 31 * 86400; });
    ASSERT_TRUE(Tap("开 战"));
    EXPECT_TRUE(WaitFor([&] { return !Manager().Window<FriendBattleWindow>()->IsShown(); }));
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::QunXiongRefreshTarget) > opponentRequests; }));
    ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
    ASSERT_TRUE(Tap("胜利积分+15"));
    ASSERT_TRUE(Tap("开 战"));
    EXPECT_TRUE(WaitForScene("FriendBattle"));
}

// The rank is computed with the scores that NPC lords have on the season's last day, however late the player logs in.
TEST_F(LeagueTest, LeagueSeasonRewardDependsOnTheFinalRank) {
    Play();
    OpenLeague();
    ASSERT_TRUE(Tap("胜利积分+15"));
    ASSERT_TRUE(Tap("开 战"));
    ASSERT_TRUE(WaitForScene("FriendBattle"));
    // Reports a victory without fighting for it, which raises the score from 0 to 15.
    League().SendBattleResult(0, nullptr);
    ASSERT_TRUE(WaitFor([] { return League().CurScore == 15; }));
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 31 * 86400; });
    const int dot = UserInfo::mailManger->GetNotifyNum();
    Enter();
    UserInfo::mailManger->RefreshMailList(nullptr);
    EXPECT_TRUE(WaitFor([&] { return UserInfo::mailManger->GetNotifyNum() == dot + 2; }));
    server.EditWorld(UserInfo::nickname, [&](local_server::Role& role) {
        const auto& mails = role.Of<local_server::Mails>().mails;
        const auto award = std::ranges::find(mails, 15, &local_server::Mail::typeId);
        ASSERT_NE(award, mails.end());
        // The first word of the mail is the final rank. With just 15 points the player must end up
        // far down, below place 4700, and the reward is 25 of item 1001.
        EXPECT_GT(std::stoi(award->words.at(0)), 4700);
        EXPECT_EQ(award->attachments.front(), std::pair(1001, 25));
    });
}

TEST_F(LeagueTest, LateLeagueRepliesDoNotOpenWindowsThatWereClosed) {
    Play();
    // Nothing is loaded in a new manager, so opening the window has to wait for the delayed reply.
    // The player closes the window before that reply comes, and it must stay closed.
    UserInfo::QunXiongManager = std::make_shared<QunXiongManager>();
    server.DelayNextReply(ActionType::QunXiongUpdateAllInfo, 0.3);
    MainCityManager::Open(UIType::QunXiongWindow);
    Manager().Window<QunXiongWindow>()->Hide();
    ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
    EXPECT_THAT(OpenWindows(), IsEmpty());

    OpenLeague();
    server.DelayNextReply(ActionType::QunXiongCheckTargetInfo, 0.3);
    ASSERT_TRUE(Tap("胜利积分+15"));
    // The window may be hidden only after the request has gone out. Otherwise there would be no
    // late reply to try.
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::QunXiongCheckTargetInfo) == 1; }));
    Manager().Window<QunXiongWindow>()->Hide();
    ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
    EXPECT_THAT(OpenWindows(), IsEmpty());

    // The reply to the start of a fight is lost.
    OpenLeague();
    ASSERT_TRUE(Tap("胜利积分+15"));
    Shown<FriendBattleWindow>();
    server.BreakNextReply(ActionType::QunXiongStartBattle);
    ASSERT_TRUE(Tap("开 战"));
    EXPECT_TRUE(WaitFor([&] { return League().TodayLeftCnt == 5; })) << "all is fetched anew";
    EXPECT_EQ(Scenes::Current(), GameManager::MainSceneName);
    ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
    EXPECT_FALSE(Manager().Window<FriendBattleWindow>()->IsShown());
    ASSERT_TRUE(Tap("胜利积分+15"));  // the list was reloaded: taps an opponent who is worth 15 points
    ASSERT_TRUE(Tap("开 战"));
    EXPECT_TRUE(WaitForScene("FriendBattle"));
    // The second start must not use up another fight, because the server had already counted the
    // one whose reply was lost.
    EXPECT_EQ(League().TodayLeftCnt, 5);
}

TEST_F(LeagueTest, LeagueWindowListsTheVictoryAfterTheBattle) {
    Play();
    OpenLeague();
    ASSERT_TRUE(Tap("胜利积分+15"));
    ASSERT_TRUE(Tap("开 战"));
    ASSERT_TRUE(WaitForScene("FriendBattle"));
    // Two victories decide the battle, so the third troop need not fight.
    for (int fight = 0; fight < 2; ++fight) {
        const BattleManager& battle = *BattleManager::instance();
        ASSERT_TRUE(WaitFor([&] { return battle.curState == BattleState::Fighting; }));
        // Killing an enemy can change the manager's list, so the loop runs over a copy.
        const std::vector<Fighter*> enemies = battle.enemyFighterList;
        for (Fighter* enemy : enemies) enemy->BeenSeckill();
        // Gives the battle time to leave the fighting state. Without these frames the next pass
        // could find the old fight still marked as running and go on too early.
        Frames(3);
    }
    // The opponents are held back for 2 seconds. One second after the return to the city the
    // window must still be closed, and it opens once the list has come.
    server.DelayNextReply(ActionType::QunXiongRefreshTarget, 2);
    ASSERT_TRUE(Tap("点击屏幕离开"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    Seconds(1);
    EXPECT_FALSE(Sees("今日战绩")) << "the hall would be empty";
    EXPECT_TRUE(WaitFor("今日战绩"));
    EXPECT_TRUE(Sees("胜利积分+15"));
    EXPECT_FALSE(Sees("今日还没有与人交手"));
    EXPECT_GT(League().CurRank, 0);
    EXPECT_EQ(CountRequests(ActionType::QunXiongRefreshTarget), 2) << "others sit there now";
    Seconds(0.5f);
    SavePicture("league after a victory");
}
