/*
 * A pause menu that its owner sets up once with Init and then opens with Show. Any of its buttons
 * closes it again after running the action.
 */
#pragma once
#include <functional>

#include "platform/scene/Component.h"

class PauseGameMenu : public Component {
public:
    // Needs the buttons from the template, and leaves the menu hidden.
    void Init(bool withRestart, std::function<void()> onQuit, std::function<void()> onResume,
              std::function<void()> onRestart);
    void Show() { gameObject->SetActive(true); }
    void Hide() { gameObject->SetActive(false); }

    // Set by the widget template.
    GameObject* resumeBtn = nullptr;
    GameObject* restartBtn = nullptr;
    GameObject* quitBtn = nullptr;

private:
    void Bind(GameObject* button, std::function<void()> action);
};
