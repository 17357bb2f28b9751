#pragma once
#include "player/items/FormularWindow.h"

// What the next stage of a piece of the lord's equipment is made of. The piece itself is one of the materials: he wears
// it, so it isn't counted.
class LordUpStageWindow : public FormularWindow {
protected:
    bool CheckCanCompound() const override;
    void OnCompoundBtn() override;
    void UpdateDisplay() override;
};
