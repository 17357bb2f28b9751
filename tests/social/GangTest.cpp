/*
 * Plays the gang features through the user interface: the tests tap buttons by name or text, wait
 * for a text, model state or scene, and then compare toasts, dialogs and the client's models with
 * what they expect. The fixture logs in a prepared player and opens the gang list; from there he
 * joins a gang or founds one and lands in its garden. Other players and passing time are simulated
 * by editing the server's world behind the client's back, so an edit shows up once a later request
 * brings it over. Toasts collect in order, and several tests compare the whole history.
 */
#include <gmock/gmock.h>

#include "ReplaceReply.h"
#include "app/texts/TextManger.h"
#include "city/City.h"
#include "city/shops/ShopViewModel.h"
#include "game/GameManager.h"
#include "net/Net.h"
#include "platform/services/Clock.h"
#include "platform/services/Device.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "replies/Chapters.h"
#include "replies/Gangs.h"
#include "replies/Mails.h"
#include "social/gang/ApplyListView.h"
#include "social/gang/DiceWindow.h"
#include "social/gang/GangListWindow.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangPartyWindow.h"
#include "social/gang/GangSceneManager.h"
#include "social/gang/GangTexts.h"
#include "social/gang/MemberListView.h"

using testing::Contains;
using testing::Each;
using testing::ElementsAre;

namespace {

// The helpers use fatal assertions, which return from the helper itself and not from the test that
// called it. After a failed EnterCity, for example, the test body still runs on and may report
// follow-up failures; the first one is the one to read.
class GangTest : public City {
protected:
    // Level 40 doubles as the mark of a prepared role: SwitchPlayer skips roles that have reached
    // it, so a returning player isn't given the items again.
    static void PrepareRole(local_server::Role& role) {
        role.level = 40;
        role.GainItem(local_server::Diamond, 5000);
        role.GainItem(local_server::Gold, 500000);
        // A role without this preparation is refused at the gang list with a toast about the
        // second chapter, as GangBuildingLeadsMembersDirectlyToTheirGang shows.
        role.Of<local_server::Chapters>().common = {3, 0};
    }
    void EnterCity() {
        Begin(PrepareRole);
        MainCityManager::Open(UIType::GangListWindow);
        // This is a gang in the list, so seeing its name means that the list has arrived and its
        // buttons can be tapped.
        ASSERT_TRUE(WaitFor("桃园结义"));
    }
    void EnterGarden(const char* buttonName) {  // taps the button, confirms if asked, and waits for the gang's garden
        ASSERT_TRUE(Tap(buttonName));
        // Some ways in have no confirmation, so running into this short timeout isn't a failure.
        if (WaitFor("确定", 3)) Tap("确定");
        ASSERT_TRUE(WaitForScene(GangSceneManager::SceneName));
        // The scene can be there before the gang's data. The name is empty for a player without a
        // gang, so a name that isn't empty shows that the model is filled.
        ASSERT_TRUE(WaitFor([] { return !Gang().gangMemberListModel.gangName.empty(); }));
    }
    // Needs the gang list window open and a player who can pay the price. He ends up in the garden
    // as the leader of the new gang.
    void Found(const std::string& name) {
        ASSERT_TRUE(Tap("createGangBtn"));
        ASSERT_TRUE(Type("帮派名", name));
        SavePicture("gang create");
        EnterGarden("创建");
    }
    // Logs out, and logs in as this player, who may have played before in the test.
    void SwitchPlayer(const std::string& nickname) {
        GameManager::m_instance->ClearInfoLeave();
        // The login has to wait until the logout has led back to the screen with this text.
        ASSERT_TRUE(WaitFor("加入群聊"));
        LogIn(nickname, [](local_server::Role& role) {
            // A player who comes back, such as 云长 in the leadership test, keeps the level, items
            // and gang he had.
            if (role.level < 40) PrepareRole(role);
        });
        Enter();
        // A gang member is led straight to his garden while others get the list, so the caller has
        // to wait for whichever fits the player.
        MainCityManager::Open(UIType::GangListWindow);
    }
    // The client keeps showing its old dice until it asks again, so close and reopen the dice
    // window after this call.
    void Throw(std::vector<int> numbers) {  // sets the player's dice on the server
        server.EditWorld(UserInfo::nickname, [&](local_server::Role& role) {
            role.Of<local_server::GangDice>().numbers = std::move(numbers);
        });
    }
    static GangManager& Gang() { return *UserInfo::gangManger; }
};

}  // namespace

TEST_F(GangTest, CancelingAnAcceptedGangApplicationReportsTheMembership) {
    constexpr int Noon = 12 * 3600, Hour = 3600;
    EnterCity();
    SetClocks(Noon);
    EXPECT_TRUE(Tap("join 桃园结义"));
    ASSERT_TRUE(WaitFor("cancel 桃园结义"));
    SetClocks(Noon + Hour);  // the leader decides in the meantime
    bool hasList = false;
    // The list is requested again between the decision and the tap, and the cancel button must
    // still lead to the membership afterwards. The handler writes to a local variable, so the test
    // waits for the reply before going on.
    Gang().SendGangListReq({&Gang(), [&] { hasList = true; }});
    ASSERT_TRUE(WaitFor([&] { return hasList; }));
    EXPECT_TRUE(Tap("cancel 桃园结义"));
    EXPECT_TRUE(WaitFor("帮主已同意主公的入帮申请，进入帮派"));
    // An acceptance is told in a dialog and not in a toast.
    EXPECT_THAT(toasts, ElementsAre());
    // The button tapped here is the dialog's own confirmation, so the optional second one in
    // EnterGarden may not appear.
    EnterGarden("确定");
    EXPECT_EQ(Gang().gangMemberListModel.gangName, "桃园结义");
}

TEST_F(GangTest, CancelingADeclinedGangApplicationNamesTheDecision) {
    constexpr int Noon = 12 * 3600, Hour = 3600;
    EnterCity();
    SetClocks(Noon);
    EXPECT_TRUE(Tap("join 桃园结义"));
    ASSERT_TRUE(WaitFor("cancel 桃园结义"));
    // Lowered after the application was sent, so that applying itself still succeeds; at level 1
    // the leader then turns the player down.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.level = 1; });
    SetClocks(Noon + Hour);
    // Cancelling is the first request after the decision, so its reply has to carry the refusal
    // and turn the button back into one for joining.
    EXPECT_TRUE(Tap("cancel 桃园结义"));
    EXPECT_TRUE(WaitFor("join 桃园结义"));
    EXPECT_THAT(toasts, ElementsAre("帮主已婉拒主公的入帮申请"));
}

TEST_F(GangTest, GangApplicationCanBeWithdrawnBeforeAQuickJoin) {
    EnterCity();
    SavePicture("gang list");
    EXPECT_TRUE(Tap("join 桃园结义"));
    EXPECT_TRUE(WaitFor("cancel 桃园结义"));
    EXPECT_TRUE(Tap("cancel 桃园结义"));
    // The model is checked rather than the button; the first entry of the list is the gang he
    // applied to.
    EXPECT_TRUE(WaitFor([] { return Gang().gangListModel.GangList[0].applyState == ApplyState::UnApply; }));
    EXPECT_THAT(toasts, ElementsAre());
    EnterGarden("快速加入");
    EXPECT_EQ(Gang().gangMemberListModel.gangName, "大汉天下");
    SavePicture("garden");

    // The next donation raises the gang's level.
    EXPECT_EQ(Gang().gangMemberListModel.gangLv, 3);
    EXPECT_TRUE(Tap("gangMgrArea"));
    EXPECT_TRUE(WaitFor("今天"));
    Seconds(1);
    SavePicture("members");
    EXPECT_TRUE(Tap("申请"));
    Seconds(1);
    SavePicture("applications of others");
    EXPECT_TRUE(Sees("还没有人申请入帮"));
    // The same table is counted before and after the resize, so it has to adapt its rows while it
    // is shown.
    const auto* gates = GameObject::Find("ApplyListView")->Get<ApplyListView>()->table;
    EXPECT_EQ(gates->Count(), 5);
    Device::SetScreenSize(1680, 720);
    Seconds(0.1f);
    EXPECT_EQ(gates->Count(), 6);  // a longer screen shows more of the wall
    // The remaining taps and pictures need the normal screen size again.
    Device::Reset();
    EXPECT_TRUE(Tap("捐献"));
    EXPECT_TRUE(WaitFor("每天可捐献一次"));
    EXPECT_TRUE(Tap("donateBtn1"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("捐献成功"));
    // The level rises from 3 to 4 without reopening the window, so the donation must also update
    // the member list's model.
    EXPECT_EQ(Gang().gangMemberListModel.gangLv, 4);
    ExpectTheServersBag();
    Seconds(1);
    SavePicture("donated");
    EXPECT_FALSE(GameObject::Find("donateBtn2")->Get<Button>()->IsActionAvailable());
    // An unavailable button still reacts to a tap and explains itself. The toast is checked
    // without waiting, so the client must know the reason without asking the server.
    EXPECT_TRUE(Tap("donateBtn2"));
    EXPECT_EQ(toasts.back(), "每天可捐献一次，明天再来吧");

    // Leaving the gang leads back to the city and clears the gang's state.
    EXPECT_TRUE(Tap("申请"));
    EXPECT_TRUE(Tap("退出帮派"));
    // Other members remain in this gang, so the dialog must not warn about disbanding;
    // LastMemberIsWarnedBeforeDisbandingTheGang covers the opposite case.
    EXPECT_FALSE(Sees("解散"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor("退出帮派成功"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitForScene(GameManager::MainSceneName));
    // Data left over from the old gang would make EnterGarden believe that the next gang had
    // already been loaded.
    EXPECT_EQ(Gang().gangMemberListModel.gangName, "");
    EXPECT_EQ(UserInfo::shops[ShopType::GangShop], nullptr);

    // He joins again on the same day, when he can't donate.
    MainCityManager::Open(UIType::GangListWindow);
    EnterGarden("快速加入");
    EXPECT_TRUE(Tap("donateArea"));
    EXPECT_TRUE(WaitFor("今天退出过帮派，明天再来捐献吧"));
    Seconds(1);
    SavePicture("no donation after leaving");
    EXPECT_TRUE(Tap("donateBtn3"));
    EXPECT_EQ(toasts.back(), TextManger::NotAllowedJoinGangActivity);
}

TEST_F(GangTest, AcceptedApplicantEntersHisGangWhenApplyingElsewhere) {
    EnterCity();
    EXPECT_TRUE(Tap("join 桃园结义"));
    ASSERT_TRUE(WaitFor("cancel 桃园结义"));
    // The server's clock alone moves on, which is enough for the application to be accepted. The
    // client still takes the player for an applicant and offers him the other gangs.
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 60; });
    EXPECT_TRUE(Tap("join 铁马冰河"));
    EXPECT_TRUE(WaitForScene(GangSceneManager::SceneName));
    EXPECT_THAT(toasts, ElementsAre("玩家已加入某帮派"));
}

TEST_F(GangTest, DisbandedGangDisappearsFromTheGangList) {
    EnterCity();
    auto& gangs = Gang().gangListModel.GangList;
    // The entry is added to the client's list and not to the server's world, so the server finds
    // no such gang when asked to join it.
    gangs.insert(gangs.begin(), {.gangId = 1, .gangName = "瓦岗寨", .level = 1});
    // The window doesn't watch the list, so it has to be told to show the added row before that
    // can be tapped.
    FindComponent<GangListWindow>()->UpdateDisplay();
    Frames();
    EXPECT_TRUE(Tap("join 瓦岗寨"));
    EXPECT_TRUE(WaitFor([] { return !Sees("瓦岗寨"); }));
    EXPECT_THAT(toasts, ElementsAre("这个帮派已经解散了"));
}

TEST_F(GangTest, LastMemberIsWarnedBeforeDisbandingTheGang) {
    EnterCity();
    Found("常山义从");
    EXPECT_TRUE(Tap("gangMgrArea"));
    ASSERT_TRUE(WaitFor("公告"));
    EXPECT_TRUE(Tap("公告"));
    EXPECT_THAT(toasts, ElementsAre("暂未开放"));
    EXPECT_TRUE(Tap("申请"));
    EXPECT_TRUE(Tap("同意"));
    // A reference to the live model, so the waits below see later changes to its size.
    const auto& members = Gang().gangMemberListModel.MemberList;
    ASSERT_TRUE(WaitFor([&] { return members.size() == 2; }));
    // The client's list was loaded before this edit and still has two entries. The warning for a
    // last member therefore depends on newer data than that list.
    server.EditWorld([&](local_server::World& world) { LeaveGang(world, members[1].memberId); });
    EXPECT_TRUE(Tap("退出帮派"));
    EXPECT_TRUE(WaitFor("退出后帮派就会解散"));
    EXPECT_TRUE(Sees("今天不能再掷骰子、赴宴和捐献"));
    Seconds(0.5f);
    SavePicture("gang exit alone");
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor("帮派解散"));
}

TEST_F(GangTest, BlankAndOfficialGangNamesAreRefusedBeforeThePrice) {
    EnterCity();
    // Without diamonds the price can't be paid, so the order of the checks becomes visible: the
    // toasts must name the bad name and not the missing diamonds.
    UserInfo::SetDiamondNum(0);
    ASSERT_TRUE(Tap("createGangBtn"));
    // An ordinary space followed by a full-width one: both must count as blank.
    ASSERT_TRUE(Type("帮派名", " 　"));
    EXPECT_TRUE(Tap("创建"));
    ASSERT_TRUE(Type("帮派名", "系统提示"));
    EXPECT_TRUE(Tap("创建"));
    EXPECT_THAT(toasts, ElementsAre(TextManger::EmptyGangName, TextManger::ContainsDiableWord));
    // A refused name must not get as far as the confirmation of the purchase.
    EXPECT_FALSE(Sees("确定"));
}

TEST_F(GangTest, FormerGangMemberIsRemovedFromTheListAfterAnAction) {
    EnterCity();
    Found("常山义从");
    EXPECT_TRUE(Tap("gangMgrArea"));
    EXPECT_TRUE(Tap("申请"));
    EXPECT_TRUE(Tap("同意"));
    const auto& members = Gang().gangMemberListModel.MemberList;
    ASSERT_TRUE(WaitFor([&] { return members.size() == 2; }));
    EXPECT_TRUE(Tap("成员"));
    Seconds(0.5f);
    // Each height gets two taps, the first showing the back with its buttons and the second the
    // front again, so the card ends up as it began.
    for (const float height : {200.0f, 60.0f, -40.0f, -180.0f}) {  // a tap anywhere on a member's card turns it over
        const glm::vec2 position(Ui::PositionOf(UiDriver::Find(members[1].nickName)).x, height);
        for (const bool isTurned : {true, false}) {
            Input::Tap(position);
            Frames();
            EXPECT_EQ(Sees("任命"), isTurned) << height;
        }
    }
    // The eight taps on the card, four of them on its back, must not have triggered the
    // appointment.
    EXPECT_EQ(CountRequests(ActionType::AppointGangDeputyMgr), 0);
    EXPECT_TRUE(Tap(members[1].nickName));
    Label& name = *FindComponent<MemberListView>()->grid->Row(1)->nameOnBackLb;
    // Twelve characters are written straight into the label to test its width; the member's name
    // in the model stays as it was.
    name.text = "诸葛南宫慕容司马欧阳上官";
    EXPECT_TRUE(name.TextFits());
    SavePicture("gang member turned");
    // The member leaves while his card is still shown, so the removal is asked for someone who is
    // already gone. The client must then drop him from its list.
    server.EditWorld([&](local_server::World& world) { LeaveGang(world, members[1].memberId); });
    EXPECT_TRUE(Tap("delBtn"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return members.size() == 1; }));
    // The first toast comes from accepting the applicant, the second from the attempt to remove
    // him.
    EXPECT_THAT(toasts, ElementsAre("操作成功", "这位成员已离开帮派"));
}

// The player is a deputy in another lord's gang, and is dismissed while he looks at the applications.
TEST_F(GangTest, DismissedDeputyLosesTheButtonsForApplications) {
    EnterCity();
    // Changes the player's rank on the server, and makes sure that there is an application, as
    // without one no button for accepting would appear. The membership must exist, so call this
    // after joining a gang.
    const auto setPosition = [this](local_server::Member::Position position) {
        server.EditWorld([&](local_server::World& world) {
            const auto [gang, member] = local_server::FindMembership(
                {.world = world, .parameters = {}, .address = {}, .role = world.FindRole("云长")});
            member->position = position;
            // The second call finds the application of the first and adds no other.
            if (gang->applications.empty())
                gang->applications.push_back({world.NewId(), 4001, world.Now() + 86400});  // an NPC lord
        });
    };
    EnterGarden("快速加入");
    setPosition(local_server::Member::Deputy);
    EXPECT_TRUE(Tap("gangMgrArea"));
    EXPECT_TRUE(WaitFor("今天"));
    EXPECT_TRUE(Tap("申请"));
    EXPECT_TRUE(WaitFor("同意"));
    // The buttons on the screen are now out of date; the reply to the next tap has to reveal the
    // new rank and remove them.
    setPosition(local_server::Member::Common);
    EXPECT_TRUE(Tap("同意"));
    EXPECT_TRUE(WaitFor([] { return !Sees("同意"); }));
    EXPECT_THAT(toasts, ElementsAre("主公的职位已变为帮众"));
    EXPECT_TRUE(ShowRefusal(static_cast<GangAgreeApplyState>(99)));  // a refusal of a newer server
    // A value outside the known ones must end in the general error message instead of being
    // ignored.
    EXPECT_TRUE(WaitFor([&] { return toasts.back() == TextManger::DataError; }));
}

TEST_F(GangTest, ExpelledMemberLeavesTheGardenWhenHeLooksAtTheApplications) {
    EnterCity();
    EnterGarden("快速加入");
    EXPECT_TRUE(Tap("gangMgrArea"));
    EXPECT_TRUE(WaitFor("今天"));
    // The garden stays open after this edit; asking for the applications is what reveals that he
    // is no longer a member.
    server.EditWorld([](local_server::World& world) { LeaveGang(world, UserInfo::RoleId); });
    EXPECT_TRUE(Tap("申请"));
    EXPECT_TRUE(WaitFor("主公已不在这个帮派中"));
}

TEST_F(GangTest, GangBuildingLeadsMembersDirectlyToTheirGang) {
    // Starts without PrepareRole, so this player hasn't reached the chapter that opens gangs.
    Begin();
    MainCityManager::Open(UIType::GangListWindow);
    Frames(2);
    EXPECT_THAT(toasts, ElementsAre("通关第二章第2关后开启帮派"));
    // The client refuses by itself, without asking the server about a membership.
    EXPECT_EQ(CountRequests(ActionType::IsJoinedGang), 0);
    SwitchPlayer("翼德");
    ASSERT_TRUE(WaitFor("桃园结义"));
    EnterGarden("快速加入");
    EXPECT_TRUE(Tap("toMainCityBtn"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    // The same call that showed the list before must now change the scene without a tap.
    MainCityManager::Open(UIType::GangListWindow);
    EXPECT_TRUE(WaitForScene(GangSceneManager::SceneName));
}

TEST_F(GangTest, GangDonationIsPossibleOnceADay) {
    EnterCity();
    Found("常山义从");
    ExpectTheServersBag();
    for (const int level : {1, 2, 3}) {
        // A new day on the server lifts the limit left by the previous round.
        server.EditWorld([&](local_server::World& world) { world.clockOffsetSeconds += 86400; });
        // Starts with a value that neither wait looks for, so the first wait can't pass before its
        // reply. The second can't either, as the result is still Success by then.
        GangDonateState result{GangDonateState::DataError};
        const auto onDone = [&](GangDonateState state) { result = state; };
        Gang().SendGangDonateReq(level, {&Gang(), onDone});
        EXPECT_TRUE(WaitFor([&] { return result == GangDonateState::Success; }));
        ExpectTheServersBag();
        Gang().SendGangDonateReq(level, {&Gang(), onDone});
        EXPECT_TRUE(WaitFor([&] { return result == GangDonateState::DonatedToday; }));
        ExpectTheServersBag();
    }
    // The sum of the three successful donations; the three refused ones must not count.
    EXPECT_EQ(Gang().gangMemberListModel.MemberList[0].donate, 330);
}

TEST_F(GangTest, DiceShowingSixAreKeptWhenThrowingAgain) {
    EnterCity();
    EnterGarden("快速加入");
    EXPECT_TRUE(Tap("diceArea"));
    EXPECT_TRUE(Tap("throwDiceBtn"));
    DiceWindow& window = *GangSceneManager::Instance()->diceWindow;
    // Reads the numbers from the dice on the screen, so they can be compared with the model and
    // with the numbers set on the server.
    const auto shown = [&] {
        std::vector<int> numbers;
        for (const Dice* dice : window.dices) numbers.push_back(dice->num());
        return numbers;
    };
    EXPECT_TRUE(WaitFor([&] { return window.keeper->IsCupShaking(); }));
    Seconds(2.8f);
    SavePicture("dice fall");
    EXPECT_TRUE(WaitFor("okBtn"));
    EXPECT_EQ(shown(), Gang().gangDiceInfoModel.nums);

    Throw({2, 6, 1, 6, 5, 3});
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(Tap("diceArea"));
    EXPECT_TRUE(WaitFor([&] { return shown() == std::vector{2, 6, 1, 6, 5, 3}; }));
    SavePicture("dice");
    const int diamonds = UserInfo::diamondNum();
    EXPECT_TRUE(Tap("freeChangeBtn"));
    EXPECT_TRUE(WaitFor([&] { return window.keeper->IsCupShaking(); }));
    Seconds(1.2f);
    // Of 2, 6, 1, 6, 5, 3 the two sixes are kept and move to the first two places. This is checked
    // before the button for the result appears, so they must already lie there during the throw.
    EXPECT_EQ(shown()[0], 6);
    EXPECT_EQ(shown()[1], 6);
    EXPECT_TRUE(WaitFor("okBtn"));
    EXPECT_EQ(shown(), Gang().gangDiceInfoModel.nums);
    // This change is a free one, so the diamonds must be the same as before it.
    EXPECT_EQ(UserInfo::diamondNum(), diamonds);
    EXPECT_TRUE(Tap("okBtn"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("见好就收成功"));
    ExpectTheServersBag();
    // Once the reward is taken, the dice go back to zero, ready for a new game.
    EXPECT_THAT(shown(), Each(0));
}

TEST_F(GangTest, LongestNameFitsOnTheBoardOfTheBestThrow) {
    EnterCity();
    EnterGarden("快速加入");
    std::string name;
    // 31 characters of three bytes each in UTF-8, which makes 93 bytes.
    for (int i = 0; i < 31; ++i) name += "武";
    constexpr int BestCount = 2, GangLevel = 1;
    // Must be set before the window asks for its data. The reply has no field names, so values and
    // types have to follow the order in which the client reads them; BestCount arrives on the
    // board as "2次".
    ReplaceNextReply(ActionType::GangDiceInfo, local_server::Body()
                                                   .Int(static_cast<int>(GangDiceInfoState::NotThrow))
                                                   .Byte(1)
                                                   .Text(name)
                                                   .Int(BestCount)
                                                   .Int(0)
                                                   .Int(0)
                                                   .Int(GangLevel));
    EXPECT_TRUE(Tap("diceArea"));
    ASSERT_TRUE(WaitFor("六个张飞 2次"));
    Seconds(0.5f);
    SavePicture("best throw");
    EXPECT_EQ(GangSceneManager::Instance()->diceWindow->todayBestLb->text, name);
    EXPECT_TRUE(GangSceneManager::Instance()->diceWindow->todayBestLb->TextFits());
}

TEST_F(GangTest, DiceGameStaysPlayableAfterLostReplies) {
    EnterCity();
    EnterGarden("快速加入");
    EXPECT_TRUE(Tap("diceArea"));
    EXPECT_TRUE(WaitFor("throwDiceBtn"));
    server.BreakNextReply(ActionType::GangStartDice);  // the dice are thrown, but the reply is lost
    EXPECT_TRUE(Tap("throwDiceBtn"));
    EXPECT_TRUE(WaitFor("okBtn"));
    Seconds(1);  // after a lost reply, the client reloads the player's state
    // Both conditions are needed: the reload must be over and no request may be pending. The
    // thrown dice must have survived it, so the button for taking the reward is expected again.
    EXPECT_TRUE(
        WaitFor([] { return !GameManager::m_instance->IsEnteringGame() && !Net::Instance()->IsWaitingForReply(); }));
    EXPECT_TRUE(WaitFor("okBtn"));
    // Two replies in a row are lost, so repeating the request once wouldn't be enough; the window
    // must close and the reward must arrive all the same.
    for (int i = 0; i < 2; ++i) server.BreakNextReply(ActionType::GangDiceInfo);
    EXPECT_TRUE(Tap("okBtn"));
    EXPECT_TRUE(WaitFor([] { return !GangSceneManager::Instance()->diceWindow->IsShown(); }));
    ExpectTheServersBag();
    EXPECT_TRUE(Tap("diceArea"));
    EXPECT_TRUE(WaitFor("throwDiceBtn"));
}

TEST_F(GangTest, GangActionIsConfirmedEvenIfTheUpdatedListIsLost) {
    EnterCity();
    Found("常山义从");
    EXPECT_TRUE(Tap("gangMgrArea"));
    EXPECT_TRUE(Tap("申请"));
    ASSERT_TRUE(WaitFor("同意"));
    // The acceptance itself succeeds and just the list that follows it is lost, so the player must
    // still be told of the success.
    server.BreakNextReply(ActionType::GangMemberList);
    EXPECT_TRUE(Tap("同意"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty() && toasts.back() == "操作成功"; }));
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(Tap("partyArea"));
    ASSERT_TRUE(WaitFor("openBtn1"));
    server.BreakNextReply(ActionType::GangPartyInfo);
    EXPECT_TRUE(Tap("openBtn1"));
    EXPECT_TRUE(WaitFor([&] { return toasts.size() == 4; }));
    // The other toasts don't matter here, so neither their texts nor their order is fixed.
    EXPECT_THAT(toasts, Contains("开启成功,奖励60体力"));
}

TEST_F(GangTest, LateGangRepliesDoNotReopenClosedWindows) {
    EnterCity();
    EnterGarden("快速加入");
    server.DelayNextReply(ActionType::GangDonateInfo, 0.3);
    EXPECT_TRUE(Tap("gangMgrArea"));
    EXPECT_TRUE(Tap("捐献"));
    GangSceneManager::Instance()->gangMgrWindow->Hide();
    server.DelayNextReply(ActionType::GangPartyInfo, 0.3);
    // Shown and hidden without a frame in between, so the delayed reply meets a window that is
    // already closed.
    GangSceneManager::Instance()->gangPartyWindow->PreShow();
    GangSceneManager::Instance()->gangPartyWindow->Hide();
    Seconds(1);
    // The result isn't checked, as this just gives the reply time to arrive; the expectations
    // follow below.
    WaitFor([] { return !Gang().gangPartyInfoModel.gangPartyList.empty(); });
    EXPECT_FALSE(GangSceneManager::Instance()->gangPartyWindow->IsShown());
    EXPECT_FALSE(Sees("donateBtn1"));
}

TEST_F(GangTest, GangFeastRewardsEachPlayerOnceADay) {
    EnterCity();
    EnterGarden("快速加入");
    EXPECT_TRUE(Tap("partyArea"));
    EXPECT_TRUE(WaitFor("金币盛宴"));
    SavePicture("feasts");
    const auto& parties = Gang().gangPartyInfoModel.gangPartyList;
    // Either of the two feasts may be the open one, so the rest of the test uses open for it and 1
    // - open for the other.
    const size_t open = parties[0].state == GangPartyState::Opened ? 0 : 1;
    // The buttons count from one and the list from zero: if open is 0, the player joins with
    // joinBtn1 and opens the other feast with openBtn2.
    const auto button = [&](const char* name, size_t kind) { return name + std::to_string(kind + 1); };
    const int stamina = UserInfo::strength->curStrength(), gold = UserInfo::goldNum();
    const auto* join = GameObject::Find(button("joinBtn", open))->Get<Button>();
    EXPECT_TRUE(join->IsActionAvailable());
    EXPECT_TRUE(Tap(button("joinBtn", open)));
    EXPECT_TRUE(WaitFor([&] { return toasts.size() == 1; }));
    EXPECT_FALSE(join->IsActionAvailable());
    EXPECT_TRUE(Sees("今日已赴宴"));
    EXPECT_TRUE(Tap(button("joinBtn", open)));
    EXPECT_TRUE(WaitFor([&] { return toasts.size() == 2; }));
    EXPECT_EQ(toasts[1], "今日参与次数已满");
    EXPECT_TRUE(Tap(button("openBtn", 1 - open)));
    EXPECT_TRUE(WaitFor([&] { return toasts.size() == 3; }));
    // Lower bounds suffice, as the gains of both feasts have been added by now and the order in
    // which they were held varies.
    EXPECT_GE(UserInfo::strength->curStrength(), stamina + 20);
    EXPECT_GE(UserInfo::goldNum(), gold + 40000);
    ExpectTheServersBag();
    EXPECT_FALSE(Sees(button("joinBtn", 1 - open)));  // opening a feast includes joining it
    Seconds(3);
    SavePicture("both feasts");

    // The countdown continues when the feasts are shown again. At its end, the feast closes by itself, and the client
    // requests the list once.
    const int asked = CountRequests(ActionType::GangPartyInfo);
    int maskCount = 0;
    // Counts the requests that announce themselves to the interface; the automatic reload must not
    // be among them.
    const auto countMasks = [&](Net::Status status) { maskCount += status == Net::Status::eStartRequest; };
    Net::Instance()->RequestNotify.Add({&Gang(), countMasks});
    // Three hours are more than the 7200 seconds of a feast, so it is over for the server and the
    // reloaded list offers to open it again.
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 3 * 3600; });
    GangPartyWindow& window = *GangSceneManager::Instance()->gangPartyWindow;
    // A reference to the feast the window itself shows, so that changing its time below affects
    // the running countdown.
    GangParty& feast = window.partyItemList[1 - open]->party;
    Clock::Advance(60);
    window.UpdateDisplay();
    // After 60 seconds at most 7140 should remain; the limit of 7141 leaves one second for
    // rounding.
    EXPECT_LE(feast.RemainingSeconds(), 7200 - 59);
    // Shifts the feast by its whole length, so the countdown ends now and the test needn't wait
    // two hours.
    feast.time += 7200;
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::GangPartyInfo) == asked + 1; }));
    EXPECT_TRUE(WaitFor(button("openBtn", 1 - open)));
    EXPECT_EQ(maskCount, 0);  // the window stays usable

    // A second feast on the same day isn't possible, even with enough diamonds.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.bag[local_server::Diamond] = 0; });
    UserInfo::SetDiamondNum(0);
    EXPECT_TRUE(Tap(button("openBtn", 1 - open)));
    EXPECT_TRUE(WaitFor([&] { return toasts.back() == TextManger::PlayerOpenedGangPartyToday; }));
}

// The host looks at the feasts only a day later: the mail must still count all guests.
TEST_F(GangTest, FeastHostReceivesAMailWithTheNumberOfGuests) {
    EnterCity();
    Found("常山义从");
    // Runs a request and returns when its handler has been called. The handler refers to a local
    // variable, so it must not be called after this function has returned.
    const auto wait = [this](const std::function<void(const Handler<>&)>& ask) {
        bool isDone = false;
        ask({&Gang(), [&] { isDone = true; }});
        EXPECT_TRUE(WaitFor([&] { return isDone; }));
    };
    wait([](const Handler<>& end) { Gang().SendApplyListRequest(end); });
    // A copy, because accepting applicants changes the list in the model while the loop runs over
    // it.
    const auto applicants = Gang().gangApplyListModel.ApplyerList;
    ASSERT_EQ(applicants.size(), 3u);
    for (const GangApplyer& one : applicants) Gang().SendAgreeJoinAndMemberListReq(one.id, nullptr);
    // The founder and his three applicants. They must be members before the feast opens to be
    // counted as guests.
    ASSERT_TRUE(WaitFor([] { return Gang().gangMemberListModel.MemberList.size() == 4; }));
    OpenGangPartyState opened{OpenGangPartyState::DataError};
    Gang().SendOpenGangPartyReq(GangPartyType::Gold,
                                {&Gang(), [&](const OpenGangPartyModel& feast) { opened = feast.result; }});
    ASSERT_TRUE(WaitFor([&] { return opened == OpenGangPartyState::Success; }));
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 86400; });
    wait([](const Handler<>& end) { Gang().SendGangPartyInfoReq(end); });
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) {
        std::vector<std::string> words;
        for (const local_server::Mail& mail : role.Of<local_server::Mails>().mails) {
            // Mails without words are left out, as front() needs a vector that isn't empty.
            if (!mail.words.empty()) words.push_back(mail.words.front());
        }
        EXPECT_THAT(words, Contains("3位兄弟赴了主公的金币盛宴，谢礼随信附上。"));
    });
}

TEST_F(GangTest, GangWithoutApprovalGainsMembersAutomatically) {
    EnterCity();
    Found("常山义从");
    bool isSet = false;
    Gang().SendSettingGangJoinLimitReq(JoinLimitType::UnNeedValidate, 0,
                                       {&Gang(), [&](SettingGangJoinLimitState) { isSet = true; }});
    ASSERT_TRUE(WaitFor([&] { return isSet; }));
    // Lets a day pass and asks for the members again. The old size is read before the request, and
    // as the request has no handler, the wait watches the model.
    const auto members = [this] {
        server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 86400; });
        const size_t before = Gang().gangMemberListModel.MemberList.size();
        Gang().SendGangMemberListReq(nullptr);
        EXPECT_TRUE(WaitFor([&] { return Gang().gangMemberListModel.MemberList.size() > before; }));
    };
    members();
    members();
    EXPECT_GT(Gang().gangMemberListModel.exp, 0);  // new members donate, so the gang gains experience
}

TEST_F(GangTest, DonationChestOpensTheGangDonationPage) {
    EnterCity();
    EnterGarden("快速加入");
    EXPECT_TRUE(Tap("donateArea"));
    EXPECT_TRUE(WaitFor("donateBtn1"));
}

TEST_F(GangTest, GangLeadershipCanBeTransferredToAnotherPlayer) {
    EnterCity();
    Found("常山义从");
    // Kept now, as the login of the other player replaces the data of this one.
    const int gangId = Gang().isJoinedGangModel.gangId;
    EXPECT_TRUE(Tap("gangMgrArea"));
    EXPECT_TRUE(WaitFor("1/20"));   // one member; the limit for the gang's level is 20
    EXPECT_TRUE(WaitFor("0/600"));  // the gang's experience
    EXPECT_TRUE(Tap("申请"));
    EXPECT_TRUE(WaitFor("同意"));
    Seconds(1);
    SavePicture("applications");
    const int first = UserInfo::RoleId;

    // The gang requires approval, so another player has to apply.
    SwitchPlayer("翼德");
    ASSERT_TRUE(WaitFor("桃园结义"));
    Gang().SendJoinGangRequest(gangId, nullptr);
    ASSERT_TRUE(WaitFor([] { return Gang().gangListModel.GangList.back().applyState == ApplyState::Applyed; }));
    const int second = UserInfo::RoleId;

    SwitchPlayer("云长");
    ASSERT_TRUE(WaitForScene(GangSceneManager::SceneName));
    EXPECT_TRUE(Tap("gangMgrArea"));
    EXPECT_TRUE(Tap("申请"));
    // The gang's three first applicants and the new one, who comes last.
    EXPECT_TRUE(WaitFor([] { return Gang().gangApplyListModel.ApplyerList.size() == 4; }));
    const int application = Gang().gangApplyListModel.ApplyerList.back().id;
    GangAgreeApplyState agreed{GangAgreeApplyState::DataError};
    Gang().SendAgreeJoinAndMemberListReq(application, {&Gang(), [&](GangAgreeApplyState result) { agreed = result; }});
    EXPECT_TRUE(WaitFor([&] { return agreed == GangAgreeApplyState::Success; }));
    // Checked without a wait, so the new list must be loaded by the time the handler reports
    // success.
    EXPECT_EQ(Gang().gangMemberListModel.MemberList.size(), 2u);

    // After the leadership was transferred, the member list shows the new leader's name.
    EXPECT_TRUE(Tap("成员"));
    EXPECT_TRUE(Tap("翼德"));
    SavePicture("turned slip");
    EXPECT_TRUE(Tap("transferBtn"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty() && toasts.back() == "移交成功"; }));
    EXPECT_TRUE(Gang().IsOrdinaryMember());
    // The leader stands first in the list, so the two members have changed places.
    EXPECT_EQ(Gang().gangMemberListModel.MemberList[0].memberId, second);
    EXPECT_EQ(Gang().gangMemberListModel.mgrName, "翼德");
    server.EditWorld("翼德", [](local_server::Role& role) {
        EXPECT_THAT(role.Of<local_server::Mails>().mails.back().words,
                    ElementsAre("云长已将常山义从的帮主之位移交给主公。"));
    });

    // The former leader is expelled while the window is open: he is led back to the city.
    server.EditWorld([&](local_server::World& world) { LeaveGang(world, first); });
    // The reply for the donation page is what tells him of the expulsion.
    EXPECT_TRUE(Tap("捐献"));
    EXPECT_TRUE(WaitFor("主公已不在这个帮派中"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_FALSE(Gang().IsInGang());
}

TEST_F(GangTest, RepeatedTapsRejectOnlyOneGangApplication) {
    EnterCity();
    Found("常山义从");
    EXPECT_TRUE(Tap("gangMgrArea"));
    EXPECT_TRUE(Tap("申请"));
    EXPECT_TRUE(WaitFor("同意"));
    const auto& guests = Gang().gangApplyListModel.ApplyerList;
    const size_t before = guests.size();
    // The second tap comes before the list has settled; it must not reject the next applicant, who
    // moves up to the same place.
    TapRepeatedly("拒绝", 2);
    EXPECT_EQ(guests.size(), before - 1);
}

TEST_F(GangTest, GangEntryLevelMustBeAValidNumber) {
    EnterCity();
    Found("常山义从");
    EXPECT_TRUE(Tap("gangMgrArea"));
    EXPECT_TRUE(Tap("申请"));
    EXPECT_TRUE(WaitFor("同意"));
    EXPECT_TRUE(Tap("入帮条件"));
    auto* input = GameObject::Find("JoinLimitView")->FindInSubtree<TextInput>();
    // Nothing, a lone sign and a number in words: none can be read as an integer, so the view
    // stays open and no request is sent.
    for (const char* typed : {"", "-", "二十"}) {
        input->text = typed;
        EXPECT_TRUE(Tap("确定")) << typed;
        EXPECT_TRUE(Sees("入帮条件")) << typed;
    }
    EXPECT_THAT(toasts, Each("您输入的不是整数"));
    EXPECT_EQ(CountRequests(ActionType::SettingGangJoinLimit), 0);
    // The step up keeps the level between 1 and 99: -5 would become -4 and is raised to 1, 98
    // becomes 99, and 100 would become 101 and is lowered to 99.
    for (const auto& [typed, afterStepUp] : {std::pair{"-5", "1"}, {"98", "99"}, {"100", "99"}}) {
        input->text = typed;
        EXPECT_TRUE(Tap("lvLimitRightBtn"));
        EXPECT_EQ(input->text, afterStepUp) << typed;
    }
    input->text = "29";
    EXPECT_TRUE(Tap("lvLimitRightBtn"));
    SavePicture("limits");
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([] { return Gang().gangApplyListModel.limitLv == 30; }));
}
