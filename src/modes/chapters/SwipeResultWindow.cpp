/*
 * Runs a sweep from the player's request to the reward window. SweepOnce checks the conditions and
 * settles how to pay, Sweep sends the request, and the reply opens the window with the award
 * record. The window is reused, so Show sets every changing part again, including the stamp that a
 * click may have hidden.
 */
#include "modes/chapters/SwipeResultWindow.h"

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/battle/BattleConfig.h"
#include "config/items/ItemConfig.h"
#include "config/parameters/GameConfig.h"
#include "net/Net.h"
#include "net/records/NetAwards.h"
#include "platform/base/Format.h"
#include "player/Funds.h"
#include "player/LordInfo.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"

// Checks neither level, stamina nor funds; callers do that first. The callback is captured by
// value because the reply arrives after this call has returned, and it runs after the window has
// been opened.
void SwipeResultWindow::Sweep(const BattleConfig& battle, int times, NetItemInfo cost, Handler<> onEnd) {
    const auto onReply = [onEnd](ActionResult* result) {
        MainCityManager::Open<SwipeResultWindow>(result->Record<NetBattleAward>("swipeAward"));
        onEnd();
    };
    Net::Send(ActionType::PveBattleSwipe, {UserInfo::Session(), onReply},
              ActionParam().Short("battleConfigId", battle.typeID).Short("swipeCnt", times).Set("cost", cost));
}

// The requirements are passed by value, so the rules added here do not change the caller's object.
// A null battle and one that cannot be swept get the same tip.
void SwipeResultWindow::SweepOnce(const BattleConfig* battle, Requirements modeRequirements, Handler<> onEnd) {
    if (!battle || !battle->CanSaoDang) return SimpleTip::ShowTip(TextManger::CantSwipe);
    const bool canSweep = modeRequirements
                              .Rule(UserInfo::lordInfo->level >= battle->saoDangLvRequire,
                                    Format(TextManger::NotEnoughSaoDangLv, battle->saoDangLvRequire))
                              .Strength(battle->strengthCost)
                              .Check();
    if (!canSweep) return;
    const NetItemInfo price = battle->SaoDangCostItem.value_or(NetItemInfo{});
    // Holding exactly the price is enough.
    if (UserInfo::GetItemNum(price.typeID) >= price.num) {
        Sweep(*battle, 1, price, onEnd);
        return;
    }
    // The diamonds replace the whole price, not just the missing items: with a price of 3 and 2 in
    // hand, the cost is three times the unit price.
    const int cost = GameGlobalConfig::PerSaoDangJuanCost() * price.num;
    // Runs only after the player answers, so the battle config must still exist then. The diamonds
    // are checked at that moment, and the request carries an empty cost item.
    TipOption::Ask(Format(TextManger::NotEnoughSaoDangJuan, cost, 1), [battle, cost, onEnd] {
        if (CheckFunds(CurrencyType::Diamond, cost)) Sweep(*battle, 1, {}, onEnd);
    });
}

void SwipeResultWindow::Init() {
    OnClick(completeStamp, {this, &SwipeResultWindow::HideCompleteStamp});
    FullScreenWindow::Init();
}

void SwipeResultWindow::Show(const std::shared_ptr<NetBattleAward>& award) {
    if (!award) return;
    const auto show = [](Label& number, int gained) {  // hides numbers that are 0
        number.text = std::to_string(gained);
        // Goes from the label past its row to the field around it, so icon and caption disappear
        // too. This depends on the nesting in addGain below. It also switches the field on again
        // when a later award has a gain.
        number.gameObject->Parent()->Parent()->SetActive(gained > 0);
    };
    // An award may have no lord part; it then counts as 0 and the field is hidden.
    show(*lordExpLb, award->lordAward ? award->lordAward->gainExp : 0);
    show(*goldLb, award->gainGold);
    awardList->Show(award->itemAward, [](ItemAwardSlot& slot, const NetChangeItemInfo& item) {
        slot.ShowAward(item.typeId, item.changeNum);
    });
    completeStamp->SetActive(true);
    FullScreenWindow::Show();
    // Restarted on each showing, so that the stamp comes down again in a reused window.
    stampTween->Restart();
}

static const Template<SwipeResultWindow> swipeResultWindow("Prefabs/UI/SwipeResultWindow", [](SwipeResultWindow& window,
                                                                                              Layout& ui) {
    ui.Window(window, "扫荡所得", 760, 430);
    ui.Row({.gap = 16}, [&] {
        // Returns the label exactly two levels below the field; another container between them
        // would make Show hide the wrong object.
        const auto addGain = [&](const char* icon, const char* caption) {
            Label* count = nullptr;
            ui.Field({.width = 348, .padding = 14}, [&] {
                ui.Row({.gap = 12}, [&] {
                    ui.Sprite(40, 40, icon);
                    ui.Text(caption, 20, Theme::SecondaryText);
                    count = ui.Label(26);
                });
            });
            return count;
        };
        window.lordExpLb = addGain(IconData::ExpIcon, "主公经验");
        window.goldLb = addGain(IconData::GoldIcon, "金币");
    });
    ui.Scroll([&] { window.awardList = ui.List<ItemAwardSlot>("Prefabs/UI/ItemAwardSlot", 8, {.gap = 14}); });
    // The victory stamp on the sheet.
    ui.At(298, -112, [&] {
        window.completeStamp = ui.Sprite(104, 104, IconData::WinLb)->gameObject;
        // Tilts the stamp by 0.2 radians, about 11 degrees.
        window.completeStamp->localRotation = glm::quat(glm::vec3(0, 0, 0.2f));
        window.stampTween = window.completeStamp->Add<TweenScale>();
        // Starts at 2.4 times the size and speeds up as it shrinks, like a stamp hitting paper.
        window.stampTween->from = {2.4f, 2.4f, 1};
        window.stampTween->seconds = 0.22f;
        window.stampTween->ease = Tween::Ease::In;
    });
});
