#pragma once
#include <vector>

#include "platform/ui/Mesh.h"
#include "platform/ui/Widget.h"

class Tween;

// The place after the battle: the day goes down over still water, and its sun becomes the seal of the result.
class ResultSky : public Widget {
public:
    // Seconds in which all is unfolded. Whoever is still casting when he has won sees what it brings before a tap
    // leaves.
    static constexpr float Unfolding = 1.5f;
    GameObject* leaveTip = nullptr;  // where a tap leaves as soon as it was seen

    void AddWords(GameObject* words);  // shown from Begin on, once the sky covers the fight
    void Begin(bool won);
    bool WasSeen() const { return m_age >= Unfolding; }
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    void DrawSeal(Painter& painter) const;

    std::vector<Tween*> m_words;
    bool m_won = true;
    float m_age = 0;
    Mesh m_clouds, m_hills, m_shore;
};
