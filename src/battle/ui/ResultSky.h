#pragma once
#include <vector>

#include "platform/ui/Mesh.h"
#include "platform/ui/Widget.h"

class Tween;

// The background of the result screen: a sunset over water, whose sun becomes the seal with the result.
class ResultSky : public Widget {
public:
    // Duration of the opening animation in seconds. Taps are ignored until then, since the player may still be tapping
    // skill buttons.
    static constexpr float OpeningSeconds = 1.5f;
    GameObject* leaveTip = nullptr;  // shown when a tap can leave the screen

    void AddFadingText(GameObject* textObj);  // adds a text that fades in once the sky covers the fight
    void Begin(bool isVictory);
    bool IsOpeningFinished() const { return m_elapsedSeconds >= OpeningSeconds; }
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    void DrawSeal(Painter& painter) const;

    std::vector<Tween*> m_textTweens;
    bool m_isVictory = true;
    float m_elapsedSeconds = 0;
    Mesh m_clouds, m_hills, m_shore;
};
