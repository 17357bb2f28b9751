#pragma once

#include "platform/ui/Panel.h"

// The top of a scene's interface: 1280 x 720 units with the origin in the middle of the screen. A panel that hangs
// elsewhere (the toasts, which outlive scenes) is drawn as well.
class UIRoot : public Panel {
public:
    static constexpr float Width = 1280;
    static constexpr float Height = 720;

    static UIRoot* Create();   // for scene functions
    static UIRoot* Current();  // of the current scene, or null

    UIRoot() { size = {Width, Height}; }
    void OnEnable() override;
    void OnDisable() override;
};

namespace Ui {

// Draws everything of the interface.
void Draw(Painter& painter);

// What is seen at a moment, lowest first; also what a tap can meet.
struct Shown {
    Widget* widget = nullptr;
    glm::vec2 place{0};  // of its middle on the screen
    float degrees = 0;
    glm::vec2 scale{1};
    float alpha = 1;
    glm::vec2 clipMin{-1e6f}, clipMax{1e6f};

    struct Area {
        glm::vec2 from{0}, to{0};
        bool IsEmpty() const { return from.x >= to.x || from.y >= to.y; }
    };
    Area Visible() const;  // what the clip leaves of it
    bool Covers(glm::vec2 point) const;
    // Whether any of it can be seen in the area that clips it; what it draws may reach beyond its size by the slack.
    bool IsInSight(float slack = 0) const;
};
std::vector<Shown> All();

glm::vec2 PlaceOf(const GameObject* object);  // of its middle, in interface units

}  // namespace Ui
