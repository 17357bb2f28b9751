/*
 * Passes health on to a progress bar, given as an amount with its maximum or as a ready fraction.
 */
#pragma once
#include "platform/ui/Controls.h"

class HPBar : public Component {
public:
    ProgressBar* bar = nullptr;

    void SetAmount(int cur, int max) { bar->Set(static_cast<float>(cur), static_cast<float>(max)); }
    void SetAmount(float fraction) { bar->Set(fraction); }
};
