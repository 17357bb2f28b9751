/*
 * Breaks or delays single replies of the server and checks that the client still ends up with the
 * right state. After trouble with the reply to a command, which changes the player's state, the
 * client is expected to reload the whole state; a query is just sent again. DescribePlayerState
 * turns the client's state into text that can be compared, and WaitUntilReloaded follows one
 * reload from start to end. A fault applies to the next reply to an action, so it must be set
 * before the request is sent.
 */
#include <gmock/gmock.h>

#include <sstream>

#include "app/ui/TagMenu.h"
#include "city/City.h"
#include "city/lottery/LotteryController.h"
#include "city/signin/SighInManager.h"
#include "city/tasks/MainTask.h"
#include "city/tasks/MainTaskManager.h"
#include "game/GameManager.h"
#include "game/PlayerStateLoader.h"
#include "login/ads/AdInfo.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/chapters/BattleRecordInfo.h"
#include "modes/chapters/ChapterInfo.h"
#include "net/Net.h"
#include "platform/services/AntiAddictionStandIn.h"
#include "player/BeastInfo.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/ItemInfo.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "social/mail/MailInfo.h"
#include "social/mail/MailManager.h"

// Replies that are lost, late or in the wrong order.
class LostReplyTest : public City {
protected:
    // The player's state as text, as far as the client knows it.
    static std::string DescribePlayerState() {
        // Covers what the commands of the first test change. A command whose effect doesn't show
        // up in this text fails there, so a new command may need a new part here.
        std::ostringstream text;
        const auto part = [&](const char* name) -> std::ostream& { return text << "\n" << name << ' '; };
        part("bag");
        // Sorted by id, so that the text doesn't depend on the order in which the client received
        // the items.
        std::map<int, int> bag;
        for (const auto& [id, item] : UserInfo::bagInfo) bag[id] = item->curNum;
        for (const auto& [type, count] : UserInfo::currencyInfo) bag[static_cast<int>(type)] = count;
        for (const auto& [id, count] : bag) {
            // An item that is used up may remain with a count of 0 or be missing after a new
            // login. Both must give the same text.
            if (count > 0) text << id << ':' << count << ' ';
        }
        for (const auto& hero : UserInfo::enableFighterList) {
            part("hero") << hero->id << " level " << hero->level << ' ' << hero->curExp << " star " << hero->star
                         << " stage " << static_cast<int>(hero->stage) << " wears ";
            for (const auto& [place, slot] : hero->curEquipMap) text << slot->isFull;
            for (const auto& [slot, skill] : hero->skillMap) text << ' ' << skill->level;
        }
        const LordInfo& lord = *UserInfo::lordInfo;
        part("lord") << lord.level << ' ' << lord.curExp << " stamina " << UserInfo::strength->curStrength() << " left "
                     << UserInfo::strength->leftBuyCnt;
        for (const auto& [id, beast] : lord.beastMap)
            text << ' ' << id << ':' << beast->curLv << ':' << beast->luckyRate;
        part("battles");
        for (const auto& [id, record] : UserInfo::battleRecordMap) {
            text << id << ':' << record->curStar << ':' << record->leftCnt << ' ';
        }
        part("chapters");
        // Chapter ids are counted up from 1, and the first id without a chapter ends the loop.
        for (int id = 1; const auto chapter = UserInfo::GetChapterInfo(id); ++id) text << chapter->AnyReward;
        part("signed in") << UserInfo::sighinMgr->isTodaySighed << ' ' << UserInfo::sighinMgr->monthSighTotal;
        part("tasks");
        for (const auto& [id, task] : UserInfo::mainTaskManager->taskMap()) text << id << ' ';
        part("mails");
        for (const auto& [id, mail] : UserInfo::mailManger->mailMap()) text << id << ' ';
        part("formation") << UserInfo::ZhenFaManager->CurLv << ' ' << UserInfo::ZhenFaManager->CurExp;
        for (const auto& [index, slot] : UserInfo::ZhenFaManager->CurZhenFa)
            text << ' ' << slot.CurFighterId << ':' << slot.AddAttrNum;
        part("icon") << UserInfo::UserIcon << " videos";
        for (const auto& [id, ad] : UserInfo::AdData->AdDataMap) text << ' ' << ad.TodayWatchCnt;
        return text.str();
    }

    // Needs both waits: just after a request is sent, the reload hasn't begun, so waiting for its
    // end alone would succeed at once. Each wait may take up to 20 s of game time.
    bool WaitUntilReloaded() {
        return WaitFor([] { return PlayerStateLoader::Instance()->IsReloading(); }) &&
               WaitFor([] { return !PlayerStateLoader::Instance()->IsReloading(); });
    }
};

// The server carries out a command, but its reply is lost: the client must reload the player's state.
TEST_F(LostReplyTest, ClientReloadsItsStateAfterLosingTheReplyToACommand) {
    BeginAsConqueror();
    const int hero = UserInfo::enableFighterList[0]->id, other = UserInfo::enableFighterList[1]->id;
    // Slots, tasks and the mail are read just while the list of commands is built. The loop below
    // calls UserInfo::Make, so it must not use them any more and works with the plain ids in the
    // parameters.
    const auto& slots = UserInfo::enableFighterList[1]->curEquipMap;
    const int beast = UserInfo::lordInfo->beastMap.begin()->first;
    const auto& tasks = UserInfo::mainTaskManager->taskMap();
    // The reward can be claimed for a completed task, so the starting player must have one.
    const auto task = std::ranges::find_if(tasks, [](const auto& each) { return each.second->IsCompleted(); });
    ASSERT_NE(task, tasks.end());
    const auto mail = UserInfo::mailManger->mailMap().begin()->second;
    // The commands run one after the other for the same player. Each starts from the state that
    // the earlier ones have left, so his items and currencies must suffice for the whole list, and
    // a new command can affect those after it.
    const struct {
        ActionType action;
        ActionParam param;
    } commands[] = {
        {ActionType::SighInToday},
        {ActionType::FighterUpStage, ActionParam().Int("fighterID", hero)},
        {ActionType::FighterPutOnEquip, ActionParam()
                                            .Int("fighterID", other)
                                            .Short("equipTypeID", (*slots.Find(5))->equipTypeId)
                                            .Short("equipPositionIndex", 5)},
        {ActionType::FighterSummon, ActionParam().Short("typeID", 125).Byte("useGeneralStone", 0)},
        {ActionType::FighterUpStar, ActionParam().Int("fighterId", hero).Byte("useGStone", 1)},
        {ActionType::FighterUpSkill, ActionParam().Int("fighterId", hero).Short("skillSlot", 1)},
        {ActionType::BeastUpLv, ActionParam().Short("beastTypeId", beast).Short("upToMaxLv", 0)},
        {ActionType::BeastUpStage, ActionParam().Short("typeId", beast)},
        {ActionType::BuyBeastItem, ActionParam().Short("typeId", beast).Short("buyCnt", 5)},
        {ActionType::SellItem, ActionParam().Short("typeId", 331).Int("sellNum", 60)},
        {ActionType::UseStrengthItem, ActionParam().Short("itemTypeId", 341).Short("useNum", 1)},
        {ActionType::UseExpItemToFighter,
         ActionParam().Short("useTypeId", 332).Int("useNum", 1).Int("fighterId", other)},
        {ActionType::BuyStrength},
        {ActionType::LotteryStart, ActionParam().Short("lotteryType", 5)},
        {ActionType::MainLineTaskComplete, ActionParam().Int("tId", task->first)},
        {ActionType::MailGetAttachment, ActionParam().Short("typeId", 10).Int("id", mail->id())},
        {ActionType::ChapterAward, ActionParam().Int("cId", 1)},
        {ActionType::PveBattleSwipe, ActionParam().Short("battleConfigId", 1005).Short("swipeCnt", 1)},
        {ActionType::ZhenFa_RefreshSlot, ActionParam().Int("slotIndex", 1)},
        {ActionType::ZhenFa_UpLv, ActionParam().Int("upCnt", 1)},
        {ActionType::Exchange, ActionParam().Text("code", "taoyuan")},
        {ActionType::GetAdTaskAdReward},
    };
    for (const auto& [action, param] : commands) {
        SCOPED_TRACE(static_cast<int>(action));
        const std::string before = DescribePlayerState();
        server.BreakNextReply(static_cast<int>(action));
        // The handler fails the test if it is called: a lost reply must not reach the sender as if
        // it had arrived.
        Net::Send(action, {UserInfo::Session(), [](ActionResult*) { FAIL(); }}, param);
        ASSERT_TRUE(WaitUntilReloaded());
        const std::string after = DescribePlayerState();
        // Proves that the server has carried out the command and that the reload has fetched its
        // effect. Otherwise the comparison below would also hold for a command that did nothing.
        EXPECT_NE(after, before);
        // A new login must load the same state.
        UserInfo::Make();
        UserInfo::Init();
        bool fetched = false;
        GameManager::m_instance->UpdateUserInfo([&] { fetched = true; });
        ASSERT_TRUE(WaitFor([&] { return fetched; }));
        // The reload works on a state that is already filled, the login on a new one. A difference
        // means that the reload has kept something outdated or left something out.
        EXPECT_EQ(after, DescribePlayerState());
    }
}

TEST_F(LostReplyTest, CommandIsNotSentAgainWhileItsReplyIsPending) {
    BeginAsConqueror();
    const auto draw = [](LotteryDrawType type) {
        Net::Send(ActionType::LotteryStart, nullptr, ActionParam().Short("lotteryType", static_cast<int>(type)));
    };
    // Both are read before the first draw, as the checks below need the amount from before it.
    const int diamonds = UserInfo::diamondNum(), price = UserInfo::lotteryController->DiamondTenCost();
    // The 0.2 s are 12 frames, so the reply is still pending when the second draw is tried one
    // frame after the first.
    server.DelayNextReply(ActionType::LotteryStart, 0.2);
    draw(LotteryDrawType::DiamondTen);
    Frames();
    draw(LotteryDrawType::DiamondTen);
    EXPECT_TRUE(WaitFor([&] { return UserInfo::diamondNum() < diamonds; }));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - price);
    // The amount alone could also be right if the server had refused the second draw. The count
    // shows that the client didn't send it.
    EXPECT_EQ(CountRequests(ActionType::LotteryStart), 1);
    EXPECT_THAT(toasts, testing::Contains("刚才的操作还在进行，请稍候"));
    draw(LotteryDrawType::DiamondTen);  // the first draw's reply has arrived, so this draw is sent
    // With 5000 diamonds and a price of 1000, say, the first draw leaves 4000 and this one 3000.
    EXPECT_TRUE(WaitFor([&] { return UserInfo::diamondNum() == diamonds - 2 * price; }));
}

TEST_F(LostReplyTest, RepliesInTheWrongOrderLeaveCurrencyAmountsCorrect) {
    BeginAsConqueror();
    // Holds back the reply to the sale, so that the reply to the later exchange overtakes it.
    server.DelayNextReply(ActionType::SellItem, 0.2);
    Net::Send(ActionType::SellItem, nullptr, ActionParam().Short("typeId", 331).Int("sellNum", 1));
    // Makes sure that the sale is requested before the exchange is sent, so that just the replies
    // change places, not the commands.
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::SellItem) == 1; }));
    Net::Send(ActionType::GoldExchangeStart);
    // The reply to the sale comes too late to be applied over the newer amounts, so the client has
    // to load its state anew.
    ASSERT_TRUE(WaitUntilReloaded());
    ExpectTheServersBag();
}

// A reload of the whole state would block taps, although the player hasn't asked for anything.
TEST_F(LostReplyTest, LateRepliesToQueriesAreRequestedAgainWithoutReloadingTheWholeState) {
    BeginAsConqueror();
    // Requests of this kind belong to the reload of the whole state. If their number is the same
    // at the end, there was no such reload.
    const int reloadCount = CountRequests(ActionType::AllFighterInfo);
    for (const ActionType action :
         {ActionType::GetStrengthInfo, ActionType::MailInfo, ActionType::ActivityList, ActionType::HasOtherPlayerApplyU,
          ActionType::MineBattleMail, ActionType::MineRewardMail, ActionType::ShenMiShopInfo, ActionType::DailyTaskInfo,
          ActionType::QunXiongUpdateAllInfo, ActionType::ChestInfo, ActionType::VipInfo}) {
        SCOPED_TRACE(static_cast<int>(action));
        const int requestCount = CountRequests(action);
        int replyCount = 0;
        server.DelayNextReply(action, 0.2);
        Net::Send(action, {UserInfo::Session(), [&](ActionResult*) { ++replyCount; }}, {}, false);
        ASSERT_TRUE(WaitFor([&] { return CountRequests(action) == requestCount + 1; }));
        // This command's reply arrives while the query's is held back, which makes the query's
        // reply outdated.
        Net::Send(ActionType::GoldExchangeStart);
        // The sender gets its answer although the first reply was late: the repeated query is
        // invisible to it.
        EXPECT_TRUE(WaitFor([&] { return replyCount == 1; }));
        // If the action had been requested 3 times before, the query above makes it 4, and the
        // repetition at least 5.
        EXPECT_GT(CountRequests(action), requestCount + 1);
        ExpectTheServersBag();
    }
    EXPECT_EQ(CountRequests(ActionType::AllFighterInfo), reloadCount);
}

// If the reload after a lost reply fails as well, the player can only try again: the game must not go on with outdated
// numbers.
TEST_F(LostReplyTest, FailedStateReloadCanBeRetriedInADialog) {
    BeginAsConqueror();
    const int pills = UserInfo::GetItemNum(331);
    // Two faults in a row: losing the reply to the sale starts the reload, and losing one of the
    // reload's own replies makes that fail too, which opens the dialog.
    server.BreakNextReply(ActionType::SellItem);
    server.BreakNextReply(ActionType::AllItemAndStrengthInfo);
    Net::Send(ActionType::SellItem, nullptr, ActionParam().Short("typeId", 331).Int("sellNum", 10));
    ASSERT_TRUE(WaitFor("点击确认尝试重新连接"));
    EXPECT_TRUE(Tap("确定"));
    // The server did sell the pills, so the retry must bring the lower number. It succeeds because
    // each fault is used up by one reply.
    EXPECT_TRUE(WaitFor([&] { return UserInfo::GetItemNum(331) == pills - 10; }));

    // If the scene changes while the retry dialog is open, as by a battle that starts late, the state is reloaded as
    // well.
    server.BreakNextReply(ActionType::SellItem);
    server.BreakNextReply(ActionType::AllItemAndStrengthInfo);
    Net::Send(ActionType::SellItem, nullptr, ActionParam().Short("typeId", 331).Int("sellNum", 10));
    ASSERT_TRUE(WaitFor("点击确认尝试重新连接"));
    // Enters the city again without answering the dialog.
    Enter();
    // Both sales count: 10 pills from the first part and 10 from this one.
    EXPECT_TRUE(WaitFor([&] { return UserInfo::GetItemNum(331) == pills - 20; }));
}

// A reload of the player's state keeps the open page of each window.
TEST_F(LostReplyTest, StateReloadKeepsTheSelectedTabOfOpenWindows) {
    BeginAsConqueror();
    for (const UIType type : {UIType::Bag, UIType::FighterList, UIType::LordBeastWindow, UIType::FriendWindow,
                              UIType::AllRankWindow, UIType::QunXiongWindow}) {
        FullScreenWindow& window = *Manager().Window(type);
        auto* pages = window.gameObject->FindInSubtree<TagMenu>(true);
        // Waits for pending replies too, so that what the window requests on opening doesn't get
        // mixed up with the reload. The assertion in here leaves just the lambda, not the test.
        const auto open = [&] {
            MainCityManager::Open(type);
            ASSERT_TRUE(WaitFor([&] { return window.IsShown() && !Net::Instance()->IsWaitingForReply(); }));
        };
        open();
        // Windows open on page 1, so a reload that reset the page would go unnoticed there. Page 2
        // makes it visible.
        pages->ClickOnIndex(2);
        // Asks for the reload directly, without losing a reply first.
        PlayerStateLoader::Instance()->MarkStale();
        ASSERT_TRUE(WaitUntilReloaded());
        // Windows may request their own data after the reload, and this could change the page as
        // well, so the check waits for it.
        ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
        EXPECT_EQ(pages->CurIndex(), 2) << window.gameObject->name;
        window.Hide();
        open();
        // Opening the window again starts at page 1: the page is kept during a reload, not from
        // one visit to the next.
        EXPECT_EQ(pages->CurIndex(), 1) << window.gameObject->name;
        window.Hide();
    }
}

// The server was restarted and doesn't know the session any more.
TEST_F(LostReplyTest, AnExpiredSessionLeadsToTheLogin) {
    BeginAsConqueror();
    // Without accounts, the server finds no player for the client's session.
    server.EditWorld([](local_server::World& world) { world.accounts.clear(); });
    // Set beforehand, so that the false at the end shows that leaving the game has stopped it.
    AntiAddictionStandIn::Instance().isPlaying = true;
    // Serves as the request that makes the client notice the lost session.
    UserInfo::sighinMgr->SighInToday();
    EXPECT_TRUE(WaitForScene(GameManager::LoginSceneName));
    EXPECT_FALSE(AntiAddictionStandIn::Instance().isPlaying);
    // The login says why, until the player has read it.
    Seconds(5);
    EXPECT_TRUE(Sees("登录已失效，请重新登录"));
    SavePicture("expired session");
    EXPECT_TRUE(Tap("确定"));
    EXPECT_FALSE(Sees("登录已失效，请重新登录"));
}
