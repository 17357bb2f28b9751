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

struct Drawn {
    const std::type_info* type;
    glm::vec2 place, size;
    std::string path;

    // Compares the look instead of the object, since the rows of a list are reused for other items.
    bool LooksLike(const Drawn& other) const {
        constexpr float Tolerance = 1;
        const auto isNear = [](glm::vec2 one, glm::vec2 two) {
            const glm::vec2 apart = glm::abs(one - two);
            return std::max(apart.x, apart.y) < Tolerance;
        };
        return *type == *other.type && isNear(place, other.place) && isNear(size, other.size);
    }
};

std::vector<Drawn> DrawnWidgets() {
    std::vector<Drawn> drawn;
    for (const Ui::Shown& shown : Ui::InFrontOfBackground()) {
        const std::type_info& type = typeid(*shown.widget);
        const bool isContainer = type == typeid(Widget) || type == typeid(Panel);
        if (isContainer || shown.alpha < 0.05f || !shown.IsInSight()) continue;
        if (shown.widget->gameObject->GetAbove<Follower>()) continue;  // placed by the scene, not by the layout
        drawn.push_back({&type, shown.place, shown.widget->size, Ui::PathOf(shown.widget->gameObject)});
    }
    return drawn;
}

}  // namespace

std::vector<std::string> FindUnstableLayout() {
    // A reply that arrives meanwhile would change what is shown.
    constexpr int Patience = 500;  // milliseconds
    for (int waited = 0; Http::Left() > 0 && waited < Patience; ++waited) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Program::Frame(0);
    }
    Program::Frame(0);
    const std::vector<Drawn> before = DrawnWidgets();
    const Device::Size own = Device::ScreenSize();
    for (const Device::Size& shape : {Device::Size{1680, 720}, Device::Size{1280, 960}, own}) {
        Device::SetScreenSize(shape.width, shape.height);
        Program::Frame(0);
        Ui::All();
    }
    const std::vector<Drawn> after = DrawnWidgets();
    std::vector<std::string> lost;
    for (const Drawn& widget : before) {
        if (std::ranges::any_of(after, [&](const Drawn& other) { return widget.LooksLike(other); })) continue;
        lost.push_back(Format("{0} at ({1:0.#}, {2:0.#}), {3:0.#} x {4:0.#}", widget.path, widget.place.x,
                              widget.place.y, widget.size.x, widget.size.y));
    }
    return lost;
}
