/*
 * Plays the login against a local server, from the start screen to the role selection or the city,
 * and checks what the player sees, what the phone saves and which requests were sent. Controls are
 * found by their Chinese captions, and Sent reads the server's log, which also holds refused
 * requests and those whose reply was lost. Faults and delays are armed on the server before the
 * tap that triggers the request. The saved name, password and server id decide how the next login
 * goes, so many tests return to the login and start a second time.
 */
#include <fstream>

#include "ShippedAssets.h"
#include "config/city/ServerConfig.h"
#include "login/LoginFixture.h"
#include "login/accounts/LoginPanels.h"
#include "login/accounts/RoleChooseManager.h"
#include "login/accounts/SelectServerPanel.h"
#include "platform/base/Format.h"
#include "platform/services/AntiAddictionStandIn.h"
#include "platform/services/Device.h"
#include "platform/services/Preferences.h"
#include "platform/services/Secrets.h"
#include "platform/ui/Input.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "replies/Roles.h"

using testing::_;
using testing::ElementsAre;
using testing::Pair;

class LoginTest : public LoginFixture {
protected:
    // Returns to the login with a remembered account that has roles of these levels.
    void StartWithRoles(const std::vector<int>& levels) {
        StartAtLogin();
        // The first login creates a guest account on the server and makes the phone remember it.
        // It has no role yet, hence the role selection.
        ASSERT_TRUE(Press("开始游戏"));
        ASSERT_TRUE(WaitForScene("RoleChoose"));
        Tap("确定");
        // The roles are added on the server only, so the client learns of them at its next login.
        // Each is named after its level, such as 将7 for level 7, and an empty list leaves the
        // account without a role.
        server.EditWorld([&](local_server::World& world) {
            for (const int level : levels) {
                AddRole(world, world.accounts.front(), "将" + std::to_string(level), 1).level = level;
            }
        });
        GameManager::m_instance->GoScene(GameManager::LoginSceneName);
        ReachLogin();
    }
};

TEST_F(LoginTest, ChangedTablesAreDownloadedOnceBeforeTheLogin) {
    const std::string changed = "Configs/FriendConfig.json";
    std::ifstream table(ShippedAssets() + "/" + changed);
    // The added line break changes the file's content but not the meaning of its JSON.
    server.SetResource(changed, std::string(std::istreambuf_iterator(table), {}) + "\n");
    // Without the delay the progress text could be gone before the test sees it.
    server.DelayNextReply("androidclient/" + changed, 0.3);
    Start();
    ASSERT_TRUE(WaitFor("加载中:0/"));
    SavePicture("Check");
    ReachLogin();
    // Marks where the second visit begins in the list of downloads.
    const size_t before = server.RequestedFiles().size();
    EXPECT_THAT(server.RequestedFiles(), testing::Contains(testing::EndsWith(changed)));

    GameManager::m_instance->GoScene(GameManager::LoginSceneName);
    ReachLogin();
    const std::vector<std::string> downloads = server.RequestedFiles();
    // Without this check the loop below would also pass if the second visit requested nothing. It
    // has to ask for the versions again, but for no table.
    EXPECT_GT(downloads.size(), before);
    for (size_t i = before; i < downloads.size(); ++i) EXPECT_THAT(downloads[i], testing::EndsWith(".ver.txt"));
}

TEST_F(LoginTest, GuestAccountIsSavedAfterItsFirstSuccessfulLogin) {
    StartAtLogin();
    // The two faults use up the first two attempts, so the third one is the first to succeed.
    server.FailNextRequest(ActionType::Login, 1, "系统繁忙");
    server.BreakNextReply(ActionType::Login);
    for (size_t attempt = 1; attempt <= 3; ++attempt) {
        // Checked at the start of each attempt: neither the refused login nor the one with the
        // lost reply may have saved the account.
        EXPECT_FALSE(Preferences::Has("userName"));
        ASSERT_TRUE(Press("开始游戏")) << attempt;
        ASSERT_TRUE(WaitFor("随机账号:"));
        if (attempt == 1) SavePicture("Guest");
        const size_t toastsBefore = toasts.size();
        // An attempt can end in three ways: with the server's message, with a new toast or with
        // the change to the role selection.
        ASSERT_TRUE(WaitFor(
            [&] { return Sees("系统繁忙") || toasts.size() > toastsBefore || Scenes::Current() == "RoleChoose"; }));
        ASSERT_TRUE(Press("确定"));
    }
    ASSERT_TRUE(WaitForScene("RoleChoose"));
    const auto sent = Sent(ActionType::Login);
    ASSERT_EQ(sent.size(), 3u);
    // The second attempt uses another generated name than the first.
    EXPECT_NE(sent[0].Text("Pid"), sent[1].Text("Pid"));
    const std::string account = sent[2].Text("Pid");
    EXPECT_EQ(Preferences::Text("userName"), account);
    const std::string password = Secrets::Text("password").value_or("");
    EXPECT_FALSE(password.empty());
    EXPECT_EQ(Device::Clipboard(), "Caldrovin 账号：" + account + "，密码:" + password);
    EXPECT_EQ(Preferences::Int("serverId"), UserInfo::CurServerId());  // a new server won't hide the player's role

    GameManager::m_instance->GoScene(GameManager::LoginSceneName);
    ReachLogin();
    ASSERT_TRUE(Press("开始游戏"));
    // The remembered guest logs in at once, without being shown his account again.
    EXPECT_FALSE(Sees("随机账号:"));
    ASSERT_TRUE(WaitForScene("RoleChoose"));
    EXPECT_EQ(Sent(ActionType::Login).back().Text("Pid"), account);
}

TEST_F(LoginTest, InvalidAccountNamesAndPasswordsCannotBeRegistered) {
    StartAtLogin();
    ASSERT_TRUE(Press("注册账号"));
    ASSERT_TRUE(WaitFor("返回"));
    SavePicture("Register");
    // Fifteen characters for the player, but 16 units in UTF-16 and 46 bytes in UTF-8, so a limit
    // of 15 counted in either of these would refuse the name.
    const std::string name15 = "一二三四五六七八九十一二三四😊";
    // The order of the rows matters: the name is registered by one row and found taken by the
    // next. Passwords of 5 and 16 characters lie just outside the allowed range, those of 6 and 15
    // on its edges.
    const struct {
        std::string account, password, confirmation, toast;
    } cases[] = {
        {"", "secret1", "secret1", "无效的账号名称,请重新输入"},
        {" 　", "secret1", "secret1", "无效的账号名称,请重新输入"},
        {name15 + "六", "secret1", "secret1", "无效的账号名称,请重新输入"},
        {"guan", "12345", "12345", "无效的密码,请重新输入"},
        {"guan", "1234567890123456", "1234567890123456", "无效的密码,请重新输入"},
        {"guan", "secret1", "secret2", "请确认2次密码输入一致"},
        {name15, "123456", "123456", "注册成功！"},
        {name15, "123456", "123456", "该账号已被注册"},
        {"guan", "123456789012345", "123456789012345", "注册成功！"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.account + " " + each.password);
        // Several rows expect the same toast, so one left over from the row before would satisfy
        // the wait.
        toasts.clear();
        Enter("账号，最多15个字符", each.account);
        Enter("密码，6至15个字符", each.password);
        Enter("再输入一次密码", each.confirmation);
        ASSERT_TRUE(Press("注册"));
        EXPECT_TRUE(WaitForToast(each.toast)) << toasts.back();
    }
    // Only the last three rows reach the server, two successes and the name already taken. The
    // client itself refuses the six before them.
    ASSERT_EQ(Sent(ActionType::RegisterPassport).size(), 3u);
    EXPECT_EQ(Sent(ActionType::RegisterPassport).front().Text("account"), name15);
    // The last successful registration decides which account is remembered.
    EXPECT_EQ(Preferences::Text("userName"), "guan");

    ASSERT_TRUE(Press("返回"));
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitForScene("RoleChoose"));
    EXPECT_EQ(Sent(ActionType::Login).back().Text("Pid"), "guan");
}

// Only this phone knows a guest's password, so the player gets it before another account replaces the guest's one.
TEST_F(LoginTest, GuestLearnsHisPasswordWhenAnotherAccountReplacesHis) {
    // Builds the whole expected message, so a wrong name or password in it fails the test.
    const auto guestMessage = [](const std::string& account, const std::string& password) {
        return "原来的进度留在随机账号，已复制到剪切板\n账号：" + account + "\n密码：" + password;
    };
    StartAtLogin();
    LogInAsGuest();
    CreateRole("羽");
    // Read now, since the registration below replaces both saved values.
    const std::string guest = Preferences::Text("userName").value_or(""),
                      guestPassword = Secrets::Text("password").value_or("");
    GameManager::m_instance->ClearInfoLeave();
    ReachLogin();
    // The guest login has already copied the account. Emptying the clipboard shows that the
    // message below copies it again.
    Device::SetClipboard("");
    ASSERT_TRUE(Press("注册账号"));
    Enter("账号，最多15个字符", "guan");
    Enter("密码，6至15个字符", "secret1");
    Enter("再输入一次密码", "secret1");
    ASSERT_TRUE(Press("注册"));
    ASSERT_TRUE(WaitFor(guestMessage(guest, guestPassword)));
    SavePicture("GuestReplaced");
    EXPECT_EQ(Device::Clipboard(), "Caldrovin 账号：" + guest + "，密码:" + guestPassword);
    ASSERT_TRUE(Press("确定"));

    // The new account is filled in. Logging in as the guest again doesn't show a message, since "guan" was registered.
    ASSERT_TRUE(Press("返回"));
    ASSERT_TRUE(Press("账号登录"));
    ASSERT_TRUE(WaitFor("返回"));
    EXPECT_EQ(FindComponent<AccountLoginView>()->AccountInput->text, "guan");
    Enter("请输入账号", guest);
    Enter("请输入密码", guestPassword);
    ASSERT_TRUE(Press("登录"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    // Logging in to an account with a role makes it the remembered one again, which sets up the
    // second replacement below.
    EXPECT_EQ(Preferences::Text("userName"), guest);
    EXPECT_FALSE(Sees("随机账号:"));

    GameManager::m_instance->ClearInfoLeave();
    ReachLogin();
    ASSERT_TRUE(Press("账号登录"));
    Enter("请输入账号", "guan");
    Enter("请输入密码", "secret1");
    ASSERT_TRUE(Press("登录"));
    // The guest was the remembered account once more, so the message returns although "guan" isn't
    // new.
    EXPECT_TRUE(WaitFor(guestMessage(guest, guestPassword)));
    EXPECT_TRUE(WaitForScene("RoleChoose"));
}

// The messages about a replaced guest account and the real-name check are only covered by the refusal of the login, and
// also survive a log-out.
TEST_F(LoginTest, RefusedLoginDoesNotHideTheGuestsPassword) {
    // The first call creates "guan" on the server; the later one finds the account with a role.
    const auto logInAsGuan = [&] {
        ASSERT_TRUE(Press("账号登录"));
        ASSERT_TRUE(WaitFor("返回"));
        Enter("请输入账号", "guan");
        Enter("请输入密码", "secret1");
        ASSERT_TRUE(Press("登录"));
    };
    StartAtLogin();
    logInAsGuan();
    ASSERT_TRUE(WaitForScene("RoleChoose"));
    // Given a role, "guan" goes on to the ChooseRole request at his next login, and that request
    // is refused below.
    server.EditWorld([](local_server::World& world) { AddRole(world, world.accounts.front(), "将7", 1); });
    GameManager::m_instance->ClearInfoLeave();
    ReachLogin();
    EXPECT_FALSE(Preferences::Has("userName"));  // an account without a role may be a typing error, also on a new phone
    LogInAsGuest();
    CreateRole("羽");
    const std::string guestPassword = Secrets::Text("password").value_or("");
    ASSERT_FALSE(guestPassword.empty());
    GameManager::m_instance->ClearInfoLeave();
    ReachLogin();

    // The check's answer and the refusal are both prepared before one login, so that their
    // messages compete with the guest's password.
    AntiAddictionStandIn::Instance().resultCode = 9002;
    server.FailNextRequest(ActionType::ChooseRole, 1, "账号已被封停");
    logInAsGuan();
    ASSERT_TRUE(WaitFor("账号已被封停"));
    SavePicture("Refused");
    // Set back before the first message is closed, so the real-name message below stems from the
    // earlier answer.
    AntiAddictionStandIn::Instance().resultCode = 0;
    // Closing the refusal uncovers the real-name message beneath it.
    ASSERT_TRUE(Press("确定"));
    ASSERT_TRUE(WaitFor("必须进行实名认证"));
    SavePicture("RealName");
    // Logs out while the messages are still open. After the scene has loaded, the real-name
    // message must be there again, and the guest's password behind it.
    GameManager::m_instance->ClearInfoLeave();
    ASSERT_TRUE(WaitFor("加入群聊"));
    ASSERT_TRUE(WaitFor("必须进行实名认证"));
    ASSERT_TRUE(Press("确定"));
    ASSERT_TRUE(WaitFor(guestPassword));
    SavePicture("GuestReturns");
    ASSERT_TRUE(Press("确定"));
    // Succeeds only if the announcement can be closed and the start button appears, so no message
    // may be left in the way.
    ReachLogin();
}

// The answer of the age check arrives while the login changes scenes.
TEST_F(LoginTest, MinorCannotPlayInTheCity) {
    // With a single role the login goes straight to the city, with no selection in between.
    StartWithRoles({7});
    AntiAddictionStandIn::Instance().resultCode = 1030;
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    // Gives the answer time to arrive after the scene has changed.
    Seconds(2);
    SavePicture("Minor");
    ASSERT_TRUE(Sees("未成年人限制，无法进行游戏"));
    ASSERT_TRUE(Press("确定"));
    // Confirming the message asks the device to quit the game.
    EXPECT_TRUE(Device::IsQuitRequested());
}

// The server creates an account for a misspelt name. It must not keep the player from his own one.
TEST_F(LoginTest, PlayerReturnsFromAMisspeltAccountToHisOwn) {
    StartWithRoles({7});
    const auto account = Preferences::Text("userName");
    // Each call replaces the remembered guest, so the message with his account has to appear. The
    // name is new to the server and has no role, hence the role selection.
    const auto logInAs = [&](const std::string& name) {
        ASSERT_TRUE(Press("账号登录"));
        ASSERT_TRUE(WaitFor("返回"));
        Enter("请输入账号", name);
        Enter("请输入密码", "secret1");
        ASSERT_TRUE(Press("登录"));
        ASSERT_TRUE(WaitFor("随机账号:"));
        ASSERT_TRUE(Press("确定"));
        ASSERT_TRUE(WaitForScene("RoleChoose"));
    };
    logInAs("guam");
    SavePicture("RoleChoose");
    ASSERT_TRUE(Press("返回登录"));
    ReachLogin();
    // Leaving the role selection without creating a role keeps the player's own account as the
    // remembered one.
    EXPECT_EQ(Preferences::Text("userName"), account);
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_EQ(UserInfo::nickname, "将7");

    GameManager::m_instance->ClearInfoLeave();
    ReachLogin();
    logInAs("guan");
    CreateRole("羽");
    // Here a role was created, so the new account now replaces the guest's.
    EXPECT_EQ(Preferences::Text("userName"), "guan");
}

TEST_F(LoginTest, UnreadablePasswordIsAskedForAgain) {
    StartAtLogin();
    UserInfo::SaveAccountInfo("guan", "");
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitFor("返回"));
    EXPECT_EQ(FindComponent<AccountLoginView>()->AccountInput->text, "guan");
    EXPECT_EQ(toasts.back(), "请重新输入你的密码");
    // The panel for the account has taken the place of the start button.
    EXPECT_FALSE(Sees("开始游戏"));
    EXPECT_TRUE(Sent(ActionType::Login).empty());
    // Only the password is typed, since the name was filled in.
    Enter("请输入密码", "secret1");
    ASSERT_TRUE(Press("登录"));
    EXPECT_TRUE(WaitForScene("RoleChoose"));
}

TEST_F(LoginTest, AccountLoginRequiresAPassword) {
    StartAtLogin();
    ASSERT_TRUE(Press("账号登录"));
    ASSERT_TRUE(WaitFor("返回"));
    SavePicture("AccountLogin");
    for (const char* nobody : {"", "  "}) {
        Enter("请输入账号", nobody);
        Enter("请输入密码", nobody);
        toasts.clear();
        ASSERT_TRUE(Press("登录"));
        // With blanks in both fields just the toast about the account appears, so the name is
        // checked before the password.
        EXPECT_THAT(toasts, ElementsAre("请输出你的账号"));
    }
    Enter("请输入密码", "");
    Enter("请输入账号", "guan");
    ASSERT_TRUE(Press("登录"));
    EXPECT_EQ(toasts.back(), "请输出你的密码");
    // None of the attempts above may have reached the server.
    EXPECT_TRUE(Sent(ActionType::Login).empty());
    Enter("请输入账号", "小😊红 ");  // as typed by keyboards that add a space after a word
    Enter("请输入密码", "secret1");
    ASSERT_TRUE(Press("登录"));
    ASSERT_TRUE(WaitForScene("RoleChoose"));
    // The space at the end is cut off, while the emoji stays part of the name.
    EXPECT_EQ(Sent(ActionType::Login).back().Text("Pid"), "小😊红");
    const int account = UserInfo::UserId;

    CreateRole("羽");
    // Creating a role leaves UserId at the account's id, and RoleId gets a different value.
    EXPECT_EQ(UserInfo::UserId, account);
    EXPECT_NE(UserInfo::RoleId, account);
    EXPECT_EQ(UserInfo::nickname, "羽");
}

TEST_F(LoginTest, LoginSelectsTheOnlyRoleAutomatically) {
    StartWithRoles({7});
    // Holds the reply for two seconds, so that the waiting text stays up while the tap below is
    // tried.
    server.DelayNextReply(ActionType::ChooseRole, 2);
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitFor("请稍候…"));
    Seconds(0.5f);
    SavePicture("Waiting");
    // A single try that has to fail. Press would repeat the tap until the reply unblocks the
    // button.
    EXPECT_FALSE(UiDriver::Tap("开始游戏"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_EQ(Sent(ActionType::ChooseRole).size(), 1u);
    EXPECT_EQ(UserInfo::nickname, "将7");
    // After a login with an existing role both ids are equal, unlike after the creation of a role,
    // where UserId stays the account's.
    EXPECT_EQ(UserInfo::UserId, UserInfo::RoleId);
    EXPECT_EQ(UserInfo::lordInfo->level, 7);
}

TEST_F(LoginTest, RoleSelectionListsTheHighestLevelsFirst) {
    // Seven roles in no order, so a list that keeps the server's order would fail.
    StartWithRoles({3, 9, 1, 20, 14, 2, 8});
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitFor("选择角色"));
    Frames(30);
    SavePicture("Roles");
    std::vector<std::string> names;
    for (const std::string& text : UiDriver::Texts())
        if (text.starts_with("将")) names.push_back(text);
    // Six names are found for seven roles; the one with the lowest level, 将1, is missing.
    EXPECT_THAT(names, ElementsAre("将20", "将14", "将9", "将8", "将3", "将2"));

    server.FailNextRequest(ActionType::ChooseRole, 1, "角色被锁定");
    ASSERT_TRUE(Press("将9"));
    ASSERT_TRUE(WaitFor("角色被锁定"));
    Seconds(5);
    ASSERT_TRUE(Sees("角色被锁定"));  // the reason stays until the player has read it
    ASSERT_TRUE(Press("确定"));
    // Confirming the refusal leads back to the start button, and the next login offers the roles
    // again.
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitFor("将14"));
    ASSERT_TRUE(Press("将14"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_EQ(UserInfo::nickname, "将14");
    EXPECT_EQ(Sent(ActionType::ChooseRole).size(), 2u);  // one refused and one accepted request; neither was repeated
}

TEST_F(LoginTest, NewestServerFollowsAMergedOne) {
    // Doubled braces stand for single ones in the format, and {0} puts the same number into both
    // fields.
    const auto row = [](int sid) {
        return Format(R"({{"sid":{0},"serverNum":{0},"serverName":"一","ip":"127.0.0.1","port":1,"chatRoomId":1}})",
                      sid);
    };
    // The highest id stands in the middle, so taking the first or last row as the newest would
    // fail.
    server.SetResource("Configs/ServerConfig.json", "[" + row(10) + "," + row(12) + "," + row(11) + "]");
    StartAtLogin();
    // Server 10 is still in the table and stays chosen. Server 3 is gone, so the choice falls on
    // 12, the highest id.
    for (const auto& [remembered, chosen] : {std::pair(10, 10), {3, 12}}) {
        Preferences::Set("serverId", remembered);
        EXPECT_EQ(SelectServerPanel::GetLastServerConfig()->sid, chosen);
    }
}

TEST_F(LoginTest, SelectedServerIsSavedAndUsedForTheLogin) {
    // A second server that listens on its own port, so a login sent to the wrong one shows up in
    // its log.
    local_server::Server other(ShippedAssets());
    // The id is a 1 followed by the server's number: number 5 has the id 15, and number 12 has
    // 112.
    const auto row = [](int sid, const std::string& name, int port) {
        return Format(R"({{"sid":1{0},"serverNum":{0},"serverName":"{1}","ip":"127.0.0.1","port":{2},"chatRoomId":1}})",
                      sid, name, port);
    };
    std::string table = "[" + row(1, "涿郡起兵", server.Port()) + "," + row(12, "桃园结义", other.Port()) + "," +
                        row(5, "虎牢争锋", server.Port()) + "]";
    server.SetResource("Configs/ServerConfig.json", table);
    StartAtLogin();
    // Nothing has been chosen yet, so the server with the highest number is preselected.
    EXPECT_EQ(UserInfo::CurServerId(), 112);
    ASSERT_TRUE(Press("12区 桃园结义"));
    ASSERT_TRUE(WaitFor("选择服务器"));
    Frames(30);
    SavePicture("Servers");
    std::map<std::pair<float, float>, std::string> rows;  // texts by position: from top to bottom, then left to right
    for (const ServerItem* item : FindComponents<ServerItem>()) {
        const auto position = item->gameObject->localPosition;
        // Since y grows upwards, its negative puts the top row first. Two items at the same
        // position would share a key and leave fewer than three rows.
        rows[{-position.y, position.x}] = TextOf(item->gameObject);
    }
    // The newest server comes first, and numbers below ten get a space in front.
    EXPECT_THAT(rows, ElementsAre(Pair(_, "12区 桃园结义"), Pair(_, " 5区 虎牢争锋"), Pair(_, " 1区 涿郡起兵")));

    ASSERT_TRUE(Press(" 5区 虎牢争锋"));
    // Right after the tap nothing is saved; the id appears once the selection has taken effect.
    EXPECT_FALSE(Preferences::Has("serverId"));
    ASSERT_TRUE(WaitFor([] { return UserInfo::CurServerId() == 15; }));
    EXPECT_EQ(Preferences::Int("serverId"), 15);
    Seconds(1);
    // The button shows the name without the space that it has in the list.
    ASSERT_TRUE(Press("5区 虎牢争锋"));
    EXPECT_TRUE(Sees("上次登录服务器:    虎牢争锋"));
    Seconds(1);
    SavePicture("LastServer");
    ASSERT_TRUE(Press("进入"));
    EXPECT_FALSE(Sees("选择服务器"));
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitForScene("RoleChoose"));
    EXPECT_EQ(Sent(ActionType::Login).size(), 1u);
    // This server was the preselected one, so a login that ignored the selection would have
    // reached it.
    EXPECT_TRUE(other.ReceivedRequests().empty());
}

// If any request of the login fails, the player sees the reason and can start again.
TEST_F(LoginTest, LoginCanBeRetriedAfterAnyFailedRequest) {
    StartWithRoles({5});
    using enum ActionType;
    // The requests after ChooseRole load the player's state. Each round begins the login anew, so
    // those sent before the failing one have to succeed again.
    for (const ActionType action :
         {Login, ChooseRole, AllFighterInfo, AllItemAndStrengthInfo, PveBattleRecord, UserTotalInfo, SlaverList,
          HasOtherPlayerApplyU, ChapterInfoList, GetPayCenterUrl, EvaluateInfo, GetAdDataInfo, GetUserIconInfo}) {
        // The action's number makes each reason unique. The toasts aren't cleared between the
        // rounds, so an older one must not satisfy the wait.
        const std::string reason = "系统繁忙" + std::to_string(static_cast<int>(action));
        SCOPED_TRACE(reason);
        server.FailNextRequest(action, 1, reason);
        ASSERT_TRUE(Press("开始游戏"));
        // These two failures open a message that has to be confirmed; the others show a toast.
        if (action == Login || action == ChooseRole) {
            ASSERT_TRUE(WaitFor(reason));
            ASSERT_TRUE(Press("确定"));
        } else {
            ASSERT_TRUE(WaitForToast(reason));
        }
        EXPECT_EQ(Scenes::Current(), GameManager::LoginSceneName);
    }
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    // The failed rounds may have loaded the heroes several times, yet the list must not grow
    // beyond the role's three.
    EXPECT_EQ(UserInfo::enableFighterList.size(), 3u);
}

TEST_F(LoginTest, RepeatedTapsSendEachLoginRequestOnce) {
    // Unlike Press, which stops at the first tap that works, this goes on tapping until the scene
    // has changed.
    const auto tapUntil = [&](const std::string& words, const std::string& scene) {
        return WaitFor([&] {
            Tap(words);
            return Scenes::Current() == scene;
        });
    };
    StartAtLogin();
    ASSERT_TRUE(tapUntil("开始游戏", "RoleChoose"));
    ASSERT_TRUE(Press("确定"));
    ASSERT_TRUE(tapUntil("进入乱世", "DemoBattle"));
    ASSERT_TRUE(tapUntil("离开战场", GameManager::MainSceneName));
    EXPECT_EQ(Sent(ActionType::Login).size(), 1u);
    EXPECT_EQ(Sent(ActionType::CreateRole).size(), 1u);

    GameManager::m_instance->ClearInfoLeave();
    ReachLogin();
    ASSERT_TRUE(tapUntil("开始游戏", GameManager::MainSceneName));
    EXPECT_EQ(Sent(ActionType::Login).size(), 2u);
    // The first session created its role, so only the second one had to choose it.
    EXPECT_EQ(Sent(ActionType::ChooseRole).size(), 1u);
}

// The button that creates a role appears where the player still taps 开始游戏. It must ignore these taps.
TEST_F(LoginTest, RepeatedTapsOnTheStartButtonDoNotCreateARole) {
    StartWithRoles({});
    // The taps go on while the scene changes, so the later ones can land on the button that
    // creates a role.
    TapRepeatedly("开始游戏", 4);
    EXPECT_EQ(Scenes::Current(), "RoleChoose");
    EXPECT_TRUE(Sees("进入乱世"));
    EXPECT_TRUE(Sent(ActionType::CreateRole).empty());
    EXPECT_TRUE(Press("进入乱世"));
}

TEST_F(LoginTest, SecondAccountDoesNotSeeDataOfTheFirstAccount) {
    StartAtLogin();
    LogInAsGuest();
    CreateRole("羽");
    // Changes only the server's copy; the client sees these values after its next login.
    server.EditWorld("羽", [](local_server::Role& role) {
        role.level = 30;
        role.heroes[0].level = 20;
        role.GainItem(local_server::Gold, 5000);
        role.GainItem(400, 7);
    });
    UserInfo::LogOut();
    ReachLogin();
    // The log-out has to clear the client's numbers, even before another account logs in.
    EXPECT_EQ(UserInfo::goldNum(), 0);
    // A log-out keeps the remembered account, so the start button leads the guest back to his own
    // role.
    ASSERT_TRUE(Press("开始游戏"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_EQ(UserInfo::GetItemNum(400), 7);
    EXPECT_EQ(UserInfo::lordInfo->level, 30);

    UserInfo::LogOut();
    ReachLogin();
    ASSERT_TRUE(Press("账号登录"));
    Enter("请输入账号", "other");
    Enter("请输入密码", "secret1");
    ASSERT_TRUE(Press("登录"));
    ASSERT_TRUE(WaitFor("随机账号:"));  // how to log in to the guest's account again
    ASSERT_TRUE(Press("确定"));
    CreateRole("飞");
    EXPECT_EQ(UserInfo::nickname, "飞");
    // These are the values of a new role. The first account's level of 30 and its 7 pieces of item
    // 400 would show here if anything were left.
    EXPECT_EQ(UserInfo::goldNum(), 20000);
    EXPECT_EQ(UserInfo::GetItemNum(400), 0);
    EXPECT_EQ(UserInfo::lordInfo->level, 1);
    ASSERT_EQ(UserInfo::enableFighterList.size(), 3u);
    EXPECT_EQ(UserInfo::enableFighterList[0]->level, 1);
    EXPECT_FALSE(Sees("羽"));
    EXPECT_TRUE(Sees("飞"));
}

// The reply to the first try is lost. The role gets the name and gender of the second try, and there is no other role.
TEST_F(LoginTest, RoleCreationCanBeRetriedAfterALostReply) {
    StartAtLogin();
    LogInAsGuest();
    ASSERT_TRUE(WaitForScene("RoleChoose"));
    ASSERT_TRUE(WaitFor("进入乱世"));
    server.BreakNextReply(ActionType::CreateRole);
    Enter("角色名（定下不可改）", "羽");
    // The text of the toast isn't fixed here, so the wait looks for one more than before.
    const size_t toastsBefore = toasts.size();
    ASSERT_TRUE(Press("进入乱世"));
    ASSERT_TRUE(WaitFor([&] { return toasts.size() > toastsBefore; }));
    ASSERT_TRUE(Press("女主公"));
    CreateRole("关羽");
    EXPECT_EQ(UserInfo::nickname, "关羽");
    // Type 2 is the female lord, chosen only before the second try.
    EXPECT_EQ(UserInfo::lordInfo->TypeId, 2);
    server.EditWorld([](local_server::World& world) {
        EXPECT_FALSE(world.FindRole("羽"));
        EXPECT_EQ(world.accounts.back().roles.size(), 1u);
    });
}

TEST_F(LoginTest, InvalidRoleNamesAreRejected) {
    StartAtLogin();
    LogInAsGuest();
    ASSERT_TRUE(WaitForScene("RoleChoose"));
    ASSERT_TRUE(WaitFor("进入乱世"));
    ASSERT_TRUE(Press("女主公"));
    SavePicture("Female");
    // A tap just beside the button for another name doesn't choose a lord; one on a helmet does.
    const auto* manager = FindComponent<RoleChooseManager>();
    // The point is 54 units to the side of the button and 25 off in height, and the button itself
    // must still take the tap.
    const glm::vec2 besideRandomName = Ui::PositionOf(manager->randomNameBtn) + glm::vec2(42 + 12, 25);
    EXPECT_EQ(Input::HitTest(besideRandomName), manager->randomNameBtn);
    EXPECT_EQ(Input::HitTest(Ui::PositionOf(manager->MaleBtn) + glm::vec2(0, 180)), manager->MaleBtn);
    std::string name31;
    // The longest name allowed: 31 characters are accepted at the end of the test, and one more is
    // refused below.
    for (int i = 0; i < 31; ++i) name31 += "武";
    // The rows also try blanks of both widths, the input's own hint typed as a name, a forbidden
    // word in traditional characters and a phonetic sign.
    const struct {
        std::string name, toast;
    } cases[] = {
        {"", "请输入你要创建的角色名!"},
        {" 　 ", "请输入你要创建的角色名!"},
        {"角色名（定下不可改）", "请输入你要创建的角色名!"},
        {name31 + "武", "角色名长度超出限制!"},
        {"管理員小美", "角色名包含敏感词汇，请重新输入"},
        {"李ㄬ", "名字只能用汉字、字母、数字和常用标点"},
    };
    for (const auto& each : cases) {
        Enter("角色名（定下不可改）", each.name);
        ASSERT_TRUE(Press("进入乱世"));
        // Read without waiting, since the client refuses these names itself and sends no request.
        EXPECT_EQ(toasts.back(), each.toast);
    }
    EXPECT_TRUE(Sent(ActionType::CreateRole).empty());
    server.FailNextRequest(ActionType::CreateRole, 1, "昵称重复！");
    Enter("角色名（定下不可改）", name31);
    ASSERT_TRUE(Press("进入乱世"));
    ASSERT_TRUE(WaitForToast("昵称重复！"));
    Seconds(35);  // long enough for a heartbeat, which must not show a toast
    EXPECT_EQ(toasts.back(), "昵称重复！");
    // The same name works at the second try, and the lord chosen at the beginning is still
    // selected.
    CreateRole(name31);
    EXPECT_EQ(UserInfo::lordInfo->TypeId, 2);
}
