#pragma once

#include "platform/ui/Backcloth.h"

// The money tree before the sun, over the whole screen: it bears a coin for each exchange that is left today, and a
// long bough from which those of this visit hang. An exchange shakes coins down; luck shakes all of it.
class MoneyTree : public Backcloth {
public:
    int left = 0, most = 1;

    static glm::vec2 Hook(int number);  // on the long bough

    void Shake(bool isLucky);
    void Rest();  // nothing lies below it

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    void DrawCoins(Painter& painter, float sway) const;
    void DrawShower(Painter& painter, float seconds) const;

    double m_shaken = -100;
    bool m_isLucky = false;
    int m_heap = 0;  // coins at its foot
};
