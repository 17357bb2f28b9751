/*
 * Announces a new level of the lord, with the old and new level and stamina limit and, if there is
 * one, a new beast. Show with two infos only fills in the content, keeps the view inactive and
 * sets m_isLevelUpUnseen. OnFrame then waits until no reward or swipe result window is shown,
 * starts the animation and opens the window once. Closing destroys the object, so each instance
 * serves a single announcement.
 */
#include "player/lord/LordLvUpWindow.h"

#include <algorithm>

#include "app/GameFactory.h"
#include "app/texts/TextManger.h"
#include "app/ui/AttrDisplay.h"
#include "app/ui/RewardView.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "config/texts/TextConfig.h"
#include "login/accounts/RoleChooseManager.h"
#include "login/accounts/scenery/LordPicture.h"
#include "modes/chapters/SwipeResultWindow.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"
#include "player/beasts/BeastPainting.h"

void LordLvUpWindow::Show(const LordLvUpInfo& preInfo, const LordLvUpInfo& curInfo) {
    lordPicture->isFemale = UserInfo::lordInfo->TypeId == RoleChooseManager::FemaleLordId;
    levelChangeView->Show("主公等级", preInfo.lv, curInfo.lv);
    staminaChangeView->Show("体力上限", preInfo.strengthMax, curInfo.strengthMax);
    // The config counts only if anyNewBeast is set. If it is null despite the flag, the beast
    // panel is hidden as well, so the code below can rely on a valid pointer.
    const BeastConfig* beast = curInfo.anyNewBeast ? curInfo.beastConfig : nullptr;
    beastObj->SetActive(beast != nullptr);
    sunObj->localPosition.y = beast ? 134.0f : 74.0f;  // the sun moves up if a beast is shown below it
    // The lord's picture is a child of the sun, so he moves and shrinks with it. At 0.72 the sun
    // of size 418 appears about 301 wide, which makes room for the panel.
    sunObj->localScale = glm::vec3(beast ? 0.72f : 1.0f);
    if (beast) {
        beastIcon->Show(beast);
        beastName->text = TextManger::GetBeastName(beast->type);
        beastDesc->text = ConfigManager::textConfig.GetConfigByID(beast->descId);
    }
    // The content is ready but stays invisible until OnFrame finds the screen free. The flag tells
    // OnFrame that something is waiting.
    viewObj->SetActive(false);
    m_isLevelUpUnseen = true;
}

void LordLvUpWindow::OnFrame() {
    // The parameter is generic because the two calls pass lists of different window classes, whose
    // elements both convert to FullScreenWindow pointers.
    const auto isAnyOpen = [](const auto& windows) {
        return std::ranges::any_of(windows, [](const FullScreenWindow* window) { return window->IsShown(); });
    };
    // The flag is tested first, so the component searches don't run in every frame once the window
    // has been shown.
    if (!m_isLevelUpUnseen || isAnyOpen(FindComponents<RewardView>()) || isAnyOpen(FindComponents<SwipeResultWindow>()))
        return;
    // Clearing the flag before opening makes this happen once. The tween restarts here rather than
    // in Show with the infos, so the lord's rise isn't spent while the window is still waiting.
    m_isLevelUpUnseen = false;
    tween->Restart();
    Show();
}

void LordLvUpWindow::Hide() {
    // The window is gone after this, so callers must not keep using a pointer to it once it has
    // been closed.
    Destroy(gameObject);
}

// Builds one row with a title, the old value, an arrow and the new value. The texts stay unset
// here, since AttrChangeView::Show supplies them later.
static AttrChangeView* BuildChangeRow(Layout& ui) {
    AttrChangeView* row = nullptr;
    ui.Row({.width = 560, .height = 56}, [&] {
        row = ui.Here()->Add<AttrChangeView>();
        row->titleLb = ui.Label(30, 170, Theme::TextOnDark);
        row->preValue = ui.CenteredLabel(38, 110, Theme::TextOnDark);
        ui.Stack(110, 40, [&] { ui.Arrow({-46, 0}, {46, 0}, 0)->stroke.width = 18; });
        row->curValue = ui.CenteredLabel(46, 120, Color::Bytes(134, 226, 178));
    });
    return row;
}

LordLvUpWindow* GameFactory::CreateLordLvUpWindow() {
    // This is the last part of the path under which the template below is registered, so the two
    // names have to change together.
    return CreateUIOBJ<LordLvUpWindow>("LordLevelUpWindow");
}

static const Template<LordLvUpWindow> lordLevelUpWindow("Prefabs/UI/LordLevelUpWindow", [](LordLvUpWindow& window,
                                                                                           Layout& ui) {
    ui.FullScreen(window, [&] {
        ui.Sprite(Screen::Full, Screen::Full, Skin::Black)->color = Ink::Night;
        window.sunObj = ui.At(0, 74, [&] {
            ui.Stack(418, 418, [&] {
                ui.Sprite(418, 418, Skin::Sun)->color = Color::Bytes(216, 70, 46);
                ui.At(0, -156, [&] {
                    window.lordPicture = ui.Add<LordPicture>(236, 236);
                    window.lordPicture->radius = 118;
                    window.lordPicture->isOnlyChoice = true;
                    // The tween is added to the object that holds the picture, not to the sun, so
                    // the lord rises while the sun stays in place.
                    window.tween = ui.Here()->Add<TweenPosition>();
                });
            });
        });
        ui.At(0, 322, [&] { ui.Text("主公升级", 44, Theme::TextOnDark); });
        ui.At(0, -202, [&] {
            ui.Column({.gap = 8, .crossAlign = Align::Middle}, [&] {
                ui.Lacquer({.width = 610, .gap = 4, .padding = 12, .crossAlign = Align::Middle}, [&] {
                    window.levelChangeView = BuildChangeRow(ui);
                    window.staminaChangeView = BuildChangeRow(ui);
                });
                // The panel is kept as a whole in beastObj, so Show can remove the icon, name and
                // description with one call when there is no new beast.
                window.beastObj = ui.Lacquer({.width = 610, .padding = 14}, [&] {
                    ui.Row({.gap = 16}, [&] {
                        ui.Stack(170, 116, [&] {
                            ui.At(0, -10, [&] { window.beastIcon = BeastPainting::Make(ui, 170, 100, 17); });
                        });
                        ui.Column({.gap = 8, .align = Align::Middle}, [&] {
                            ui.Row([&] {
                                ui.Text("新神兽", 20, Ink::Gold);
                                window.beastName = ui.Label(28, Theme::TextOnDark);
                            });
                            window.beastDesc = ui.Paragraph(20, 370, 56);
                        });
                    });
                });
            });
        });
        ui.CornerButtons(window.closeBtn);
    });
    // The level-up window opens over battle results, which a tap anywhere closes, so a tap anywhere closes it as well.
    // Taps while it appears were meant for the window before.
    OnClick(window.viewObj, {&window, [&window](GameObject* tappedObject) {
                                 if (!window.tween->IsRunning()) window.ClickOnClose(tappedObject);
                             }});
    window.viewObj->Add<HarmlessArea>();
    window.tween->from = {0, -330, 0};
    // This equals the offset at which the picture is laid out above, so the lord rises by 174,
    // from -330 to -156, and settles in his normal place. Change both values together.
    window.tween->to = {0, -156, 0};
    window.tween->seconds = 0.5f;
    window.tween->ease = Tween::Ease::Overshoot;
});
