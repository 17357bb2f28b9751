#pragma once

#include "platform/ui/OpaqueBackground.h"

// The background of the gold exchange: a tree with one coin for each exchange left today, and a bough for the slips
// with past results. An exchange shakes coins off the tree; a lucky one shakes off all of them.
class MoneyTree : public OpaqueBackground {
public:
    int remainingExchanges = 0, maxExchanges = 1;

    static glm::vec2 HookPosition(int number);  // position on the bough for the result slip with this number

    void Shake(bool isCrit);
    void ClearFallenCoins();

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    void DrawHangingCoins(Painter& painter, float sway) const;
    void DrawFallingCoins(Painter& painter, float seconds) const;

    double m_lastShakeTime = -100;
    bool m_isCritExchange = false;
    int m_fallenCoinCount = 0;
};
