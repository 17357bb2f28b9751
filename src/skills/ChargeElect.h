#pragma once
#include <array>
#include <string>

#include "platform/scene/Component.h"

class EffectController;

// Charges that one skill of a fighter stores and another spends, seen as balls above his head.
class ChargeElect : public Component {
public:
    void Init(const std::string& effectPrefix, int maximum);  // begins without any
    void Charge();
    int Consume();  // how many there were
    int CurCharge() const { return _curEnerge; }
    bool IsMax() const { return _curEnerge >= _maxCharge; }

private:
    void ShowBalls();

    int _maxCharge = 0;
    int _curEnerge = 0;
    std::array<EffectController*, 3> _effectBalls{};
};
