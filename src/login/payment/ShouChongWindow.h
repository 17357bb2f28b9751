#pragma once

#include "app/ui/FullScreenWindow.h"

// The window with the gift for the first payment, and a button that opens the payment window.
class ShouChongWindow : public FullScreenWindow {
public:
    Label* descLb = nullptr;
    GameObject* chargeBtn = nullptr;

    void Init() override;
    void UpdateDisplay() override;

private:
    void ClickOnCharge();
};
