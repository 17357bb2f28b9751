#pragma once
#include <array>
#include <string>

#include "platform/scene/Component.h"

class EffectController;

// Charges that one skill of a fighter stores and another one uses up, shown as balls above his head.
class ChargeElect : public Component {
public:
    void Init(const std::string& effectPrefix, int maximum);  // one effect per charge: effectPrefix + 1, 2, 3
    void Charge();
    int Consume();  // resets the charges and returns how many there were
    int CurCharge() const { return _curEnerge; }
    bool IsMax() const { return _curEnerge >= _maxCharge; }

private:
    void ShowBalls();

    int _maxCharge = 0;
    int _curEnerge = 0;
    std::array<EffectController*, 3> _effectBalls{};
};
