/*
 * Plays the item bag through its screens against a local server: listing by tab, using and selling
 * items, a log-out during a sale, a very long list, and buying food for a beast. A test describes
 * the player's role, logs in, taps controls by object name or visible text, and compares the
 * screen, the toasts and the client's data in UserInfo. Replies take time, so steps that depend on
 * the server wait for a condition first. The role must be filled before the log-in, and the bag
 * opened before Window() is used.
 */
#include <gmock/gmock.h>

#include "ReplaceReply.h"
#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/items/FighterEquipConfig.h"
#include "config/lords/BeastConfig.h"
#include "config/texts/TextConfig.h"
#include "game/GameManager.h"
#include "login/payment/ChargeMgr.h"
#include "player/BeastInfo.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/items/BagWindow.h"
#include "player/items/BuyTipOpt.h"
#include "player/items/ItemDetailWindow.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Type ids of items. They are the keys of a role's bag and also end the names of the slots that
// Choose() taps.
constexpr int Blade = 5311, Iron = 421, Pill = 331, Rations = 341, Scroll = 351, Token = 361, Card = 371, NoAds = 381,
              Ticket = 400;

class BagTest : public City {
protected:
    // Maps item ids to owned numbers. The map replaces the role's whole bag, so the counts in a
    // test depend on nothing else.
    void Open(const std::map<int, int>& bag) {
        StartLoggedIn([&](local_server::Role& role) { role.bag = bag; });
        OpenBag();
    }
    // A failed ASSERT_TRUE leaves just this helper, and the calling test goes on.
    void OpenBag() {
        Enter();
        ASSERT_TRUE(Tap("bagBtn"));
        Seconds(0.5f);
    }
    bool Choose(int typeId) { return Tap("BagItemSlot" + std::to_string(typeId)); }
    // Both conditions must hold, so a false result can also mean that the hint and the details are
    // visible together.
    static bool IsNothingChosen() {
        return Window().hint->IsActive() && !Window().detailWindow->gameObject->IsActive();
    }
    // Looks the window up at each call instead of keeping a pointer, which matters in the test
    // that logs out and in again. The window must exist, as the result is dereferenced.
    static BagWindow& Window() { return *MainCityManager::Window<BagWindow>(); }
};

}  // namespace

TEST_F(BagTest, BagTabsListOnlyItemsOfTheirType) {
    // Seven entries give six rows, because the ticket's number is 0. The iron has the largest int
    // as its number.
    Open({{Blade, 1}, {Iron, 2147483647}, {Pill, 3}, {Rations, 12}, {300, 40}, {314, 2}, {Ticket, 0}});
    EXPECT_TRUE(IsNothingChosen());
    EXPECT_EQ(Window().itemList->Count(), 6);
    SavePicture("bag");
    struct Page {
        const char* tag;
        int item;
    };
    // These three tabs list one item each and the tab for consumables two, which makes five of the
    // six. Item 314 appears in none of them, just in the full list.
    for (const Page& page : {Page{"装备", Blade}, {"材料", Iron}, {"魂石", 300}}) {
        EXPECT_TRUE(Tap(page.tag));
        EXPECT_TRUE(IsNothingChosen());  // the item of the page before isn't listed here, so it can't be sold
        EXPECT_EQ(Window().itemList->Count(), 1) << page.tag;
        EXPECT_TRUE(Choose(page.item)) << page.tag;
        Seconds(0.2f);
        SavePicture("bag " + std::to_string(page.item));
        EXPECT_TRUE(Sees("出 售"));
        EXPECT_FALSE(Sees("使 用"));
    }
    EXPECT_TRUE(Tap("全部"));
    // Item 300, chosen on the last page of the loop, is in the full list too, so it stays chosen.
    EXPECT_FALSE(IsNothingChosen());
    EXPECT_TRUE(Tap("消耗"));
    EXPECT_EQ(Window().itemList->Count(), 2);
    EXPECT_TRUE(Choose(Pill));  // pills have no use button: they are given to heroes in another window
    EXPECT_FALSE(Sees("使 用"));
    EXPECT_TRUE(Choose(Rations));
    EXPECT_TRUE(Sees("使 用"));
    SavePicture("bag rations");
}

TEST_F(BagTest, UsingABagItemGivesItsReward) {
    Open({{Rations, 1}, {Scroll, 2}, {Token, 10}, {Card, 1}, {NoAds, 2}, {Ticket, 1}});
    // Uses one piece of an item and returns the toast that reports it. The number of toasts is
    // taken before the taps, so an older toast can't be mistaken for the answer.
    const auto use = [&](int typeId) {
        const size_t before = toasts.size();
        EXPECT_TRUE(Choose(typeId));
        EXPECT_TRUE(Tap("使 用"));
        EXPECT_TRUE(WaitFor([&] { return toasts.size() > before; }));
        return toasts.back();
    };
    // Read before the use, since the role's starting stamina isn't fixed here; just the gain of 10
    // is checked.
    const int stamina = UserInfo::strength->curStrength();
    EXPECT_EQ(use(Rations), "获得体力:10");
    EXPECT_EQ(UserInfo::strength->curStrength(), stamina + 10);
    EXPECT_FALSE(Sees("BagItemSlot341"));  // an item that is used up disappears from the list
    EXPECT_TRUE(IsNothingChosen());        // the details of the used item are hidden
    const int exp = UserInfo::lordInfo->curExp, level = UserInfo::lordInfo->level;
    const auto requests = CountRequests(ActionType::GetStrengthInfo);  // it is also loaded with the mails
    EXPECT_EQ(use(Scroll), "主公获得经验:100");
    // Rising a level may lower the experience within the level, so either a higher value or a
    // higher level proves the gain.
    EXPECT_TRUE(UserInfo::lordInfo->curExp > exp || UserInfo::lordInfo->level > level);
    // Only the server knows the stamina limit of a new level, so the client requests it.
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::GetStrengthInfo) == requests + 1; }));
    // A lord at level 1 has a limit of 120, and each further level adds 1.
    EXPECT_EQ(UserInfo::strength->maxStrength(), 119 + UserInfo::lordInfo->level);
    // The wait runs only if the level rose; otherwise it would look for a window that doesn't
    // come. When that window is there, it must be closed before the next item is tapped.
    const bool hasRisen = UserInfo::lordInfo->level > level && WaitFor("主公升级");
    SavePicture("bag lord level");
    if (hasRisen) Tap("close");
    EXPECT_EQ(use(Token), "获得VIP经验:10,当前等级VIP 1");
    EXPECT_EQ(UserInfo::GetItemNum(Token), 9);
    // The prepared reply serves one request. The first use therefore reports a failure, and the
    // second one gets the server's own answer and succeeds.
    ReplaceNextReply(ActionType::UseIgnoreAdCard, local_server::Body().Short(0).Int(2));
    EXPECT_EQ(use(NoAds), "使用物品失败");
    EXPECT_EQ(use(NoAds), "使用成功");

    // A charge card counts as a payment: 6 yuan give 60 diamonds, doubled the first time.
    EXPECT_EQ(use(Card), "使用充值卡成功,充值:6");
    EXPECT_EQ(UserInfo::diamondNum(), 120);
    EXPECT_EQ(UserInfo::chargeMgr->TotalChargeCnt, 6);
    // The doubling for this price is used up by the card, just as by a payment.
    EXPECT_FALSE(UserInfo::chargeMgr->CanGetFirstDoublePay(6));
    EXPECT_EQ(UserInfo::GetItemNum(Card), 0);
}

TEST_F(BagTest, VipLevelFromATokenAllowsAnotherStaminaPurchaseAtOnce) {
    StartLoggedIn([](local_server::Role& role) {
        role.bag = {{Token, 1}};
        role.vipExp = 55;  // the token gives 10; the next level needs 60
    });
    OpenBag();
    // Taken before the token is used. 55 + 10 = 65 passes the 60 needed, so one more purchase must
    // become available without a new log-in.
    const int purchases = UserInfo::strength->leftBuyCnt;
    EXPECT_TRUE(Choose(Token));
    EXPECT_TRUE(Tap("使 用"));
    EXPECT_TRUE(WaitFor([&] { return UserInfo::strength->leftBuyCnt == purchases + 1; }));
}

TEST_F(BagTest, SellWindowSellsTheChosenNumberOfItems) {
    Open({{Iron, 5}, {Card, 1}});
    EXPECT_TRUE(Choose(Card));
    SavePicture("bag card");
    EXPECT_FALSE(Sees(TextManger::btn_getFrom));  // the card can't be obtained now, so no button leads to a source
    EXPECT_TRUE(Tap("出 售"));
    // Compares the full list of toasts, so a second message would fail the test as well.
    EXPECT_THAT(toasts, ElementsAre("该物品无法出售"));
    // Read from the config, so the expected gold follows a changed price.
    const int price = ConfigManager::itemData.GetConfigByID(Iron)->price;
    EXPECT_TRUE(Choose(Iron));
    EXPECT_TRUE(Tap("出 售"));
    EXPECT_TRUE(Sees("1/5"));
    // The number to sell can't go below 1, so the minus button has no effect here.
    EXPECT_TRUE(Tap("-"));
    EXPECT_TRUE(Sees("1/5"));
    EXPECT_TRUE(Tap("+"));
    EXPECT_TRUE(Sees("2/5"));
    Seconds(0.3f);
    SavePicture("sell");
    // Taken now because the window is checked once more after the last sale, when it must be
    // closed.
    SellItemWindow& sell = *Window().detailWindow->sellWindow;
    EXPECT_TRUE(Tap("出 售"));
    EXPECT_TRUE(WaitFor([&] { return UserInfo::GetItemNum(Iron) == 3; }));
    EXPECT_EQ(UserInfo::goldNum(), 2 * price);
    // After a partial sale the window stays open and starts again at 1, now out of the 5 - 2 = 3
    // pieces left.
    EXPECT_TRUE(WaitFor("1/3"));
    UiDriver::Tap("出 售");  // a double tap must not sell again
    Seconds(0.6f);
    // A second sale of one piece would have changed the text to 1/2.
    EXPECT_TRUE(Sees("1/3"));
    EXPECT_TRUE(Tap("最大"));
    EXPECT_TRUE(Sees("3/3"));
    EXPECT_TRUE(Tap("+"));
    EXPECT_TRUE(Sees("3/3"));
    EXPECT_TRUE(Tap("出 售"));
    EXPECT_TRUE(WaitFor([&] { return !sell.IsShown(); }));
    // The two sales of 2 and 3 pieces add up to all 5.
    EXPECT_EQ(UserInfo::goldNum(), 5 * price);
    EXPECT_TRUE(IsNothingChosen());
}

TEST_F(BagTest, LostSaleReplyStillUpdatesTheRemainingItemCount) {
    Open({{Iron, 5}});
    EXPECT_TRUE(Choose(Iron));
    EXPECT_TRUE(Tap("出 售"));
    EXPECT_TRUE(Tap("+"));
    EXPECT_TRUE(Sees("2/5"));
    // The server carries out the sale of 2 pieces, but the client doesn't get the answer. The
    // window must still come to 5 - 2 = 3 pieces instead of offering sold ones.
    server.BreakNextReply(ActionType::SellItem);
    EXPECT_TRUE(Tap("出 售"));
    EXPECT_TRUE(WaitFor("1/3"));
}

TEST_F(BagTest, LogoutClosesTheBagAndDropsALateSaleReply) {
    Open({{Iron, 5}});
    EXPECT_TRUE(Choose(Iron));
    EXPECT_TRUE(Tap("出 售"));
    EXPECT_TRUE(Sees("1/5"));
    server.DelayNextReply(ActionType::SellItem, 60);
    EXPECT_TRUE(Tap("出 售"));  // the reply comes after the log-out
    // Opens a message box above the bag, to check below that the log-out closes it too.
    MessageBox::ShowTypeMessage(TextConfigType::NotEnoughGold);
    EventManager::DispatchSimpleEvent(CustomEventType::SdkLogOutSuccess);
    ASSERT_TRUE(WaitFor("加入群聊"));
    EXPECT_FALSE(TipPool::instance()->MessageBox->gameObject->IsActive());
    // The second player owns the same item in another number, so a reply meant for the first
    // player would show in the number, the gold or the toasts.
    LogIn("翼德", [](local_server::Role& role) { role.bag = {{Iron, 2}}; });
    OpenBag();
    // Makes the delayed reply due while the new player's bag is open, without waiting a real
    // minute.
    server.AdvanceClock(60);
    Seconds(0.5f);
    EXPECT_TRUE(IsNothingChosen());
    EXPECT_FALSE(Window().detailWindow->sellWindow->IsShown());
    EXPECT_EQ(UserInfo::GetItemNum(Iron), 2);
    EXPECT_EQ(UserInfo::goldNum(), 0);
    EXPECT_THAT(toasts, IsEmpty());
}

TEST_F(BagTest, BagWithFiveHundredItemsCreatesOnlyVisibleRows) {
    StartEmpty();
    // Replaces the item config with 500 generated items. This comes before the log-in, so that the
    // ids in the role's bag are known to the client.
    ConfigManager::itemData.LoadText([] {
        std::string rows = "[";
        for (int id = 1; id <= 500; ++id) {
            if (id > 1) rows += ',';
            rows += R"({"typeID": )" + std::to_string(id) + R"(, "name": "一", "icon": "421", "type": 2})";
        }
        return rows + "]";
    }());
    UserInfo::Init();
    std::map<int, int> bag;
    // The number of pieces equals the id, so the text 500 identifies the last row after scrolling.
    for (int id = 1; id <= 500; ++id) bag[id] = id;
    LogIn("云长", [&](local_server::Role& role) { role.bag = bag; });
    OpenBag();
    EXPECT_EQ(Window().itemList->Count(), 500);
    // An upper bound, not an exact number: it must stay far below 500, however many rows fit on
    // the screen.
    EXPECT_LT(Window().itemList->gameObject->FindAllInSubtree<BagItem>().size(), 60u);
    // Rows count from 0, so 499 is the last one.
    Window().itemList->ScrollTo(499);
    Frames(2);
    EXPECT_TRUE(Sees("500"));
    SavePicture("bag full");
}

TEST_F(BagTest, BeastFoodPurchaseIsLimitedByThePlayersDiamonds) {
    Begin([&](local_server::Role& role) {
        role.bag = {{1001, 100000}};
        role.beasts = {{11, 1, 0}};
    });
    const auto beast = UserInfo::lordInfo->beastMap.begin()->second;
    const int price = beast->config->needItemPrice, food = beast->config->needItemTypeId;
    // With a price of 0, diamonds would set no limit, and price - 1 below would be negative.
    ASSERT_GT(price, 0);
    auto* panel = GameObject::CreateWith<Panel>("panel", UIRoot::Current()->gameObject);
    panel->depth = 60;
    // The dialog is created from its prefab on a panel of its own, so no other window has to be
    // opened first.
    auto* dialog = Templates::Create<BuyTipOpt>("Prefabs/UI/BuyTipOpt", panel->gameObject);
    dialog->Show(beast);
    Frames(2);
    EXPECT_TRUE(Sees("x 1"));
    EXPECT_TRUE(Sees(std::to_string(price)));
    // 1 is the far end of the slider and stands for 20 pieces while the diamonds suffice.
    dialog->slider->Set(1);
    Frames(2);
    EXPECT_TRUE(Sees("x 20"));
    SavePicture("buy food");
    EXPECT_TRUE(Tap("购买"));
    EXPECT_TRUE(WaitFor([&] { return UserInfo::GetItemNum(food) == 20; }));
    EXPECT_EQ(UserInfo::diamondNum(), 100000 - 20 * price);

    // One diamond short of a single piece. The slider then can't raise the number above 1, and the
    // purchase is refused with a message about diamonds.
    UserInfo::SetDiamondNum(price - 1);
    dialog->Show(beast);
    Frames(2);
    EXPECT_TRUE(Sees("x 1"));
    dialog->slider->Set(1);
    EXPECT_TRUE(Sees("x 1"));
    EXPECT_TRUE(Tap("购买"));
    EXPECT_TRUE(WaitFor("钻石"));
    // Counts just the first purchase: the refused one wasn't sent to the server.
    EXPECT_EQ(CountRequests(ActionType::BuyBeastItem), 1);
}
