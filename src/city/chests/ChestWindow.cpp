/*
 * Runs the window in which the player picks one of three chests, opens it with a key or buys a
 * missing key, and sees the drawn prize. curChestId ties it together: InitUI sets it and turns the
 * room to that chest, and UpdateDisplay derives counts, keys, prizes and rays from it. A
 * successful open reply passes through OnOpenChestDone to Rotate, which only plays out the result
 * the reply already holds. The second half builds the widgets, whose positions have to agree with
 * what ChestRoom paints.
 */
#include "city/chests/ChestWindow.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "app/texts/ChestText.h"
#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/chests/ChestManager.h"
#include "city/chests/scenery/ChestRoom.h"
#include "config/ConfigManager.h"
#include "config/economy/ChestConfig.h"
#include "config/items/ItemConfig.h"
#include "config/texts/TextConfig.h"
#include "platform/base/Format.h"
#include "player/Funds.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"

void ChestWindow::Init() {
    SetRule(TextConfigType::ChestRule);
    OnClick(openBtn, {this, &ChestWindow::OnOpenBtnClick});
    FullScreenWindow::Init();
}

void ChestWindow::Show() {
    // Each opening starts at the normal chest, filled with the numbers UserInfo holds at that
    // moment; the request below asks for fresh ones.
    InitUI(NormalChestId);
    Listen(CustomEventType::User_ItemNum_Change, &ChestWindow::UpdateDisplay);
    UserInfo::chestManager->SendChestInfoReq(nullptr);
    FullScreenWindow::Show();
}

void ChestWindow::RequestData() {
    UserInfo::chestManager->SendChestInfoReq(nullptr);
    UpdateDisplay();
}

// Closing during the draw is safe: the prize is already in the bag.
void ChestWindow::Hide() {
    // A stopped routine does not reach its own last steps, so the highlight and the shelter are
    // reset here. Otherwise the shelter would still block taps.
    m_highlightRoutine.Stop();
    HighlightPrize(-1);
    clickShelter->SetActive(false);
    FullScreenWindow::Hide();
}

void ChestWindow::InitUI(int chestId) {
    curChestId = chestId;
    // Has to come before UpdateDisplay, which asks the room for each chest's side and would
    // otherwise fill the slots for the old arrangement. Ids 314, 315 and 316 become kinds 0, 1 and
    // 2.
    room->SelectChest(chestId - NormalChestId);
    HighlightPrize(-1);
    UpdateDisplay();
}

void ChestWindow::UpdateDisplay() {
    for (int kind = 0; kind < ChestRoom::KindCount; ++kind) {
        const int chestId = NormalChestId + kind,
                  keyCount = UserInfo::GetItemNum(ChestManager::GetChestKeyIdByChestId(chestId));
        // A slot belongs to a place on the screen, not to a chest. With kind 1 selected, kinds 0,
        // 1 and 2 go to slots 0, 1 and 2; with kind 0 selected, kind 2 has side -1 and takes slot
        // 0.
        ChestSlot& chestSlot = chestSlots[room->GetChestSide(kind) + 1];
        chestSlot.chestCountLb->text = "x" + std::to_string(UserInfo::GetItemNum(chestId));
        chestSlot.keyIcon->kind = kind;
        chestSlot.keyCountLb->text = std::to_string(keyCount);
        chestSlot.keyCountLb->color = keyCount > 0 ? Theme::TextOnDark : Color::Bytes(255, 120, 96);
        // Bound again on each update, because the slot may now show a different chest.
        OnClick(chestSlot.chestObj, {this, [this, chestId] { InitUI(chestId); }});
    }
    chestKeyIconInBtn->kind = curChestId - NormalChestId;
    const bool hasChest = UserInfo::GetItemNum(curChestId) > 0;
    // Only a missing chest makes the button unready. A missing key just removes the glow, since a
    // tap then offers to buy one.
    openBtn->Get<Button>()->SetReady(hasChest);
    canOpenGlow->enabled = hasChest && UserInfo::GetItemNum(ChestManager::GetChestKeyIdByChestId(curChestId)) > 0;
    const ChestConfig* chest = ConfigManager::chestConfig.GetConfigByID(curChestId);
    const std::vector<ChestItem> items = chest ? chest->itemList : std::vector<ChestItem>();
    // Has to equal the number of prizes: the rays and the prize rows are placed separately, both
    // by RayEndPosition with their count. A chest without a config gives an empty list and no
    // rays.
    room->rayCount = static_cast<int>(items.size());
    itemList->Show(items,
                   [](ChestPrize& prize, const ChestItem& item) { prize.slot->ShowAward(item.itemId, item.count); });
}

void ChestWindow::OnOpenBtnClick() {
    const int keyId = ChestManager::GetChestKeyIdByChestId(curChestId);
    if (UserInfo::GetItemNum(curChestId) <= 0) {
        MessageBox::ShowTypeMessage(TextConfigType::NotEnoughBaoXiang);
        return;
    }
    if (UserInfo::GetItemNum(keyId) > 0) {
        UserInfo::chestManager->SendOpenChestReq(curChestId, UntilHidden(&ChestWindow::OnOpenChestDone));
        return;
    }
    const int cost = UserInfo::chestManager->GetDiamondCostByChestKeyId(keyId);
    // The funds are checked when the purchase goes ahead, not when the question appears. The cost
    // is the one quoted in the question.
    const auto buyKey = [this, keyId, cost] {
        if (!CheckFunds(CurrencyType::Diamond, cost)) return;
        UserInfo::chestManager->SendBuyChestKeyReq(keyId, UntilHidden(&ChestWindow::OnBuyChestKeyDone));
    };
    TipOption::Ask(Format(ChestText::BuyChestKeyNotice, cost, TextManger::GetItemNameByItemId(keyId)), buyKey);
}

void ChestWindow::OnBuyChestKeyDone(BuyChestKeyState result) {
    switch (result) {
        case BuyChestKeyState::Success: break;
        case BuyChestKeyState::DiamondNotEnough: SimpleTip::ShowTip(TextManger::DiamondNotEnough); return;
        default: SimpleTip::ShowTip(TextManger::DataError); return;
    }
    // The bought key is not used at once; the player has to tap the open button again.
    SimpleTip::ShowTip(ChestText::BuyChestKeySucc);
    UserInfo::chestManager->SendChestInfoReq(nullptr, false);
}

void ChestWindow::OnOpenChestDone(const OpenChestModel& model) {
    switch (model.result) {
        case OpenChestState::Success: break;
        case OpenChestState::TheChestNotInBag: SimpleTip::ShowTip(ChestText::TheChestNotInBag); return;
        case OpenChestState::ChestKeyNotEnough: SimpleTip::ShowTip(ChestText::ChestKeyNotEnough); return;
        default: SimpleTip::ShowTip(TextManger::DataError); return;
    }
    UserInfo::chestManager->SendChestInfoReq(nullptr, false);
    // Another chest may have been selected since the request, so the window returns to the one in
    // the reply. Rotate relies on the ray count this sets.
    InitUI(model.chestId);
    m_highlightRoutine.Stop();
    m_highlightRoutine = StartRoutine(Rotate(model));
}

// Moves the highlight around the prizes. Each round takes twice as long as the previous one; the last one stops at the
// drawn prize.
Routine ChestWindow::Rotate(OpenChestModel model) {
    static constexpr float RoundDurations[] = {0.5f, 1, 2, 4};
    // The model is a copy because the coroutine runs on after the handler's reference has ended.
    // With 8 prizes a step lasts 0.5 / 8 = 0.0625 s in the first round and 4 / 8 = 0.5 s in the
    // last.
    const int prizeIndex = ChestManager::GetAwardItemIdx(model.chestId, model.awardItemId, model.awardItemCount);
    const int count = room->rayCount;
    clickShelter->SetActive(true);
    for (const float roundSeconds : RoundDurations) {
        for (int ray = 0; ray < count; ++ray) {
            HighlightPrize(ray);
            // Leaves before the wait, with the drawn prize still highlighted. An index that
            // matches no ray lets the last round run to its end.
            if (roundSeconds == RoundDurations[3] && ray == prizeIndex) break;
            co_await Seconds(roundSeconds / static_cast<float>(count));
        }
    }
    clickShelter->SetActive(false);
    openBtn->SetActive(true);
    const AwardViewModel award(AwardViewType::Item, model.awardItemCount, std::to_string(model.awardItemId));
    MainCityManager::Open<RewardView>("", AwardViewModel::List{award});
}

// Keeps the painted ray and the prize widgets in step. No row matches -1, so it restores normal
// size and full opacity and brings the button back.
void ChestWindow::HighlightPrize(int ray) {
    room->highlightedRayIndex = ray;
    openBtn->SetActive(ray < 0);
    for (int i = 0; i < itemList->Count(); ++i) {
        const bool isHighlighted = i == ray;
        const ChestPrize& prize = *itemList->Row(i);
        GameObject* slot = prize.slot->gameObject;
        // Scales the slot inside the row, because the scale of the row itself belongs to
        // LayOutRows.
        slot->localScale = glm::vec3(glm::vec2(isHighlighted ? 1.3f : 1), 1);
        slot->Get<Widget>()->SetAlpha(ray < 0 || isHighlighted ? 1 : 0.5f);
        prize.highlightGlow->enabled = isHighlighted;
    }
}

// --- Widget templates of this window

static constexpr float PrizeSize = 82, PrizeCountHeight = 26;

static const Template<ChestPrize> chestPrize("Prefabs/UI/ChestPrize", [](ChestPrize& prize, Layout& ui) {
    ui.Size(PrizeSize, PrizeSize + PrizeCountHeight);
    prize.slot = ui.Add<ItemAwardSlot>(Flow{.width = PrizeSize, .gap = 0, .crossAlign = Align::Middle}, [&] {
        // prize.slot is assigned only after this lambda has run, so the parts are attached through
        // the object being built.
        GameObject* slotObj = ui.Here();
        ui.Sprite(PrizeSize, PrizeSize);
        slotObj->GetOrAdd<ItemAwardSlot>()->icon = ui.Last()->Get<Sprite>();
        prize.highlightGlow = ui.Glow(ui.Last()->Get<Sprite>());
        slotObj->Get<ItemAwardSlot>()->numLb = ui.Label(22, PrizeSize, Theme::TextOnDark);
        slotObj->Get<ItemAwardSlot>()->numLb->alignment = Label::Alignment::Middle;
    });
    prize.slot->tipDisplay = prize.slot->gameObject->Add<ItemTipDisplay>();
});

// Scales the prizes down if there are too many for the arc.
glm::vec2 ChestPrizes::LayOutRows(bool movesRows) const {
    for (int i = 0; i < Count() && movesRows; ++i) {
        const glm::vec2 position = ChestRoom::RayEndPosition(i, Count());
        // The first two prizes are measured because the arc is tightest at its ends. With 14
        // prizes they are about 71 apart, which gives a scale of 71 / 90 = 0.79.
        const float slotDistance =
            Count() > 1 ? glm::distance(ChestRoom::RayEndPosition(0, Count()), ChestRoom::RayEndPosition(1, Count()))
                        : PrizeSize;
        const float scale = std::min(1.0f, slotDistance / (PrizeSize + 8));
        GameObject* row = RowObject(i);
        // Lowered by half the height of the count, so that the picture and not the whole row is
        // centred on the end of the ray.
        row->localPosition = {position.x, position.y - PrizeCountHeight / 2, 0};
        row->localScale = {scale, scale, 1};
    }
    return size;
}

// The tap areas repeat the numbers in ChestRoom::Draw: 440 between chests, and widths of 350 in
// the middle and 214 at the sides. Change them together, or taps will miss the painted chests.
static ChestWindow::ChestSlot BuildChestSlot(Layout& ui, int side) {
    const bool isMiddle = side == 0;
    const float x = 440 * static_cast<float>(side);
    ChestWindow::ChestSlot chestSlot;
    ui.At(x, isMiddle ? -120 : -150, [&] {
        chestSlot.chestObj = ui.Add<Widget>(isMiddle ? 350 : 214, isMiddle ? 190 : 130)->gameObject;
        chestSlot.chestObj->name = side < 0 ? "leftChest" : isMiddle ? "chosenChest" : "rightChest";
    });
    ui.At(x, -244, [&] {
        ui.Row({.gap = 8}, [&] {
            chestSlot.chestCountLb = ui.Label(26, 86, Theme::TextOnDark);
            chestSlot.chestCountLb->alignment = Label::Alignment::Right;
            ui.Space(20);
            chestSlot.keyIcon = ui.Add<ChestKeyIcon>(36, 36);
            chestSlot.keyCountLb = ui.Label(26, 78, Theme::TextOnDark);
        });
    });
    return chestSlot;
}

static const Template<ChestWindow> chestWindow("Prefabs/UI/ChestWindow", [](ChestWindow& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        window.room = ui.Add<ChestRoom>(Screen::Full, Screen::Full);
        ui.At(-588, 270, [&] { ui.VerticalText("宝箱", 60, Theme::TextOnDark); });
        ui.At(0, 0, [&] {
            window.itemList = ui.Add<ChestPrizes>(1200, 640);
            window.itemList->rowPath = "Prefabs/UI/ChestPrize";
        });
        for (int side = -1; side <= 1; ++side) window.chestSlots[side + 1] = BuildChestSlot(ui, side);
        ui.At(0, -310, [&] {
            window.openBtn = ui.Button("", 320, 72);
            ui.Name("openBtn");
            window.canOpenGlow = ui.Glow(window.openBtn);
            ui.InFrontOf(window.openBtn, 0, 0, [&] {
                ui.Row({.gap = 24}, [&] {
                    ui.Text("开 启", 34);
                    window.chestKeyIconInBtn = ui.Add<ChestKeyIcon>(48, 48);
                });
            });
        });
        ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);
        ui.At(0, 0, [&] {
            window.clickShelter = ui.Add<Widget>(Screen::Full, Screen::Full)->gameObject;
            ClickListener::Of(window.clickShelter);
        });
    });
});
