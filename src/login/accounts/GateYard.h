#pragma once

#include "platform/ui/Backcloth.h"

// The heroes have gathered before the gate, and one place in their middle is free: what lies behind the login. While
// somebody writes, the yard is empty and calm.
class GateYard : public Backcloth {
public:
    Component* start = nullptr;  // the panel that begins the game; the heroes are there with it

    bool isEmpty = false;  // nobody else has come

    static constexpr float Horizon = -22;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    float m_here = 1;  // 0 when the heroes have left
    double m_last = 0;
};

// The board of a place: black, hemmed with gold.
class GoldBoard : public Widget {
public:
    bool isLit = false;      // the one of last time
    bool hasArrow = false;   // leads to others
    bool isHanging = false;  // on two nails
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
};
