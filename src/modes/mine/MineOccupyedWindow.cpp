/*
 * Presents a mine that the player has just occupied: its room, title and yield per hour. Show
 * fills the widgets that the template at the end has created and then opens the window. The button
 * either hands the mine to onSetDefence or, if that is unset, closes the window.
 */
#include "modes/mine/MineOccupyedWindow.h"

#include "app/texts/TextManger.h"
#include "config/modes/MineConfig.h"
#include "modes/mine/MineInfo.h"
#include "modes/mine/MineRoom.h"
#include "modes/mine/scenery/Rock.h"

void MineOccupyedWindow::OnCreate() {
    FullScreenWindow::OnCreate();
    OnClick(setDefenceBtn, {this, &MineOccupyedWindow::OnClickSet});
}

void MineOccupyedWindow::Show(const std::shared_ptr<MineInfo>& info) {
    m_mine = info;
    // Without a config there is no type or yield to show, so the window doesn't open at all.
    if (!info || !info->config) return;
    room->Show(*info);
    titleLb->text = TextManger::GetMineTitle(info->config->type);
    output->Show(std::to_string(info->config->outPutTypeId), info->config->outPutPerHour);
    Show();
}

void MineOccupyedWindow::OnClickSet(GameObject* button) {
    if (!onSetDefence) {
        ClickOnClose(button);
        return;
    }
    // Hides first, so that this window is already gone when the callback opens whatever comes
    // next.
    Hide();
    onSetDefence(m_mine);
}

// Rays of light behind the mine.
class VictoryGlow : public Widget {
public:
    // Takes half the size as the light's radii: 1150 by 760 gives 575 by 380.
    void Draw(Painter& painter) override { Ink::DrawLight(painter, {0, 0}, size / 2.0f, Ink::Light.Faded(0.75f)); }
};

static const Template<MineOccupyedWindow> mineOccupyedWindow(
    "Prefabs/UI/MineOccupyedWindow", [](MineOccupyedWindow& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            ui.At(0, 0, [&] { ui.Add<DeepRock>(Screen::Full, Screen::Full); });
            ui.At(0, 20, [&] { ui.Add<VictoryGlow>(1150, 760); });
            ui.At(0, 290, [&] { ui.Text(TextManger::OccupySuccess, 62, Ink::Light); });
            // The room comes after the glow, which therefore lies behind it.
            ui.At(0, 20, [&] { window.room = MineRoom::Make(ui, 560); });
            ui.At(-126, 26, [&] { ui.Flag("占", 216); });
            ui.At(0, -206, [&] {
                ui.Background(Skin::Note, {.height = 56, .padding = 14}, [&] {
                    ui.Row({.gap = 18}, [&] {
                        window.titleLb = ui.Label(26, 190, Theme::TextOnDark);
                        ui.Text("每小时", 22, Color::Bytes(206, 188, 160));
                        window.output = ui.Amount(36, 28);
                    });
                });
            });
            ui.At(0, -292, [&] { window.setDefenceBtn = ui.Button("派将驻守", 260, 72); });
            ui.CornerButtons(window.closeBtn);
        });
    });
