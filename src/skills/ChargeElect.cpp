/*
 * Counts charges from zero up to a maximum and mirrors the count in effect balls, which ShowBalls
 * brings into line after each change. Init must come first, since the maximum is 0 until then and
 * Charge adds nothing.
 */
#include "skills/ChargeElect.h"

#include "app/GameFactory.h"
#include "app/fx/EffectController.h"

void ChargeElect::Init(const std::string& effectPrefix, int maximum) {
    _maxCharge = maximum;
    _curEnerge = 0;
    for (size_t i = 0; i < _effectBalls.size(); ++i) {
        if (Exists(_effectBalls[i])) Destroy(_effectBalls[i]->gameObject);
        _effectBalls[i] = GameFactory::CreateEffect(effectPrefix + std::to_string(i + 1));
        _effectBalls[i]->HideNoReturn();
    }
}

void ChargeElect::Charge() {
    if (!IsMax()) ++_curEnerge;
    ShowBalls();
}

int ChargeElect::Consume() {
    const int charges = std::exchange(_curEnerge, 0);
    ShowBalls();
    return charges;
}

void ChargeElect::ShowBalls() {
    for (size_t i = 0; i < _effectBalls.size(); ++i) {
        EffectController* ball = _effectBalls[i];
        if (!Exists(ball)) continue;
        // With _curEnerge at 2, balls 0 and 1 show and ball 2 is hidden.
        if (static_cast<int>(i) < _curEnerge) {
            if (!ball->gameObject->ActiveSelf()) ball->ShowAt(gameObject);
        } else {
            ball->HideNoReturn();
        }
    }
}
