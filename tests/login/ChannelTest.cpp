// Logins through the SDK of an app store (the channel), which a stand-in replaces here.
#include "app/EventManager.h"
#include "login/LoginFixture.h"
#include "login/channel/AntiAddictionHelper.h"
#include "login/channel/QuickSdkMgr.h"
#include "platform/services/AntiAddictionStandIn.h"
#include "platform/services/ChannelSdkStandIn.h"
#include "platform/services/Device.h"
#include "platform/services/Preferences.h"
#include "platform/services/Settings.h"
#include "player/UserInfo.h"
#include "replies/Roles.h"

using testing::ElementsAre;

class ChannelTest : public LoginFixture {
protected:
    ChannelTest() {
        Settings::Set("useSdk", "true");
        // The slash and the space have to be escaped in a URL, so an error in the encoding would
        // break these logins.
        channel.user = {"u/1", "关 羽", "token"};
    }
    ChannelSdkStandIn& channel = ChannelSdkStandIn::Instance();
    AntiAddictionStandIn& checks = AntiAddictionStandIn::Instance();
};

TEST(QuickSdkMgrTest, UrlEncodingEscapesAllBytesExceptLettersAndDigits) {
    // A space becomes %20 and not a plus sign, a line feed keeps its leading zero as %0a, and the
    // Chinese character is escaped as its three UTF-8 bytes.
    EXPECT_EQ(QuickSdkMgr::ToUrlEncode("aZ9+ /\n武"), "aZ9%2b%20%2f%0a%e6%ad%a6");
}

TEST_F(ChannelTest, AppStoreAccountCanLogInLogOutAndBeSwitched) {
    StartAtLogin();
    EXPECT_FALSE(Sees("注册账号"));
    ASSERT_TRUE(Press("开始游戏"));
    CreateRole("羽");
    EXPECT_EQ(Sent(ActionType::GetBaseLoginInfo).size(), 1u);
    EXPECT_FALSE(Preferences::Has("userName"));
    // The age check gets the passportId that the game logs in with, not the id that the app store
    // uses.
    EXPECT_THAT(checks.checkedAccounts, ElementsAre(Sent(ActionType::GetBaseLoginInfo)[0].Text("passportId")));
    EXPECT_TRUE(checks.isPlaying);
    ASSERT_EQ(channel.roleReports.size(), 2u);
    EXPECT_EQ(channel.roleReports[0].first, "CreateRole");
    EXPECT_EQ(channel.roleReports[1].first, "EnterGame");
    EXPECT_EQ(channel.roleReports[1].second.gameRoleName, "羽");

    // After a log-out, the app store isn't asked for a login again until the player taps start.
    UserInfo::LogOut();
    ReachLogin();
    EXPECT_FALSE(checks.isPlaying);
    Seconds(1);
    // The second of waiting would reveal a login that starts by itself.
    EXPECT_THAT(channel.calls, ElementsAre("Init", "Login", "Logout"));
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_EQ(UserInfo::nickname, "羽");

    // A player who has switched his account in the app store's own screens needs no second login.
    channel.SwitchAccount({"u2", "张飞", "token"});
    ASSERT_TRUE(WaitForScene(GameManager::LoginSceneName));
    ASSERT_TRUE(WaitFor("加入群聊"));
    ASSERT_TRUE(Press("close"));
    CreateRole("飞");
    // One login at the start and one after the log-out. The switch brings its own account data and
    // adds none.
    EXPECT_EQ(std::ranges::count(channel.calls, "Login"), 2);
    EXPECT_FALSE(GameManager::m_instance->SwitchAccount);
}

// The app store's SDK reports late, twice, or while the game is still loading.
TEST_F(ChannelTest, PlayerAlwaysEntersTheAccountOfTheAppStore) {
    StartAtLogin();
    ChannelSdkListener& reports = *QuickSdkMgr::Instance();
    const auto startLogin = [&] {
        const size_t logins = Sent(ActionType::GetBaseLoginInfo).size();
        ASSERT_TRUE(Press("开始游戏"));
        // Compares with the earlier number of requests, so that the next step happens after this
        // login has been sent, not after a previous one.
        ASSERT_TRUE(WaitFor([&] { return Sent(ActionType::GetBaseLoginInfo).size() > logins; }));
    };
    const auto continueWithNewAccount = [&](const std::string& nickname) {
        ASSERT_TRUE(WaitFor("加入群聊"));
        ASSERT_TRUE(Press("close"));
        CreateRole(nickname);
    };
    const auto logOut = [&] {
        UserInfo::LogOut();
        ReachLogin();
    };
    // The delay keeps the login unanswered while the second tap and the repeated report arrive. It
    // has to be set before the login starts.
    server.DelayNextReply(ActionType::GetBaseLoginInfo, 0.3);
    startLogin();
    EventManager::DispatchSimpleEvent(CustomEventType::StartGame);  // of a second tap
    reports.onLoginSuccess(channel.user);                           // for the second time
    CreateRole("羽");
    EXPECT_EQ(std::ranges::count(channel.calls, "Login"), 1);

    logOut();
    reports.onLoginSuccess(channel.user);  // late: the phone may belong to another player now
    Seconds(1);
    // Still the one request from before the log-out, so the late report has started nothing.
    EXPECT_EQ(Sent(ActionType::GetBaseLoginInfo).size(), 1u);
    server.DelayNextReply(ActionType::GetBaseLoginInfo, 0.3);
    startLogin();
    // The reply for the first account is still on its way and must not win over the switch.
    channel.SwitchAccount({"u2", "张飞", "token"});
    continueWithNewAccount("飞");

    // A second role makes the game stop at the choice of a role, where the next switch takes
    // place.
    server.EditWorld([](local_server::World& world) { AddRole(world, world.accounts.back(), "翼德", 1); });
    logOut();
    startLogin();
    ASSERT_TRUE(WaitFor("选择角色"));
    channel.SwitchAccount({"u3", "赵云", "token"});
    continueWithNewAccount("云");

    // Another player switches the account, and logs out before the game continues.
    channel.SwitchAccount({"u2", "张飞", "token"});
    ASSERT_TRUE(WaitForScene(GameManager::LoginSceneName));
    // The log-out cancels the switch that is under way. The next login asks the app store again
    // and gets the first account.
    reports.onLogoutSuccess();
    channel.user = {"u/1", "关 羽", "token"};
    ReachLogin();
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_EQ(UserInfo::nickname, "羽");

    // The SDK reports the log-out of the old account and the switch in the same frame.
    reports.onLogoutSuccess();
    // The switch counts although a log-out came just before it: the game goes on to this account
    // without a tap on start.
    channel.SwitchAccount({"u3", "赵云", "token"});
    ASSERT_TRUE(WaitFor("加入群聊"));
    ASSERT_TRUE(Press("close"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_EQ(UserInfo::nickname, "云");
}

// The app store's login screen stays open after a wrong password, and while the player changes to another account.
TEST_F(ChannelTest, LoginCanSucceedAfterAFailureOrALogOutInTheLoginScreen) {
    // Sends its four reports at once from within Login. The success has to survive both the
    // failure before it and the log-out after it.
    struct LoginScreen : ChannelSdkStandIn {
        void Login() override {
            AppStoreReports().onLoginFailed("密码错误");
            AppStoreReports().onLogoutSuccess();
            AppStoreReports().onLoginSuccess({"u2", "张飞", "token"});
            AppStoreReports().onLogoutSuccess();  // of the previous account
        }
        static ChannelSdkListener& AppStoreReports() { return *QuickSdkMgr::Instance(); }
    } store;
    StartAtLogin();
    ChannelSdk::SetCurrent(&store);
    // The first attempt gets past the login screen but is refused by the server. The second tap
    // must open the screen again.
    server.FailNextRequest(ActionType::GetBaseLoginInfo, 1, "维护中");
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(Press("确定"));
    ASSERT_TRUE(Press("开始游戏"));
    EXPECT_TRUE(WaitForScene("RoleChoose"));
    // The game must let go of the local object before it is destroyed.
    ChannelSdk::SetCurrent(nullptr);
}

TEST_F(ChannelTest, InvalidReplyToTheAppStoreLoginCheckShowsAnError) {
    StartAtLogin();
    const auto failsWith = [&](const std::string& toast) {
        Seconds(3);  // waits until the previous toast is gone
        // Several answers lead to the same words, so an old toast would hide that a new one is
        // missing.
        toasts.clear();
        ASSERT_TRUE(Press("开始游戏"));
        EXPECT_TRUE(WaitForToast(toast));
    };
    channel.loginError = "已取消";
    failsWith("登录失败：已取消");
    channel.loginError.clear();

    struct Answer {
        int status;
        std::string text;
    };
    // A valid answer is a JSON object with three texts: a positive number as userID, a sessionId
    // that isn't empty, and a passportId. Each entry breaks one of these rules or the status.
    const Answer answers[] = {
        {403, ""},
        {200, ""},
        {200, "[1]"},
        {200, R"({"userID":"5","sessionId":"s"})"},
        {200, R"({"userID":"5","sessionId":"","passportId":"p"})"},
        {200, R"({"userID":5,"sessionId":"s","passportId":"p"})"},
        {200, R"({"userID":"-5","sessionId":"s","passportId":"p"})"},
        {200, R"({"userID":"five","sessionId":"s","passportId":"p"})"},
    };
    for (const Answer& answer : answers) {
        SCOPED_TRACE(answer.text);
        server.FailNextRequest(local_server::Server::LoginCheck, answer.status, answer.text);
        failsWith("登录失败");
    }
    server.BreakNextReply(local_server::Server::LoginCheck);
    failsWith("登录失败");
    // The reply takes one second, ten times the limit. The normal limit is restored afterwards
    // because the value is shared by the whole class.
    QuickSdkMgr::LoginCheckTimeout = 0.1;
    server.DelayNextReply(local_server::Server::LoginCheck, 1);
    failsWith("登录失败");
    QuickSdkMgr::LoginCheckTimeout = 8;
    // None of the failed checks may lead to a login on the game server. The attempt below shows
    // that they don't block a later one either.
    EXPECT_TRUE(Sent(ActionType::GetBaseLoginInfo).empty());

    ASSERT_TRUE(Press("开始游戏"));
    EXPECT_TRUE(WaitForScene("RoleChoose"));
}

TEST_F(ChannelTest, AppStoreLoginWithoutAccountDataShowsAnError) {
    StartAtLogin();
    // Reports a success without any login at the SDK, so there is no account to continue with.
    EventManager::DispatchSimpleEvent(CustomEventType::SdkLoginSuccess_U8);
    EXPECT_TRUE(WaitFor("错误的登录信息,无法进入游戏"));
    EXPECT_TRUE(Sent(ActionType::GetBaseLoginInfo).empty());
}

TEST_F(ChannelTest, ExitDialogOfTheAppStoreReplacesTheGamesOwnDialog) {
    StartAtLogin();
    channel.hasExitDialog = true;
    // The SDK's dialog takes over the question, and the game quits once the player has confirmed
    // there.
    GameManager::m_instance->exit();
    Frames();
    EXPECT_FALSE(Sees("是否确定退出游戏?"));
    channel.ConfirmExit();
    Frames(2);
    EXPECT_TRUE(Device::IsQuitRequested());
}

TEST_F(LoginFixture, MinorsAndUnverifiedPlayersCannotPlay) {
    StartEmpty();
    AntiAddictionStandIn& service = AntiAddictionStandIn::Instance();
    service.resultCode = 0;
    AntiAddictionHelper::StartIDCheck("guan");
    // StartIDCheck has made the first check, and each confirmed dialog makes one more for the same
    // account, so the count begins at 2.
    for (size_t times = 2; times <= 3; ++times) {
        service.Send(9002);
        ASSERT_TRUE(WaitFor("根据监管部门要求，必须进行实名认证才能进行游戏"));
        ASSERT_TRUE(Press("确定"));
        EXPECT_EQ(service.checkedAccounts, std::vector<std::string>(times, "guan"));
    }
    EXPECT_FALSE(service.isPlaying);
    service.Send(500);
    EXPECT_TRUE(WaitFor("防沉迷验证成功"));
    EXPECT_TRUE(service.isPlaying);
    // The limit can also arrive after a successful check. This dialog offers no way back into the
    // game: its only answer quits.
    service.Send(1030);
    ASSERT_TRUE(WaitFor("未成年人限制，无法进行游戏"));
    EXPECT_FALSE(Sees("取消"));
    ASSERT_TRUE(Press("确定"));
    EXPECT_TRUE(Device::IsQuitRequested());
}
