/*
 * Logs a role in to the local test server and lets GameManager::UpdateUserInfo fetch the player's
 * state, one request after another. The server's list of received requests shows how far the
 * loading got, the static members of UserInfo hold the result, and a counter shows how often the
 * loading was completed. The tests cover the plain run, a hero missing in the tables, failed
 * requests, a second login and a logout in the middle.
 */
#include "Game.h"
#include "app/NotifyManager.h"
#include "app/texts/TextManger.h"
#include "city/signin/SighInManager.h"
#include "city/tasks/MainTaskManager.h"
#include "game/GameManager.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "net/ActionType.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "social/mail/MailManager.h"

// The requests that load the player's state after the choice of a role, in their order.
static const std::vector Actions = [] {
    using enum ActionType;
    // The same list gives the order expected in the first test and the requests that fail in turn
    // in the retry test, so a change to the loading sequence has to be repeated here.
    return std::vector{AllFighterInfo, AllItemAndStrengthInfo, PveBattleRecord, UserTotalInfo,
                       SlaverList,     HasOtherPlayerApplyU,   ChapterInfoList, GetPayCenterUrl,
                       EvaluateInfo,   GetAdDataInfo,          GetUserIconInfo, ZhenFa_GetInfo};
}();

class PlayerStateLoaderTest : public Game {
protected:
    // Each call adds its own callback to the same counter, so a value of 2 means that two loads
    // were completed.
    void Load() {
        GameManager::m_instance->UpdateUserInfo([this] { ++ended; });
    }
    int ended = 0;
};

TEST_F(PlayerStateLoaderTest, LoginLoadsThePlayersWholeStateFromTheServer) {
    StartWithRole([](local_server::Role& role) {
        role.level = 7;
        role.heroes[0].level = 5;
    });
    Load();
    // Load only starts the sequence. The first request reaches the server in a later frame.
    EXPECT_TRUE(server.ReceivedRequests().empty());
    ASSERT_TRUE(WaitFor([&] { return ended == 1; }));
    std::vector<ActionType> asked;
    for (const auto& request : server.ReceivedRequests()) asked.push_back(ActionType{request.actionId});
    EXPECT_EQ(asked, Actions);

    EXPECT_EQ(UserInfo::enableFighterList.size(), 3u);
    EXPECT_EQ(UserInfo::enableFighterList[0]->level, 5);
    EXPECT_GT(UserInfo::enableFighterList[0]->curPower(), 0);
    EXPECT_EQ(UserInfo::goldNum(), 20000);
    EXPECT_EQ(UserInfo::strength->maxStrength(), 126);
    EXPECT_EQ(UserInfo::lordInfo->level, 7);
    EXPECT_FALSE(UserInfo::lordInfo->beastMap.empty());
    EXPECT_EQ(UserInfo::curCommonBattleProgressInfo->curChapterId, 1);
    EXPECT_EQ(UserInfo::mailManger->mailMap().size(), 1u);
    EXPECT_FALSE(UserInfo::mainTaskManager->taskMap().empty());
    EXPECT_EQ(UserInfo::sighinMgr->GetNotifyNum(), 1);
    EXPECT_TRUE(UserInfo::GetChapterInfo(1));
    EXPECT_FALSE(UserInfo::PayCenterUrl.empty());
    EXPECT_EQ(UserInfo::UserIcon, "lord1");
    // Comes after the loading because the counts are taken from the loaded sign-in state and
    // mails.
    NotifyManager::Instance().Init();
    EXPECT_EQ(NotifyManager::Instance().GetNotifyNum(NotifyType::CanSignToday), 1);
    EXPECT_EQ(NotifyManager::Instance().GetNotifyNum(NotifyType::UnreadMail), 1);
}

TEST_F(PlayerStateLoaderTest, HeroWithoutARowInTheTablesIsLeftOut) {
    int unknownHero = 0;
    StartWithRole([&](local_server::Role& role) { unknownHero = role.heroes[0].typeId; });
    // The server still sends this hero, but the client no longer finds its row, so 3 - 1 = 2
    // heroes are left.
    UserInfo::allFighterMap.Remove(unknownHero);
    Load();
    ASSERT_TRUE(WaitFor([&] { return ended == 1; }));
    EXPECT_EQ(UserInfo::enableFighterList.size(), 2u);
}

TEST_F(PlayerStateLoaderTest, FailedRequestsWhileLoadingThePlayerCanBeRetried) {
    StartWithRole();
    int times = 0;
    for (const ActionType action : Actions) {
        SCOPED_TRACE(static_cast<int>(action));
        server.FailNextRequest(action, 1, "系统繁忙");
        Load();
        ASSERT_TRUE(WaitFor(TextManger::DisconectFromGame));
        EXPECT_EQ(toasts.back(), "系统繁忙");
        // A load that hit an error must not report its end before the player has confirmed the
        // retry.
        EXPECT_EQ(ended, times);
        ASSERT_TRUE(WaitFor([&] { return Tap("确定"); }));
        ASSERT_TRUE(WaitFor([&] { return ended > times; }));
        ++times;
    }
    // The state was loaded once per round, and the lists haven't grown: a load replaces the old
    // entries.
    EXPECT_EQ(UserInfo::enableFighterList.size(), 3u);
    EXPECT_EQ(UserInfo::mailManger->mailMap().size(), 1u);
}

TEST_F(PlayerStateLoaderTest, SecondLoginDuringLoadingEntersTheCityOnlyOnce) {
    StartWithRole();
    // Holds up the second reply, so the first load is still unfinished when the second login
    // begins.
    server.DelayNextReply(ActionType::AllItemAndStrengthInfo, 0.2);
    for (int login = 0; login < 2; ++login) {
        UserInfo::OnLogIn();
        Load();
        // Each load sends two requests before it has to wait for the delayed or next reply, so
        // there are at least 2 after the first login and 4 after the second.
        ASSERT_TRUE(WaitFor([&] { return std::ssize(server.ReceivedRequests()) >= 2 * (login + 1); }));
    }
    ASSERT_TRUE(WaitFor([&] { return ended > 0; }));
    // This wait is meant to run out. It gives the abandoned first load time to call back if it
    // were still alive.
    EXPECT_FALSE(WaitFor([&] { return ended > 1; }));
}

TEST_F(PlayerStateLoaderTest, LogoutStopsLoadingThePlayersState) {
    StartWithRole();
    Load();
    // Gold above 0 means that part of the state has arrived, so the logout falls into the middle
    // of the sequence.
    ASSERT_TRUE(WaitFor([&] { return UserInfo::goldNum() > 0; }));
    UserInfo::LogOut();
    ASSERT_TRUE(WaitForScene(GameManager::LoginSceneName));
    const size_t asked = server.ReceivedRequests().size();
    Seconds(5);
    // One request may already have been on its way at the logout, hence the extra 1.
    EXPECT_LE(server.ReceivedRequests().size(), asked + 1);
    EXPECT_EQ(ended, 0);
    EXPECT_EQ(UserInfo::lordInfo->TypeId, 0);
}
