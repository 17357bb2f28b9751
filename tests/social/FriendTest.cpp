/*
 * Drives the friend window against a local server: stamina gifts, friend requests, searches, the
 * troops for friend battles, and the catching and freeing of slaves. BeginWithFriends and Open
 * lead to the window. The tests then change the server's world behind the client's back, or fail,
 * break, delay or replace its next reply, and check that the lists in FriendManager, the buttons
 * and the toasts follow. Such a change must come before the tap that sends the request. Ask and
 * AskFor call the manager without the window and wait for its handler.
 */
#include <gmock/gmock.h>

#include "Lords.h"
#include "ReplaceReply.h"
#include "city/City.h"
#include "game/GameManager.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "net/NetWriter.h"
#include "platform/ui/Input.h"
#include "platform/ui/ScrollView.h"
#include "player/FighterInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"
#include "replies/Chapters.h"
#include "replies/Friends.h"
#include "replies/Slaves.h"
#include "social/chat/ChatLogic.h"
#include "social/friends/FriendListView.h"
#include "social/friends/FriendManager.h"
#include "social/friends/FriendMgrWindow.h"

using testing::Contains;
using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class FriendTest : public City {
protected:
    // Looked up at each call and not kept, so it also serves after a change of player.
    static FriendManager& Friends() { return *UserInfo::friendManager; }
    // Starts with a player who is far enough to have friends unlocked, and makes him friends with
    // the first NPC lords. If there are fewer lords than asked for, he gets fewer friends.
    void BeginWithFriends(int count) {
        Begin([](local_server::Role& role) {
            role.level = 40;
            role.Of<local_server::Chapters>().common = {.chapter = 3, .index = 0};
        });
        server.EditWorld([&](local_server::World& world) {
            local_server::Role& role = *world.FindRole(UserInfo::nickname);
            for (local_server::Role& lord : NpcLords(world)) {
                // Stops before adding, so a count of 0 adds nobody.
                if (std::ssize(role.Of<local_server::Friends>().friendIds) == count) break;
                // A friendship is stored with both players. With one side missing, the two would
                // disagree about it.
                role.Of<local_server::Friends>().friendIds.push_back(lord.id);
                lord.Of<local_server::Friends>().friendIds.push_back(role.id);
            }
        });
    }
    // A failed assertion leaves only this function. The failure is recorded, but the calling test
    // goes on.
    void Open(const char* tab = nullptr) {
        ASSERT_TRUE(Tap("friendBtn"));
        ASSERT_TRUE(WaitFor("我的阵容"));
        if (tab) {
            ASSERT_TRUE(Tap(tab));
        }
        Seconds(0.7f);
    }
    // Logs in as another player who has already played in this test.
    void Return(const std::string& nickname) {
        server.EditWorld([&](local_server::World& world) {
            const local_server::Role& role = *world.FindRole(nickname);
            // The writer needs the new session and user before the first request below, or the
            // server would answer for the previous player.
            NetWriter::setSessionID("session of " + nickname);
            NetWriter::setUserID(role.id);
            UserInfo::nickname = nickname;
            UserInfo::RoleId = role.id;
        });
        UserInfo::OnLogIn();
        bool fetched = false;
        GameManager::m_instance->UpdateUserInfo([&] { fetched = true; });
        ASSERT_TRUE(WaitFor([&] { return fetched; }));
        // UpdateUserInfo alone is not enough for the tests: they look at the friends, the master
        // and the slaves straight after this call.
        Ask([](const Handler<>& onEnd) { Friends().SendFriendListRequest(onEnd); });
    }
    // Waits until a request has been answered.
    void Ask(const std::function<void(const Handler<>&)>& send) {
        // The handler refers to both locals, so the wait must keep them alive until it has run.
        Tracked owner;
        bool isDone = false;
        send({&owner, [&] { isDone = true; }});
        ASSERT_TRUE(WaitFor([&] { return isDone; }));
    }
    template <class Result>
    Result AskFor(const std::function<void(const Handler<Result>&)>& send) {
        Tracked owner;
        std::optional<Result> answer;
        send({&owner, [&](Result result) { answer = result; }});
        // ASSERT_TRUE would need a function that returns nothing. After a timeout the failure is
        // recorded and the test goes on with a default Result.
        EXPECT_TRUE(WaitFor([&] { return answer.has_value(); }));
        return answer.value_or(Result{});
    }
};

}  // namespace

TEST_F(FriendTest, FriendsCanSendEachOtherStamina) {
    BeginWithFriends(6);
    Open();
    // A reference, so the later waits see the list change without asking for it again.
    const auto& friends = Friends().friendListModel.friendList;
    ASSERT_TRUE(WaitFor([&] { return friends.size() == 6; }));
    Frames(2);
    SavePicture("friends");
    const int stamina = UserInfo::strength->curStrength();
    // Taking the gift turns the button under the finger into the one for sending. Further taps
    // must not press that one: 2 points are received, and the 1 point for sending comes only with
    // the next tap.
    TapRepeatedly("收体力");
    EXPECT_EQ(UserInfo::strength->curStrength(), stamina + 2);  // the taps don't send a gift back
    EXPECT_TRUE(Tap("送体力"));
    ASSERT_TRUE(WaitFor([&] { return UserInfo::strength->curStrength() == stamina + 3; }));
    EXPECT_THAT(toasts, ElementsAre("获得2点体力", "赠予对方2点体力,自己获得1点体力"));

    EXPECT_TRUE(Tap(friends.front().nickName));
    SavePicture("friends turned");
    Input::Tap(Input::PointerPosition());  // a second tap at the same place turns the friend's card back over
    Frames();
    EXPECT_FALSE(Sees("删除"));
    // The delete button lay on the turned card, so the second tap must not have reached it.
    EXPECT_EQ(CountRequests(ActionType::DelFriend), 0);
    EXPECT_TRUE(Tap(friends.front().nickName));
    EXPECT_TRUE(Tap("删除"));
    EXPECT_TRUE(WaitFor("您确定要删除好友" + friends.front().nickName + "吗?"));
    // Refusing the question must send nothing. The count of 1 at the end proves it, because only
    // the second attempt was confirmed.
    EXPECT_TRUE(Tap("取消"));
    EXPECT_TRUE(Tap("删除"));
    EXPECT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor([&] { return friends.size() == 5; }));
    EXPECT_EQ(CountRequests(ActionType::DelFriend), 1);
}

TEST_F(FriendTest, FriendRequestsCanBeSentAcceptedAndRejected) {
    BeginWithFriends(0);
    Open("添加");
    ASSERT_TRUE(WaitFor("换一批"));
    ASSERT_TRUE(WaitFor([] { return Friends().addFriendInfoModel.has_value(); }));
    SavePicture("friends add");
    const auto& strangers = Friends().addFriendInfoModel->addFriendList;
    ASSERT_THAT(strangers, SizeIs(10));
    const int first = strangers.front().lordId;
    // The row leaves the list after the first tap and the next one takes its place. Without
    // protection against this, quick taps would add several strangers.
    TapRepeatedly(strangers.front().nickName);
    ASSERT_THAT(strangers, SizeIs(9));  // only one player was added, although the next row moved below the finger
    EXPECT_TRUE(Tap("换一批"));
    // The first request came from opening the tab, so the second belongs to the new batch. It is
    // full again with 10, but without the player who was already asked.
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::AddFriendInfo) == 2 && strangers.size() == 10; }));
    EXPECT_THAT(strangers, Not(Contains(Field(&Friend::lordId, first))));

    EXPECT_TRUE(Tap("申请"));
    ASSERT_TRUE(WaitFor("同意"));
    // Both requests come from NPC lords. One is accepted and one refused, so each answer is tried
    // and no dot remains.
    EXPECT_EQ(RedDotCount("friendBtn"), 2);
    Seconds(0.3f);
    SavePicture("friends applications");
    EXPECT_TRUE(Tap("同意"));
    ASSERT_TRUE(WaitFor([&] { return Friends().friendListModel.friendList.size() == 1; }));
    EXPECT_TRUE(Tap("拒绝"));
    ASSERT_TRUE(WaitFor("门前无客"));
    EXPECT_EQ(RedDotCount("friendBtn"), 0);
}

TEST_F(FriendTest, SendStaminaButtonDisappearsAtTheDailyLimit) {
    BeginWithFriends(3);
    Open();
    ASSERT_TRUE(WaitFor("送体力"));
    server.EditWorld([](local_server::World& world) {
        world.FindRole(UserInfo::nickname)
            ->Daily<local_server::DailyFriendData>(world.Today())
            .staminaReceivers.assign(20, 0);
    });
    EXPECT_TRUE(Tap("送体力"));
    EXPECT_TRUE(WaitFor([] { return !Sees("送体力"); }));
    EXPECT_THAT(toasts, ElementsAre("今天的体力已经送完了，明天再送吧"));
}

TEST_F(FriendTest, PlayerNotFoundMessageAppearsOnlyAfterASearch) {
    BeginWithFriends(0);
    Open("添加");
    ASSERT_TRUE(WaitFor([] { return Friends().addFriendInfoModel.has_value(); }));
    // The list can be empty because everybody was asked or because a search found nobody. Each
    // case needs its own text, so the list is emptied first without a search.
    EXPECT_TRUE(Tap("全部添加"));
    ASSERT_TRUE(WaitFor([] { return Friends().addFriendInfoModel->addFriendList.empty(); }));
    Frames(2);
    EXPECT_TRUE(Sees("好友申请都已发出，点「换一批」还能认识更多玩家"));
    EXPECT_TRUE(Type("请输入玩家名", "无此人"));
    EXPECT_TRUE(Tap("搜索"));
    EXPECT_TRUE(WaitFor("没有找到玩家"));
}

TEST_F(FriendTest, SearchFindsAFriendWhoCannotBeAddedAgain) {
    BeginWithFriends(1);
    Open("添加");
    std::string name;
    server.EditWorld([&](local_server::World& world) {
        name = FindLord(world, world.FindRole(UserInfo::nickname)->Of<local_server::Friends>().friendIds.front())
                   ->nickname;
    });
    EXPECT_TRUE(Type("请输入玩家名", name + " "));  // keyboards add a space after a suggested word
    EXPECT_TRUE(Tap("搜索"));
    // Refers to the optional itself, as the model may not have arrived yet. The wait for exactly
    // one entry tells the search result from the longer list of strangers.
    const auto& found = Friends().addFriendInfoModel;
    ASSERT_TRUE(WaitFor([&] { return found && found->addFriendList.size() == 1; }));
    EXPECT_TRUE(Tap("全部添加"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("已是好友，或已发出过申请"));
    EXPECT_TRUE(WaitFor("认识更多玩家"));
    // The refused player leaves the list as well, or he would be offered again and again.
    EXPECT_THAT(found->addFriendList, IsEmpty());
}

// Others act while the window is open. It shows the present state after each refusal, and says what has happened.
TEST_F(FriendTest, OutdatedFriendsAndRequestsLeaveAfterARefusal) {
    BeginWithFriends(2);
    server.EditWorld([](local_server::World& world) {  // no friend sends stamina today, whatever day it is
        local_server::Role& role = *world.FindRole(UserInfo::nickname);
        auto& friends = role.Of<local_server::Friends>();
        // Marks all friends as having sent already, and the next line removes the gifts that wait.
        // Otherwise a button for taking stamina could stand where the test expects the one for
        // sending.
        role.Daily<local_server::DailyFriendData>(world.Today()).npcStaminaSenders = friends.friendIds;
        friends.staminaSenders.clear();
    });
    Open();
    const auto& friends = Friends().friendListModel.friendList;
    ASSERT_TRUE(WaitFor([&] { return friends.size() == 2; }));
    // Changes only the server. The client goes on showing the friend until a refusal makes it load
    // the list again.
    const auto endFriendship = [&](int id) {
        server.EditWorld([&](local_server::World& world) {
            std::erase(world.FindRole(UserInfo::nickname)->Of<local_server::Friends>().friendIds, id);
        });
    };
    endFriendship(friends.front().lordId);
    EXPECT_TRUE(Tap(friends.front().nickName) && Tap("删除") && Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return friends.size() == 1; }));
    // The only friend left is gone on the server too, so the refused gift must leave an empty
    // list.
    endFriendship(friends.front().lordId);
    EXPECT_TRUE(Tap("送体力"));
    EXPECT_TRUE(WaitFor("还没有好友"));
    EXPECT_THAT(toasts, ElementsAre("对方已经不是您的好友了", "对方已经不是您的好友了"));

    EXPECT_TRUE(Tap("申请") && WaitFor("同意"));
    // The window still shows the applicants. The refusal must remove them and tell the player that
    // the request has expired.
    server.EditWorld(UserInfo::nickname,
                     [](local_server::Role& role) { role.Of<local_server::Friends>().applicants.clear(); });
    EXPECT_TRUE(Tap("同意"));
    EXPECT_TRUE(WaitFor("门前无客"));
    EXPECT_EQ(toasts.back(), "申请已失效");
}

// The server has changed the lists, but its reply is lost: the client must still show the change.
TEST_F(FriendTest, FriendListsAreCorrectedAfterLostReplies) {
    BeginWithFriends(2);
    Open();
    const auto friends = [] { return Friends().friendListModel.friendList.size(); };
    ASSERT_TRUE(WaitFor([&] { return friends() == 2; }));
    EXPECT_TRUE(Tap(Friends().friendListModel.friendList.front().nickName));
    // The server deletes the friend but the client gets no usable answer. It has to load the list
    // to learn that 1 of 2 is left.
    server.BreakNextReply(ActionType::DelFriend);
    EXPECT_TRUE(Tap("删除"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return friends() == 1; }));

    EXPECT_TRUE(Tap("申请"));
    const auto& guests = Friends().applyListModel.applyList;
    ASSERT_TRUE(WaitFor([&] { return guests.size() == 2; }));
    // The server accepts this guest, so 1 of 2 guests and 2 friends remain. The next one makes it
    // 3 friends, the number that the refreshed list must show at the end.
    server.BreakNextReply(ActionType::AgreeAddFriend);
    EXPECT_TRUE(Tap("同意"));
    EXPECT_TRUE(WaitFor([&] { return guests.size() == 1; }));
    server.BreakNextReply(ActionType::FriendList);  // the server accepts the friend; only the new list is lost
    EXPECT_TRUE(Tap("同意"));
    EXPECT_TRUE(WaitFor("门前无客"));
    EXPECT_TRUE(Tap("好友"));
    EXPECT_TRUE(Tap("刷新"));
    EXPECT_TRUE(WaitFor([&] { return friends() == 3; }));
}

// The server arranges unsaved troops anew, so that new heroes join them.
TEST_F(FriendTest, TroopsAreLoadedAnewUntilThePlayerSavesThem) {
    BeginWithFriends(1);
    // Comparing two results compares the objects and not their contents: the same one means that
    // the kept lineup was used, another one that it was loaded again.
    const auto fetch = [this] {
        FriendManager::Lineup lineup;
        Tracked owner;
        Friends().troops.GetZhenRong({&owner, [&](const FriendManager::Lineup& own) { lineup = own; }});
        EXPECT_TRUE(WaitFor([&] { return lineup != nullptr; }));
        return lineup;
    };
    // Nothing is saved yet, so the second call must load again although the first has just
    // answered.
    const FriendManager::Lineup first = fetch(), arranged = fetch();
    EXPECT_NE(arranged, first);
    Friends().troops.SaveZhenRong(nullptr);
    ASSERT_TRUE(WaitFor([this] { return CountRequests(ActionType::ChangeFriendBattleZhenRong) == 1; }));
    EXPECT_EQ(fetch(), arranged);
    // After a refused save the client can't rely on its own lineup, so the next fetch must load
    // the server's.
    server.FailNextRequest(ActionType::ChangeFriendBattleZhenRong, 1, "阵容有误");
    Friends().troops.SaveZhenRong(nullptr);
    ASSERT_TRUE(WaitFor([this] { return !toasts.empty(); }));
    EXPECT_NE(fetch(), arranged);

    // A hero is missing in the troops while he is in the formation.
    Friends().troops.SaveZhenRong(nullptr);
    // The third request: one save succeeded, one was refused, and this one makes the troops saved
    // again.
    ASSERT_TRUE(WaitFor([this] { return CountRequests(ActionType::ChangeFriendBattleZhenRong) == 3; }));
    const FriendManager::Lineup saved = fetch();
    const int hero = saved->GetTroopZhenRong(1)->shangzhenFighterList.front()->id;
    // The number serves as flag and as expected count. With 0 the hero enters slot 1 of the
    // formation and the troops must contain him 0 times; with 1 the slot is emptied and he must be
    // back once.
    for (const int isEmpty : {0, 1}) {
        UserInfo::ZhenFaManager->ChangeSlotFighter(nullptr, 1, isEmpty, hero);
        // The change of the formation needs a reply from the server, so the troops may be examined
        // only when the client knows of it.
        ASSERT_TRUE(WaitFor([&] { return UserInfo::ZhenFaManager->IsFighterInZhenFa(hero) != isEmpty; }));
        EXPECT_THAT(fetch()->GetTroopZhenRong(1)->shangzhenFighterList,
                    Contains(testing::Pointee(Field(&FighterInfo::id, hero))).Times(isEmpty));
    }
}

TEST_F(FriendTest, FriendRequestsArriveOnlyAfterFriendsAreUnlocked) {
    Begin();
    EXPECT_EQ(RedDotCount("friendBtn"), 0);
    // Progress is set on the server here and on the client below, because no battle is fought that
    // would move both forward.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) {
        role.Of<local_server::Chapters>().common = {.chapter = 2, .index = 0};
    });
    // The first requests, which NPC lords send, draw the player's attention to the newly unlocked feature.
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 0);
    Enter();
    EXPECT_TRUE(WaitFor([] { return RedDotCount("friendBtn") == 2; }));
}

TEST_F(FriendTest, RecapturedPlayerHasAMasterAgain) {
    BeginWithFriends(1);
    server.EditWorld([](local_server::World& world) {
        local_server::Role& role = *world.FindRole(UserInfo::nickname);
        local_server::Role& lord = *FindLord(world, role.Of<local_server::Friends>().friendIds.front());
        // Without troops he can't defend himself, and the raid time of 1 is long past. The lord's
        // list still has him from an earlier capture, and this old entry must not keep him from
        // having a master again.
        role.lineup = {};
        role.Of<local_server::Slaves>().nextRaidTime = 1;
        lord.Of<local_server::Slaves>().list = {{.roleId = role.id, .captureTime = world.Now() - 36000}};
    });
    Open();
    EXPECT_TRUE(Friends().GetMyLandlord());
    EXPECT_TRUE(Input::Tap(FindComponent<FriendItem>()->interaction->gameObject->Parent()));  // 我: he fights back
    EXPECT_TRUE(WaitFor("三军对阵"));
}

// The player is caught while his list of friends is open: it still offers to catch his master.
TEST_F(FriendTest, OutdatedFriendListIsReloadedAfterARefusedFight) {
    BeginWithFriends(1);
    Open();
    ASSERT_TRUE(WaitFor("抓捕"));
    server.EditWorld([](local_server::World& world) {
        local_server::Role& role = *world.FindRole(UserInfo::nickname);
        local_server::Role& lord = *FindLord(world, role.Of<local_server::Friends>().friendIds.front());
        // The capture is stored with both: the slave knows his master, and the master's list
        // contains the slave.
        role.Of<local_server::Slaves>().masterId = lord.id;
        lord.Of<local_server::Slaves>().list = {{.roleId = role.id, .captureTime = world.Now()}};
    });
    EXPECT_TRUE(Tap("抓捕"));
    // The refusal must load the list again: then the client knows the master, and the button for
    // catching him is gone.
    EXPECT_TRUE(WaitFor([] { return Friends().GetMyLandlord() && !Sees("抓捕"); }));
    EXPECT_THAT(toasts, ElementsAre("您正在为对方效力，请先斗地主"));

    // He is also caught while the player arranges the troops.
    server.EditWorld(UserInfo::nickname,
                     [](local_server::Role& role) { role.Of<local_server::Slaves>().masterId = 0; });
    ASSERT_TRUE(Tap("刷新") && Tap("抓捕") && WaitFor("三军对阵"));
    server.EditWorld([](local_server::World& world) {
        local_server::Role& role = *world.FindRole(UserInfo::nickname);
        role.Of<local_server::Slaves>().masterId = role.Of<local_server::Friends>().friendIds.front();
    });
    EXPECT_TRUE(Tap("开 战"));
    // This time the refusal comes at the start of the fight. It must close the window for the
    // troops and also bring the new master into the list.
    EXPECT_TRUE(WaitFor([] { return Friends().GetMyLandlord() && !Sees("三军对阵"); }));

    // The list is loaded at each opening.
    EXPECT_TRUE(Tap("close"));
    // Changed while the window is closed, so only a new load at the opening can show that he is
    // free.
    server.EditWorld(UserInfo::nickname,
                     [](local_server::Role& role) { role.Of<local_server::Slaves>().masterId = 0; });
    Open();
    EXPECT_TRUE(WaitFor("抓捕"));
    EXPECT_FALSE(Friends().GetMyLandlord());
}

// Results that this client doesn't know are refusals.
TEST_F(FriendTest, UnknownResultsAreNotTakenForSuccess) {
    constexpr int Unknown = 7;
    BeginWithFriends(1);
    Open();
    // The reply must have the width that the client reads: Short for the two battle replies, Int
    // for the accepted request.
    ReplaceNextReply(ActionType::PrepareFriendBattle, local_server::Body().Short(Unknown));
    EXPECT_TRUE(Tap("抓捕"));
    // Each step waits for its own toast: the first refusal here, the second at the start of the
    // fight and the third at the request.
    ASSERT_TRUE(WaitFor([this] { return toasts.size() == 1; }));
    ASSERT_TRUE(Tap("抓捕") && WaitFor("三军对阵"));
    ReplaceNextReply(ActionType::StartFriendBattle, local_server::Body().Short(Unknown));
    EXPECT_TRUE(Tap("开 战"));
    EXPECT_TRUE(WaitFor([] { return !Sees("三军对阵"); }));
    ASSERT_TRUE(Tap("申请") && WaitFor("同意"));
    ReplaceNextReply(ActionType::AgreeAddFriend, local_server::Body().Int(Unknown));
    EXPECT_TRUE(Tap("同意"));
    ASSERT_TRUE(WaitFor([this] { return toasts.size() == 3; }));
    EXPECT_THAT(toasts, testing::Each("数据错误, 请稍后重试"));
}

// One of the player's two slaves has freed himself since the list was opened, so another friend can be caught.
TEST_F(FriendTest, FriendListCountsThePresentSlaves) {
    BeginWithFriends(3);
    // Writes both sides anew for all friends. With a count of 2 and three friends, the list has 0
    // and then 1 entries, so the first two become slaves; at the third it has 2, and he is set
    // free.
    const auto setSlaveCount = [this](size_t count) {
        server.EditWorld([&](local_server::World& world) {
            local_server::Role& role = *world.FindRole(UserInfo::nickname);
            role.Of<local_server::Slaves>().list.clear();
            for (const int id : role.Of<local_server::Friends>().friendIds) {
                // Must be decided before the list grows in the last step, or the comparison would
                // count this friend already.
                const bool isSlave = role.Of<local_server::Slaves>().list.size() < count;
                FindLord(world, id)->Of<local_server::Slaves>().masterId = isSlave ? role.id : 0;
                if (isSlave) role.Of<local_server::Slaves>().list.push_back({.roleId = id, .captureTime = world.Now()});
            }
        });
    };
    setSlaveCount(2);
    Open();
    EXPECT_TRUE(Tap("抓捕"));
    EXPECT_TRUE(WaitFor([this] { return !toasts.empty(); }));
    // The window is not loaded again, so it still shows two slaves. The client must not refuse the
    // fight by this old number.
    setSlaveCount(1);
    EXPECT_TRUE(Tap("抓捕"));
    EXPECT_TRUE(WaitFor("三军对阵"));
    EXPECT_THAT(toasts, ElementsAre("奴隶已满,不能抓捕"));
}

TEST_F(FriendTest, FriendListKeepsItsPlaceDuringAFight) {
    BeginWithFriends(20);
    Open();
    // Finds the view at each call, because entering the city builds the windows anew and an old
    // pointer would no longer be valid.
    const auto view = [this] {
        auto& page = *Manager().Window<FriendMgrWindow>()->viewList.front()->Get<FriendListView>();
        return page.table->gameObject->FindInAncestors<ScrollView>();
    };
    // The rows must reach beyond 600 before the list can be scrolled to 500.
    ASSERT_TRUE(WaitFor([&] { return view()->Range() > 600; }));
    view()->Scroll(500);
    // Makes Enter open the friend window again, as it does on the way back from a fight.
    MainCityManager::_recoverUI = UIType::FriendWindow;
    Enter();
    ASSERT_TRUE(WaitFor("我的阵容"));
    Seconds(1);  // the friends are loaded again
    EXPECT_NEAR(view()->Position(), 500, 1);
    ASSERT_TRUE(Tap("close"));
    Open();
    // The place is kept for the return from a fight. A player who closes the window himself begins
    // at the top again.
    EXPECT_EQ(view()->Position(), 0);
}

// The late reply of one tab must neither open it nor change the tab that is shown now.
TEST_F(FriendTest, LateReplyDoesNotChangeTheSelectedFriendTab) {
    BeginWithFriends(3);
    Open();
    server.DelayNextReply(ActionType::AddFriendInfo, 0.3);
    EXPECT_TRUE(Tap("添加"));
    // Selects the tab of the slaves while the reply for the other tab is still on its way. The 2
    // seconds below are much longer than the delay of 0.3, so that reply has arrived when the
    // texts are checked.
    Manager().Window<FriendMgrWindow>()->selectMenu->ClickOnIndex(4);
    Seconds(2);
    EXPECT_TRUE(Sees("还没有奴隶"));
    EXPECT_FALSE(Sees("全部添加"));
}

TEST_F(FriendTest, EnslavedPlayerCanFreeHimselfInAFight) {
    Begin([](local_server::Role& role) { role.level = 30; });
    const std::string master = UserInfo::nickname, slave = "子龙";
    const int masterId = UserInfo::RoleId;
    // Both players are real roles on the same server, so each sees what the other has done after a
    // change with Return.
    LogIn(slave, [](local_server::Role& role) { role.level = 30; });
    const int slaveId = UserInfo::RoleId;
    using BattleTypes = FriendBattleInfo::BattleTypes;

    // The master and his future slave become friends.
    EXPECT_EQ(AskFor<AddFriendState>([&](auto& end) { Friends().SendAddFriendReq({masterId}, end); }),
              AddFriendState::Success);
    Return(master);
    // The master's client has to load the request before it can accept it.
    Ask([](auto& end) { Friends().SendApplyListReq(end); });
    EXPECT_EQ(AskFor<AgreeAddFriendState>([&](auto& end) { Friends().SendAgreeAddFriendReq(slaveId, end); }),
              AgreeAddFriendState::Success);
    ASSERT_TRUE(Friends().GetFriend(slaveId));

    // Only begins a fight: it fetches the troops of the present player and waits until the server
    // agrees. No battle is played; the test reports the end itself with one of the callbacks.
    const auto fight = [&](BattleTypes type, int opponent) {
        FriendManager::Lineup lineup;
        Tracked owner;
        Friends().troops.GetZhenRong({&owner, [&](const FriendManager::Lineup& own) { lineup = own; }});
        ASSERT_TRUE(WaitFor([&] { return lineup != nullptr; }));
        bool isBegun = false;
        Friends().StartFriendBattle(type, opponent, lineup,
                                    {&owner, [&](StandardStatus status, const std::shared_ptr<FriendBattleInfo>&) {
                                         isBegun = status == StandardStatus::Success;
                                     }});
        ASSERT_TRUE(WaitFor([&] { return isBegun; }));
    };
    fight(BattleTypes::Slave, slaveId);
    // The end of the same fight is reported twice. The server must accept the repetition, and the
    // list below must still contain the slave only once.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(AskFor<SlaveFightEndState>([&](auto& end) { Friends().ArrestCallback(slaveId, slave, 0, end); }),
                  SlaveFightEndState::Success);
    }
    EXPECT_THAT(Friends().slaverListModel.slavers, ElementsAre(Field(&Slaver::nickName, slave)));

    Return(slave);
    // The slave's client learns of its master from the friend list that Return has loaded.
    ASSERT_TRUE(Friends().GetMyLandlord());
    EXPECT_EQ(Friends().GetMyLandlord()->lordId, masterId);
    fight(BattleTypes::FightBack, masterId);
    EXPECT_EQ(AskFor<SlaveFightEndState>([&](auto& end) { Friends().FightFriendCallback(masterId, 0, end); }),
              SlaveFightEndState::Success);
    // The slave's own client must know at once that he is free. The master's client learns it when
    // Return loads its lists.
    EXPECT_FALSE(Friends().GetMyLandlord());
    Return(master);
    EXPECT_THAT(Friends().slaverListModel.slavers, IsEmpty());
}
