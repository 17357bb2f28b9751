#include "player/lord/LordLvUpWindow.h"

#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "config/texts/TextConfig.h"
#include "player/UserInfo.h"
#include "player/beasts/BeastPainting.h"

void LordLvUpWindow::Show(const LordLvUpInfo&, const LordLvUpInfo& curInfo) {
    LordIcon->name = "icon_" + std::to_string(UserInfo::lordInfo->TypeId);
    newLv->text = std::to_string(curInfo.lv);
    newStrength->text = std::to_string(curInfo.strengthMax);
    const BeastConfig* beast = curInfo.anyNewBeast ? curInfo.beastConfig : nullptr;
    beastObj->SetActive(beast != nullptr);
    if (beast) {
        beastIcon->Show(beast);
        beastName->text = TextManger::GetBeastName(beast->type);
        beastDesc->text = ConfigManager::textConfig.GetConfigByID(beast->descId);
    }
    Layout::Arrange(gameObject);
    tween->Restart();
    Show();
}

void LordLvUpWindow::Hide() {
    Destroy(gameObject);
}

static const Template<LordLvUpWindow> lordLevelUpWindow("Prefabs/UI/LordLevelUpWindow", [](LordLvUpWindow& window,
                                                                                           Layout& ui) {
    ui.Window(window, "主公升级", 600, 395);
    window.tween = ui.Here()->Add<TweenScale>();
    window.tween->from = glm::vec3(0.6f);
    window.tween->ease = Tween::Ease::Overshoot;
    // It comes over a result that any tap leaves, so any tap closes it as well.
    for (GameObject* part : {window.blackTween->gameObject, ui.Here()->Parent()})
        OnClick(part, {&window, &LordLvUpWindow::ClickOnClose});
    ui.Row({.gap = 30, .align = Align::Middle, .fill = true}, [&] {
        window.LordIcon = ui.Picture(140, 160);
        ui.Column({.gap = 14}, [&] {
            ui.Row([&] {
                ui.Text("主公等级", 24, Theme::Soft);
                window.newLv = ui.Label(34, 80, Theme::Good);
            });
            ui.Row([&] {
                ui.Text("体力上限", 24, Theme::Soft);
                window.newStrength = ui.Label(34, 80, Theme::Good);
            });
        });
    });
    window.beastObj = ui.Field({.padding = 12, .fill = true}, [&] {
        ui.Row([&] {
            ui.Stack(170, 116,
                     [&] { ui.At(0, -10, [&] { window.beastIcon = BeastPainting::Make(ui, 170, 100, 17); }); });
            ui.Column({.gap = 8, .align = Align::Middle}, [&] {
                ui.Row([&] {
                    ui.Text("新神兽", 18, Theme::Soft);
                    window.beastName = ui.Label(22);
                });
                window.beastDesc = ui.Paragraph(18, 330, 48);
            });
        });
    });
});
