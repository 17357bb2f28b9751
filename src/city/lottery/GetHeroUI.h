#pragma once
#include "platform/ui/Ui.h"

// A panel with one button that leads on. Nothing shows it yet.
class GetHeroUI : public Component {
public:
    GameObject* confirmBtn = nullptr;

    void Show(Handler<> onConfirm);

private:
    void OnCreate() override;
    void OnConfirm(GameObject*);

    Handler<> onConfirmAction;
};
