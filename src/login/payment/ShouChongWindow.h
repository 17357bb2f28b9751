#pragma once

#include "app/ui/FullScreenWindow.h"

// The gift that the first payment brings by mail, and the way to the payments.
class ShouChongWindow : public FullScreenWindow {
public:
    Label* descLb = nullptr;
    GameObject* chargeBtn = nullptr;

    void Init() override;
    void UpdateDisplay() override;

private:
    void ClickOnCharge(GameObject*);
};
