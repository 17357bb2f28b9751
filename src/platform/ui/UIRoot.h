#pragma once

#include <string>

#include "platform/ui/Panel.h"
#include "platform/ui/Screen.h"

// The root of a scene's interface, as large as the screen, with the origin in its centre. Panels outside of it, such as
// the toasts that outlive scenes, are drawn as well.
class UIRoot : public Panel {
public:
    static UIRoot* Create();   // creates the root; for functions that build a scene
    static UIRoot* Current();  // root of the current scene's interface, or null

    UIRoot() { size = Screen::Size(); }
    void OnEnable() override;
    void OnDisable() override;
};

namespace Ui {

// Arranges everything that has changed. Draw and VisibleWidgets do so first; tests call it before they read positions.
void Arrange();
// Draws the complete interface.
void Draw(Painter& painter);

// A visible widget, with its position on the screen. Also used to find the target of a tap.
struct VisibleWidget {
    Widget* widget = nullptr;
    glm::vec2 position{0};  // centre of the widget on the screen
    float degrees = 0;
    glm::vec2 scale{1};
    float alpha = 1;
    int depth = 0;  // depth of the panels in this layer
    glm::vec2 clipMin{-1e6f}, clipMax{1e6f};

    struct Area {
        glm::vec2 min{0}, max{0};
        bool IsEmpty() const { return min.x >= max.x || min.y >= max.y; }
    };
    Area VisibleArea() const;  // the part of the widget inside the clip
    bool ContainsPoint(glm::vec2 point) const;
    // Whether any part is inside the clip; margin extends the widget's size.
    bool IsInClip(float margin = 0) const;
};
std::vector<VisibleWidget> VisibleWidgets();
const std::vector<VisibleWidget>& LastDrawnWidgets();  // the widgets of the last Draw; valid until an object changes

glm::vec2 PositionOf(const GameObject* object);  // centre of an object on the screen, in interface units
// The names of an object and its ancestors up to topmost, such as "UI Root/view/Button", for error messages.
std::string PathOf(const GameObject* object, const GameObject* topmost = nullptr);

}  // namespace Ui
