#include "platform/program/ShapeCheck.h"

#include <glm/geometric.hpp>
#include <map>
#include <typeinfo>

#include "platform/base/Format.h"
#include "platform/program/Program.h"
#include "platform/services/Device.h"
#include "platform/ui/UIRoot.h"

namespace {

struct Area {
    glm::vec2 place{0}, size{0};
};

std::map<const Widget*, Area> DrawnWidgets() {
    std::map<const Widget*, Area> drawn;
    for (const Ui::Shown& shown : Ui::All()) {
        const bool isContainer = typeid(*shown.widget) == typeid(Widget) || typeid(*shown.widget) == typeid(Panel);
        if (!isContainer && shown.alpha > 0.05f && shown.IsInSight())
            drawn[shown.widget] = {shown.place, shown.widget->size};
    }
    return drawn;
}

}  // namespace

std::vector<std::string> FindUnstableLayout() {
    constexpr float Tolerance = 1;
    const std::map<const Widget*, Area> before = DrawnWidgets();
    const Device::Size own = Device::ScreenSize();
    for (const Device::Size& shape : {Device::Size{1680, 720}, Device::Size{1280, 960}, own}) {
        Device::SetScreenSize(shape.width, shape.height);
        Program::Frame(0);
        Ui::All();
    }
    const std::map<const Widget*, Area> after = DrawnWidgets();
    std::vector<std::string> moved;
    for (const auto& [widget, area] : before) {
        const auto found = after.find(widget);
        if (found == after.end()) continue;
        const glm::vec2 way = found->second.place - area.place, growth = found->second.size - area.size;
        if (glm::length(way) + glm::length(growth) < Tolerance) continue;
        moved.push_back(Format("{0} moved by ({1:0.#}, {2:0.#}) and grew by ({3:0.#}, {4:0.#})",
                               Ui::PathOf(widget->gameObject), way.x, way.y, growth.x, growth.y));
    }
    return moved;
}
