/*
 * Finds widgets whose layout doesn't survive a change of the screen's shape. It lists what is
 * drawn, leads the screen through two other shapes back to the original one, lists again and
 * reports the widgets of the first list that have no counterpart in the second. The frames in
 * between last zero seconds, so that a difference comes from the layout and not from a running
 * animation.
 */
#include "platform/program/ShapeCheck.h"

#include <algorithm>
#include <chrono>
#include <glm/common.hpp>
#include <thread>
#include <typeinfo>

#include "platform/base/Format.h"
#include "platform/program/Program.h"
#include "platform/services/Device.h"
#include "platform/services/Http.h"
#include "platform/ui/Follower.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/UIRoot.h"

namespace {

// Holds copies of what is needed for the comparison and the report, because the widget may be gone
// or reused by the time of the second list. The type pointer stays valid, as type information
// lives until the program ends.
struct DrawnWidget {
    const std::type_info* type;
    glm::vec2 position, size;
    std::string path;

    // Compares the look instead of the object, since the rows of a list are reused for other items.
    bool LooksLike(const DrawnWidget& other) const {
        constexpr float Tolerance = 1;
        const auto isSamePosition = [](glm::vec2 one, glm::vec2 two) {
            const glm::vec2 difference = glm::abs(one - two);
            // Both axes must differ by less than one unit: an offset of (0.6, 0.9) still counts as
            // the same place, (1, 0) doesn't.
            return std::max(difference.x, difference.y) < Tolerance;
        };
        return *type == *other.type && isSamePosition(position, other.position) && isSamePosition(size, other.size);
    }
};

std::vector<DrawnWidget> DrawnWidgets() {
    std::vector<DrawnWidget> drawn;
    for (const Ui::VisibleWidget& visible : Ui::WidgetsInFrontOfBackground()) {
        const std::type_info& type = typeid(*visible.widget);
        // Compares the exact dynamic type, so widgets of classes derived from Widget or Panel are
        // still listed.
        const bool isContainer = type == typeid(Widget) || type == typeid(Panel);
        if (isContainer || visible.alpha < 0.05f || !visible.IsInClip()) continue;
        if (visible.widget->gameObject->FindInAncestors<Follower>())
            continue;  // placed by the scene, not by the layout
        drawn.push_back({&type, visible.position, visible.widget->size, Ui::PathOf(visible.widget->gameObject)});
    }
    return drawn;
}

}  // namespace

std::vector<std::string> FindUnstableLayout() {
    // A reply that arrives meanwhile would change what is shown.
    constexpr int MaxWaitMilliseconds = 500;
    // Replies are taken in by the poll that runs with the frames, so sleeping alone wouldn't
    // reduce the number of pending requests. After 500 rounds the check goes on regardless.
    for (int waited = 0; Http::PendingRequestCount() > 0 && waited < MaxWaitMilliseconds; ++waited) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Program::Frame(0);
    }
    Program::Frame(0);
    const std::vector<DrawnWidget> before = DrawnWidgets();
    const Device::Size originalSize = Device::ScreenSize();
    // The original size must come last: the second list is compared at this size, and the device
    // is left as it was found.
    for (const Device::Size& screenSize : {Device::Size{1680, 720}, Device::Size{1280, 960}, originalSize}) {
        Device::SetScreenSize(screenSize.width, screenSize.height);
        Program::Frame(0);
        Ui::VisibleWidgets();
    }
    const std::vector<DrawnWidget> after = DrawnWidgets();
    std::vector<std::string> unstableWidgets;
    for (const DrawnWidget& widget : before) {
        // A widget that appears only in the second list isn't reported.
        if (std::ranges::any_of(after, [&](const DrawnWidget& other) { return widget.LooksLike(other); })) continue;
        unstableWidgets.push_back(Format("{0} at ({1:0.#}, {2:0.#}), {3:0.#} x {4:0.#}", widget.path, widget.position.x,
                                         widget.position.y, widget.size.x, widget.size.y));
    }
    return unstableWidgets;
}
