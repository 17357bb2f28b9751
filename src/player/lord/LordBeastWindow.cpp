/*
 * Shows the lord with the beast from the campaign lineup, next to a page with his beasts and one
 * with his attributes. Show and RequestData both ask for the lineup and draw when the reply
 * arrives. While the window is open, a change of the lord redraws everything, and a change of
 * items or currency redraws just the beast list.
 */
#include "player/lord/LordBeastWindow.h"

#include "app/ui/SideSheet.h"
#include "app/ui/TagMenu.h"
#include "config/texts/TextConfig.h"
#include "player/BeastInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/beasts/BeastInfoWindow.h"
#include "player/beasts/BeastItem.h"
#include "player/fighters/FighterAttrDisplay.h"

void LordBeastWindow::Init() {
    pages->Init({this, &LordBeastWindow::OnPageChange});
    beastInfoWindow->Init();
    SetRule(TextConfigType::BeastRule);
    LordWindow::Init();
}

// Loads the lineup first, since it contains the lord's current beast; the window opens when the reply arrives.
void LordBeastWindow::Show() {
    UserInfo::UpdatePVEZhenRong(UntilHidden(&LordBeastWindow::OnLineupLoaded));
}

void LordBeastWindow::RequestData() {
    UserInfo::UpdatePVEZhenRong(UntilHidden(&LordBeastWindow::UpdateDisplay));
}

void LordBeastWindow::OnLineupLoaded() {
    LordWindow::Show();
    Listen(CustomEventType::Change_LordInfo, &LordBeastWindow::UpdateDisplay);
    Listen(CustomEventType::User_ItemNum_Change, &LordBeastWindow::UpdateBeast);
    Listen(CustomEventType::User_CurrencyNum_Change, &LordBeastWindow::UpdateBeast);
    NotifyGuides();
}

void LordBeastWindow::Hide() {
    beastInfoWindow->Hide();
    LordWindow::Hide();
}

void LordBeastWindow::OnPageChange(int page, int) {
    // Both pages are set on each change, so the previous page doesn't matter.
    beastList->gameObject->SetActive(page == BeastPage);
    attrDisplay->gameObject->SetActive(page == AttrPage);
}

void LordBeastWindow::UpdateDisplay() {
    const auto& beasts = UserInfo::lordInfo->beastMap;
    int horseId = UserInfo::pveZhenRong->CurChooseBeastTypeId;
    // Id 0 means that the lineup has no beast. The first one in the map is then displayed, without
    // being put into the lineup. If the lord has no beasts at all, UpdateLord gets 0.
    if (horseId == 0 && !beasts.empty()) horseId = beasts.begin()->first;
    UpdateLord(horseId);
    UpdateBeast();
    pages->ShowPage();
}

void LordBeastWindow::UpdateBeast() {
    beastList->Show(UserInfo::lordInfo->beastMap, [this](BeastItem& item, const auto& entry) {
        // A copy of the pointer, not a reference into the map: the click handler keeps it, so the
        // beast's data stays alive even if the map changes while the list is on screen.
        const std::shared_ptr<BeastInfo> info = entry.second;
        item.Show(*info);
        OnClick(item.gameObject, {this, [this, info] { OnItem(info); }});
    });
}

void LordBeastWindow::OnItem(const std::shared_ptr<BeastInfo>& info) {
    if (info->Active()) {
        beastInfoWindow->Show(info);
    } else {
        BeastItem::ShowLockReason(*info);
    }
}

static const Template<LordBeastWindow> lordBeastWindow("Prefabs/UI/LordBeastWindow", [](LordBeastWindow& window,
                                                                                        Layout& ui) {
    window.BuildLord(ui);
    // The titles must keep the order of the Page enum, which counts from 1: the first title
    // belongs to BeastPage, the second to AttrPage.
    window.pages = SideSheet::Build(ui, window, {"神兽", "属性"}, [&] {
        window.beastList = ui.List<BeastItem>("Prefabs/UI/BeastItem", 1,
                                              {.width = SideSheet::Width, .height = SideSheet::Height, .gap = 14});
        window.BuildAttributes(ui);
    });
    // Placed outside the side sheet, so the button doesn't belong to either page.
    ui.AtEdge(Align::End, Align::Middle, 524, 290, [&] {
        window.GeneralRuleBtn = ui.Button("?", 36, 36, Style::Plain);
        ui.Name("rule");
    });
    window.beastInfoWindow = ui.Use<BeastInfoWindow>("Prefabs/UI/BeastInfoWindow");
});
