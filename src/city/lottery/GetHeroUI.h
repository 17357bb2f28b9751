#pragma once
#include "platform/ui/Ui.h"

// A panel with a single button to continue. Not used yet.
class GetHeroUI : public Component {
public:
    GameObject* confirmBtn = nullptr;

    void Show(Handler<> onConfirm);

private:
    void OnCreate() override;
    void OnConfirm();

    Handler<> onConfirmAction;
};
