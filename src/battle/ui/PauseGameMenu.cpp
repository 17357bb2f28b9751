/*
 * Connects the pause menu's buttons to the caller's actions and builds its layout. A click runs
 * the action, if there is one, and then closes the menu.
 */
#include "battle/ui/PauseGameMenu.h"

#include "platform/ui/Layout.h"

void PauseGameMenu::Init(bool withRestart, std::function<void()> onQuit, std::function<void()> onResume,
                         std::function<void()> onRestart) {
    Bind(quitBtn, std::move(onQuit));
    Bind(resumeBtn, std::move(onResume));
    // Set both ways, so that a later Init can bring the button back. Without a restart, onRestart
    // is ignored.
    restartBtn->SetActive(withRestart);
    if (withRestart) Bind(restartBtn, std::move(onRestart));
    Hide();
}

void PauseGameMenu::Bind(GameObject* button, std::function<void()> action) {
    const auto onButtonClick = [this, action = std::move(action)] {
        // An empty action is allowed: the button then just closes the menu.
        if (action) action();
        Hide();
    };
    OnClick(button, {this, onButtonClick});
}

static const Template<PauseGameMenu> pauseMenu("Prefabs/UI/PauseGameMenu", [](PauseGameMenu& menu, Layout& ui) {
    ui.FullScreen();
    ui.Panel(60, [&] {
        ui.Sheet({.width = 420, .gap = 26, .padding = 40, .crossAlign = Align::Middle}, [&] {
            ui.Title("歇马片刻", 30);
            menu.resumeBtn = ui.Button("继续战斗", 260, 62);
            menu.restartBtn = ui.Button("重新开战", 260, 56, Style::Plain);
            menu.quitBtn = ui.Button("鸣金收兵", 260, 56, Style::Plain);
        });
    });
});
