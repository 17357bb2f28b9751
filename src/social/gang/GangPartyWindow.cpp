/*
 * Shows two feasts side by side, each with its host, a countdown and a button to open or join it.
 * PreShow requests the feasts, and the window opens only when the reply isn't a refusal.
 * UpdateDisplay then copies each feast into its PartyItem and starts the countdowns. Clicks go
 * through GangManager, which reloads the feasts after a success, so the window only has to redraw;
 * after a refusal it loads them itself. A countdown that runs out also triggers a reload.
 */
#include "social/gang/GangPartyWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "platform/base/Format.h"
#include "platform/base/Text.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangTexts.h"
#include "social/gang/scenery/FeastTable.h"

void PartyItem::Show(const GangParty& newParty) {
    // The old countdown reads party on every pass, so it is stopped before party is replaced. Show
    // doesn't start a new one; that is left to ShowTimeLb.
    StopRoutines("countdown");
    party = newParty;
    // PartyNames and PartyDescs are indexed by the type itself, whereas GangPartyTypes is indexed
    // by the type minus 1.
    const int typeIndex = static_cast<int>(party.type);
    const auto& feastConfigs = ConfigManager::gangPartyConfig;
    const GangPartyConfig* config = feastConfigs.GetConfigByType(party.type);
    nameLb->text = TextManger::PartyNames[typeIndex];
    descLb->text = Format(TextManger::PartyDescs[typeIndex], feastConfigs.GetOpenAwardByType(party.type),
                          feastConfigs.GetJoinAwardByType(party.type));
    price->Show(IconData::DiamondIcon, config ? config->diamondCost : 0);
    // At most one button is visible: opening for a closed feast, joining for another member's open
    // feast, and neither for a feast that the player hosts.
    openBtn->SetActive(!party.IsOpen());
    joinBtn->SetActive(party.IsOpen() && party.lordId != UserInfo::RoleId);
    const bool canJoin = UserInfo::gangManger->CanJoinFeastToday(party.type);
    joinBtn->Get<Button>()->SetText(canJoin ? "入席" : "今日已赴宴");
    joinBtn->Get<Button>()->SetReady(canJoin);
    // Set after the button's visibility and readiness, because the glow takes its state from the
    // button.
    joinGlow->enabled = joinBtn->Get<Button>()->IsActionAvailable();
    timeLb->gameObject->SetActive(party.IsOpen());
    hostIcon->gameObject->SetActive(party.IsOpen());
    hostIcon->text = Text::Substring(party.nickName, 0, 1);
}

void PartyItem::ShowTimeLb() {
    // The name must match the one that Show stops, or countdowns would pile up with each update.
    if (party.IsOpen()) StartRoutine(CountDown(), "countdown");
}

Routine PartyItem::CountDown() {
    while (party.IsOpen()) {
        timeLb->text = EngineUtils::FormatTimeToHour(party.RemainingSeconds());
        co_await Seconds(1);
    }
    // The item returns to its closed look at once, from the data it already has; the window then
    // asks the server for the current state.
    Show(party);
    onFeastEnded();
}

float PartyItem::RemainingFraction() const {
    const GangPartyConfig* config = ConfigManager::gangPartyConfig.GetConfigByType(party.type);
    // Converts hours to seconds: a continueTime of 2 gives 7200, so 1800 remaining seconds are a
    // fraction of 0.25. Without a config the duration is 0, and the check below avoids dividing by
    // it.
    const float duration = config ? config->continueTime * 3600 : 0;
    return duration > 0 ? std::clamp(static_cast<float>(party.RemainingSeconds()) / duration, 0.0f, 1.0f) : 0;
}

// --- The window with both feasts

void GangPartyWindow::Init() {
    // Needs the items that BuildFeast creates. The handlers capture the item's pointer, not its
    // feast, so a click uses whatever feast the item holds at that moment.
    for (PartyItem* item : partyItemList) {
        OnClick(item->openBtn, {this, [this, item] { OnOpenBtnClickInItem(*item); }});
        OnClick(item->joinBtn, {this, [this, item] { OnJoinBtnClickInItem(*item); }});
        item->onFeastEnded = {this, &GangPartyWindow::OnFeastEnded};
    }
    FullScreenWindow::Init();
}

void GangPartyWindow::PreShow() {
    UserInfo::gangManger->SendGangPartyInfoReq(UntilHidden(&GangPartyWindow::OnFeastsLoaded));
}

void GangPartyWindow::OnFeastsLoaded() {
    // Calls the base class's Show directly, as the data has just arrived. Reloads of a window that
    // is already open come through here too.
    if (!ShowRefusal(UserInfo::gangManger->gangPartyInfoModel.result)) FullScreenWindow::Show();
}

void GangPartyWindow::OnFeastEnded() {
    // A countdown can end after the window was closed; the next PreShow loads the feasts anyway.
    if (!IsShown()) return;
    UserInfo::gangManger->SendGangPartyInfoReq(UntilHidden(&GangPartyWindow::OnFeastsLoaded), nullptr, false);
}

void GangPartyWindow::UpdateDisplay() {
    for (const GangParty& party : UserInfo::gangManger->gangPartyInfoModel.gangPartyList) {
        // Types count from 1, so type 2 belongs to item 1. The subtraction is unsigned: type 0
        // wraps to a huge index, which the size check rejects.
        const auto itemIndex = static_cast<size_t>(party.type) - 1;
        if (itemIndex < partyItemList.size()) partyItemList[itemIndex]->Show(party);
    }
    // Runs after the loop because Show stops the countdowns.
    for (PartyItem* item : partyItemList) item->ShowTimeLb();
}

void GangPartyWindow::Hide() {
    for (PartyItem* item : partyItemList) item->Hide();
    FullScreenWindow::Hide();
}

// The server also checks the price: only it knows whether the player has already hosted a feast today, and says so
// first.
void GangPartyWindow::OnOpenBtnClickInItem(const PartyItem& item) {
    UserInfo::gangManger->SendOpenGangPartyReq(item.party.type, UntilHidden(&GangPartyWindow::OpenGangPartyDone));
}

void GangPartyWindow::OnJoinBtnClickInItem(const PartyItem& item) {
    UserInfo::gangManger->SendJoinGangPartyReq(item.party.type, item.party.partyId,
                                               UntilHidden(&GangPartyWindow::JoinGangPartyDone));
}

void GangPartyWindow::OpenGangPartyDone(OpenGangPartyModel opened) {
    if (ShowRefusal(opened.result)) return PreShow();  // reload: the state on the server has changed
    SimpleTip::ShowTip(Format(TextManger::GangPartyOpenSuccess, opened.awardCount,
                              TextManger::GangPartyTypes[static_cast<int>(opened.type) - 1]));
    // No request is needed here: GangManager has already tried to reload the feasts before this
    // callback.
    UpdateDisplay();
}

void GangPartyWindow::JoinGangPartyDone(JoinGangPartyModel joined) {
    if (ShowRefusal(joined.result)) return PreShow();
    SimpleTip::ShowTip(Format(TextManger::GangPartyJoinSuccess, joined.joinAwardCount,
                              TextManger::GangPartyTypes[static_cast<int>(joined.type) - 1]));
    UpdateDisplay();
}

// --- Widgets of the window

static void BuildFeast(GangPartyWindow& window, Layout& ui, GangPartyType type) {
    auto* item = ui.Here()->Add<PartyItem>();
    window.partyItemList.push_back(item);
    // Set before any reply arrives, because the paintings below receive the item and may be drawn
    // before it has a feast.
    item->party.type = type;
    const auto addPainting = [&](void (*drawFunction)(Painter&, const PartyItem&)) {
        auto* painting = ui.Add<Painting>(640, Screen::Full);
        // Captures by value because the painting is drawn after BuildFeast has returned, when
        // references to its locals would dangle.
        painting->paint = [item, drawFunction](Painter& painter) { drawFunction(painter, *item); };
        painting->isDark = true;
    };
    ui.At(0, 0, [&] { addPainting(FeastTable::DrawRoom); });
    // Added between the room and the table, so that the host sits behind the table.
    ui.At(0, 172, [&] { item->hostIcon = ui.Piece(120); });
    ui.At(0, 0, [&] { addPainting(FeastTable::DrawTable); });
    ui.At(0, 312, [&] { item->nameLb = ui.CenteredLabel(34, 210, Ink::Light); });
    ui.At(0, 272, [&] { item->timeLb = ui.CenteredLabel(27, 210, Theme::TextOnDark); });
    ui.At(0, -192, [&] {
        item->descLb = ui.Paragraph(20, 500, 84);
        item->descLb->color = Theme::TextOnDark;
    });
    ui.At(0, -296, [&] { item->openBtn = ui.Button("", 260, 76, Style::Jade); });
    ui.InFrontOf(item->openBtn, 0, 0, [&] {
        ui.Row({.gap = 18}, [&] {
            ui.Text("开启", 32, Theme::TextOnDark);
            ui.Background(Skin::Note, {.height = 44, .padding = 8, .crossAlign = Align::Middle},
                          [&] { item->price = ui.Amount(28, 25); });
        });
    });
    // Takes the same place as the opening button, which works because Show never activates both.
    ui.At(0, -296, [&] { item->joinBtn = ui.Button("入席", 260, 76); });
    item->joinGlow = ui.Glow(item->joinBtn);
    item->joinBtn->Get<Button>()->label->fontSize = 34;
    item->openBtn->name = "openBtn" + std::to_string(static_cast<int>(type));
    item->joinBtn->name = "joinBtn" + std::to_string(static_cast<int>(type));
}

static const Template<GangPartyWindow> gangPartyWindow("Prefabs/UI/GangPartyWindow", [](GangPartyWindow& window,
                                                                                        Layout& ui) {
    ui.FullScreen();
    ui.Land();
    // The halves are 640 wide and centred at -320 and 320, so they meet at 0. They must be built
    // in the order of their types, since UpdateDisplay finds an item by its position in the list.
    ui.At(-320, 0, [&] { ui.Stack(640, Screen::Full, [&] { BuildFeast(window, ui, GangPartyType::Power); }); });
    ui.At(320, 0, [&] { ui.Stack(640, Screen::Full, [&] { BuildFeast(window, ui, GangPartyType::Gold); }); });
    ui.At(0, 0, [&] {
        // Added after both halves so that it covers the seam between them, 26 units to each side.
        auto* pillar = ui.Add<Painting>(52, Screen::Full);
        pillar->paint = FeastTable::DrawPillar;
        pillar->isDark = true;
        ui.InFrontOf(pillar->gameObject, 0, 140, [&] { ui.VerticalText("帮派盛宴", 40, Ink::Light); });
    });
    ui.CornerButtons(window.closeBtn);
});
