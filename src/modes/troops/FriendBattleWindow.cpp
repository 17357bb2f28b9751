/*
 * Shows the player's three troops opposite the opponent's, lets the player reorder their own, and
 * hands the resulting order to the caller. Show refreshes the player's lineups, clones them and
 * binds the clone to the set view, so each swap writes to the clone and the caller's order stays
 * as it was. The start button passes that same clone to the stored handler. Init has to run before
 * Show, because the set view records its row positions there and needs them to bind data. The
 * template at the end builds the widgets and links the reorder button to both the window and the
 * set view.
 */
#include "modes/troops/FriendBattleWindow.h"

#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/texts/TextConfig.h"
#include "modes/troops/FriendBattleZhenRong.h"
#include "modes/troops/FriendTroopSetView.h"
#include "platform/ui/Shapes.h"

// Null hides the view and leaves the old row contents in place; the next call with data overwrites
// them and activates the object again.
void FriendTargetZhenRongView::Show(const std::shared_ptr<FriendTargetZhenRong>& zhenRong) {
    gameObject->SetActive(zhenRong != nullptr);
    if (!zhenRong) return;
    ShowRows(TroopItems, zhenRong->TroopInfo, [](TroopRow& row, const auto& entry) {
        const FriendTargetTroop& troop = entry.second;
        row.ShowTroopNumber(troop.TroopIndex);
        row.ShowBeast(troop.BeastId);
        // The rows are kept between calls, so the heroes of the last opponent have to go before
        // the new ones are added.
        row.heroes.clear();
        for (const NetFighterBriefInfo& hero : troop.ShangzhenPlayerList) {
            // A hero whose typeId has no config entry still gets a place in the row with stage,
            // level and star, so the row keeps one entry per hero in the list.
            const FighterConfig* config = ConfigManager::fighterConfig.GetConfigByID(hero.typeId);
            row.heroes.push_back(
                {config ? config->iconName : "", static_cast<int>(hero.curStage), hero.curLv, hero.curStar});
        }
    });
}

// The opponent's side is hidden until Show supplies its data.
void FriendBattleWindow::Init() {
    UserTroopSetView->Init();
    TargetTroopView->Show(nullptr);
    OnClick(changeOrderBtn, {this, &FriendBattleWindow::OnChangeOrderBtn});
    OnClick(startBtn, {this, &FriendBattleWindow::OnStartBtn});
    SetRule(TextManger::GetTextByType(TextConfigType::FriendBattleRuleTitle),
            TextManger::GetTextByType(TextConfigType::FriendBattleRule));
    FullScreenWindow::Init();
}

void FriendBattleWindow::Show(const ZhenRong& userZhenRong, const std::shared_ptr<FriendTargetZhenRong>& targetZhenRong,
                              StartBattle onStartBattle) {
    _onStartBattleAction = std::move(onStartBattle);
    // This changes the troop objects themselves, which the clone shares. Heroes removed here
    // therefore disappear from the caller's lineups too, not only from this window.
    if (userZhenRong) userZhenRong->RefreshTroopHeroes();
    // Swaps go to this copy. Binding the caller's object instead would make a reorder for one
    // battle permanent.
    _userZhenRong = userZhenRong ? userZhenRong->Clone() : nullptr;
    UserTroopSetView->DataBind(_userZhenRong);
    TargetTroopView->Show(targetZhenRong);
    // DataBind has just put the set view back into its display state. The strokes may still be
    // hidden if the window was last closed during a reorder.
    VsSprite->SetActive(true);
    FullScreenWindow::Show();
}

// The state is read after the switch, so the strokes vanish when reordering starts and return when
// it ends.
void FriendBattleWindow::OnChangeOrderBtn() {
    UserTroopSetView->SetSwitch();
    VsSprite->SetActive(!UserTroopSetView->IsInChoose());
}

// A swap is written to the copy as soon as it is made, so the order is current even if the player
// has not ended reordering first.
void FriendBattleWindow::OnStartBtn() {
    _onStartBattleAction(_userZhenRong);
}

namespace {

// Red strokes between the troops that will fight each other, numbered in their order.
class TroopPairings : public Widget {
public:
    // The stroke mesh is built on the first draw and kept. Each row has its own seed (0, 1, 2),
    // and each stroke runs from x = -74 to 74 at the height of its row.
    void Draw(Painter& painter) override {
        if (m_strokes.IsEmpty()) {
            for (int i = 0; i < 3; ++i) {
                const float y = TroopBoard::TroopRowY[i];
                const glm::vec2 strokePath[] = {{-74, y}, {74, y}};
                m_strokes.Add(Ink::PaintStroke(strokePath, {.width = 11, .wetFraction = 1, .seed = i}));
            }
        }
        painter.Draw(m_strokes, Ink::Red);
        constexpr const char* Numbers[] = {"一", "二", "三"};
        for (int i = 0; i < 3; ++i) {
            painter.Push({0, TroopBoard::TroopRowY[i]});
            Skin::DrawSeal(painter, {Numbers[i], Ink::Red, Seal::Shape::Round}, glm::vec2(50));
            painter.Pop();
        }
    }

private:
    Mesh m_strokes;
};

}  // namespace

static const Template<FriendBattleWindow> friendBattleWindow(
    "Prefabs/UI/FriendBattleWindow", [](FriendBattleWindow& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            ui.Add<TroopBoard>(Screen::Full, Screen::Full);
            ui.At(-506, 310, [&] { ui.Text("三军对阵", 50); });
            ui.At(0, 308, [&] { ui.Text("三战两胜", 30); });
            ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);
            window.VsSprite = ui.At(0, 0, [&] { ui.Add<TroopPairings>(); });
            window.UserTroopSetView = FriendTroopSetView::Build(ui, 0);
            ui.At(0, 0, [&] {
                window.TargetTroopView = ui.Here()->Add<FriendTargetZhenRongView>();
                // Rows are added in fighting order: i = 0 is troop 1 at TroopRowY[0]. They stand
                // CenterToRiver to the right of x = 0, mirroring the player's rows, which Build
                // places the same distance to the left.
                for (int i = 0; i < FriendBattleZhenRong::MaxTroopIndex; ++i) {
                    ui.At(TroopRow::CenterToRiver, TroopBoard::TroopRowY[i],
                          [&] { window.TargetTroopView->TroopItems.push_back(TroopRow::Make(ui, i + 1, true)); });
                }
            });
            ui.At(-308, -304, [&] { window.changeOrderBtn = ui.Button("调整顺序", 230, 62, Style::Plain); });
            ui.At(486, -304, [&] { window.startBtn = ui.Button("开 战", 250, 76); });
            // The window handles the clicks, while the set view changes caption, style and enabled
            // state of the same button. The link must exist before the first DataBind, which
            // already uses it.
            window.UserTroopSetView->changeOrderBtn = window.changeOrderBtn->Get<Button>();
        });
    });
