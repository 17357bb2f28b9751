#include "city/MainCityManager.h"
#include "login/LoginFixture.h"
#include "platform/services/Clock.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "replies/Chapters.h"
#include "replies/Guides.h"
#include "social/chat/ChatLogic.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangSceneManager.h"

// A new player's first evening, from the login until after midnight.
class WholeDayTest : public LoginFixture {
protected:
    // Creates a role and raises its level while its state is loaded for the first time, so that all features are open
    // from the start.
    void CreateRoleWithAllFeatures(const std::string& nickname) {
        ASSERT_TRUE(WaitForScene("RoleChoose"));
        ASSERT_TRUE(Enter("角色名（定下不可改）", nickname));
        constexpr auto Heroes = ActionType::AllFighterInfo;
        server.DelayNextReply(Heroes, 0.5);
        ASSERT_TRUE(Press("进入乱世"));
        ASSERT_TRUE(WaitFor([&] { return Sent(Heroes).size() == 1; }));
        server.EditWorld(nickname, [](local_server::Role& role) {
            role.level = 40;
            role.GainItem(local_server::Diamond, 5000);
            role.GainItem(local_server::Gold, 500000);
            role.Of<local_server::Chapters>().common = {4, 0};
            role.Of<local_server::Guides>().startedGuides = local_server::AllGuides();
        });
        ASSERT_TRUE(WaitForScene("DemoBattle"));
        ASSERT_TRUE(Press("离开战场"));
        ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    }
};

TEST_F(WholeDayTest, DailyLimitsOfANewPlayerResetAtMidnight) {
    constexpr int64_t Midnight = 24 * 3600;
    SetClocks(Midnight - 3600);
    StartAtLogin();
    LogInAsGuest();
    CreateRoleWithAllFeatures("子敬");

    // The new player's chat message is shown as his own.
    Clock::Advance(100);  // longer than the minimum time between two messages
    ASSERT_TRUE(Press("chatBtn"));
    ASSERT_TRUE(Enter("请输入聊天内容...", "初来乍到"));
    ASSERT_TRUE(Press("keyBoardBtn"));
    const auto isSaid = [] {
        return std::ranges::any_of(ChatLogic::ChatQueue(), [](const ChatEntity& line) {
            return line.content == "初来乍到" && line.isSelfSend();
        });
    };
    EXPECT_TRUE(WaitFor(isSaid));
    ASSERT_TRUE(Press("close"));

    // The new player's gang donation is listed under his name, and he has already joined the feast that he opened.
    MainCityManager::Open(UIType::GangListWindow);
    ASSERT_TRUE(Press("快速加入"));
    if (WaitFor("确定", 3)) Tap("确定");
    ASSERT_TRUE(WaitForScene(GangSceneManager::SceneName));
    const GangManager& gang = *UserInfo::gangManger;
    ASSERT_TRUE(WaitFor([&] { return !gang.gangMemberListModel.MemberList.empty(); }));
    ASSERT_TRUE(Press("partyArea"));
    ASSERT_TRUE(WaitFor("金币盛宴"));
    const size_t kind = gang.gangPartyInfoModel.gangPartyList[0].state == GangPartyState::Opened ? 1 : 0;
    const std::string number = std::to_string(kind + 1);
    ASSERT_TRUE(Press("openBtn" + number));
    EXPECT_TRUE(WaitFor([&] { return gang.gangPartyInfoModel.gangPartyList[kind].state == GangPartyState::Opened; }));
    Seconds(1);
    EXPECT_FALSE(Sees("joinBtn" + number));
    ASSERT_TRUE(Press("close"));
    ASSERT_TRUE(Press("gangMgrArea"));
    ASSERT_TRUE(Press("捐献"));
    ASSERT_TRUE(Press("donateBtn1"));
    EXPECT_TRUE(WaitForToast("捐献成功"));
    const auto given = [&] {
        const auto& members = gang.gangMemberListModel.MemberList;
        return std::ranges::find(members, UserInfo::nickname, &GangMember::nickName)->donate;
    };
    EXPECT_GT(given(), 0);
    const auto canGive = [] { return GameObject::Find("donateBtn2")->Get<Button>()->IsActionAvailable(); };
    EXPECT_FALSE(canGive());
    UserInfo::strength->SendBuyReq();
    EXPECT_TRUE(WaitFor([] { return UserInfo::strength->leftBuyCnt == 1; }));

    // Midnight passes while the player is in the gang's scene.
    SetClocks(Midnight + 60);
    EXPECT_TRUE(WaitFor([] { return UserInfo::strength->leftBuyCnt == 2; }, 70));
    EXPECT_TRUE(WaitFor(canGive));
    ASSERT_TRUE(Press("donateBtn1"));
    EXPECT_TRUE(WaitFor([&] { return std::ranges::count(toasts, "捐献成功") == 2; }));
    EXPECT_FALSE(Sees("今天的购买次数已经用完了"));
}
