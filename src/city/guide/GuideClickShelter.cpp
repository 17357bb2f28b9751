#include "city/guide/GuideClickShelter.h"

#include <cmath>
#include <vector>

#include "platform/base/Numbers.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Ink.h"
#include "platform/ui/UIRoot.h"

// The upper right corner of the blocked area, outside of every screen.
static constexpr glm::vec2 Far = Screen::Smallest;

void GuideClickShelter::OnCreate() {
    for (Widget*& part : m_cover) {
        part = GameObject::With<Widget>(&part == m_cover.data() ? "shelter" : "side", gameObject);
        ClickListener::Of(part->gameObject);
    }
    m_light = GameObject::With<Widget>("guideLight", gameObject);
    Close();
}

static void Lay(Widget& part, glm::vec2 from, glm::vec2 to) {
    part.size = glm::max(to - from, glm::vec2(0));
    part.gameObject->localPosition = glm::vec3((from + to) * 0.5f, 0);
}

void GuideClickShelter::Close() {
    m_area = {};
    for (Widget* part : m_cover) Lay(*part, {}, {});
    Lay(*m_cover[0], -Far, Far);
    Lay(*m_light, -Far, Far);
}

void GuideClickShelter::Open(glm::vec2 middle, glm::vec2 half, bool takesTaps) {
    Close();
    m_area = {middle, half};
    if (!takesTaps) return;
    const glm::vec2 from = middle - half, to = middle + half;
    Lay(*m_light, from, to);
    Lay(*m_cover[0], {-Far.x, to.y}, Far);
    Lay(*m_cover[1], -Far, {Far.x, from.y});
    Lay(*m_cover[2], {-Far.x, from.y}, {from.x, to.y});
    Lay(*m_cover[3], {to.x, from.y}, {Far.x, to.y});
}

static constexpr float Radius = 12, Border = 4;  // rounded corners of the highlighted area, and the space inside them

void GuideClickShelter::Draw(Painter& painter) {
    if (m_area.half == glm::vec2(0)) return;
    painter.Push(m_area.middle);
    Ink::DrawGlow(painter, (m_area.half + Border) * 2.0f, Radius, 16);
    painter.Pop();
}

void GuideDarkness::Draw(Painter& painter) {
    if (IsActive()) m_area = shelter->Highlighted();
    const Color dark = Ink::Night.Faded(0.62f);
    if (m_area.half == glm::vec2(0)) {
        painter.Box({0, 0}, Far * 2.0f, 0, dark);
        return;
    }
    constexpr float Light = 84;
    const glm::vec2 middle = m_area.middle, half = m_area.half + Border;

    // Gradient from the light to the dark area around the target.
    constexpr int Steps = 8;  // segments per rounded corner
    const glm::vec2 straight = glm::max(half - Radius, glm::vec2(0));
    std::vector<glm::vec2> inner, outer;
    for (int corner = 0; corner < 4; ++corner) {
        const glm::vec2 side(corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1);
        for (int i = 0; i <= Steps; ++i) {
            const float angle = Pi / 2 * (static_cast<float>(corner) + static_cast<float>(i) / Steps);
            const glm::vec2 way(std::cos(angle), std::sin(angle));
            inner.push_back(middle + side * straight + way * Radius);
            outer.push_back(middle + side * straight + way * (Radius + Light));
        }
    }
    const Color light = Ink::Light.Faded(0.3f);
    const size_t count = inner.size();
    for (size_t i = 0; i < count; ++i) {
        const size_t next = (i + 1) % count;
        painter.Fan(std::array{inner[i], inner[next], outer[next], outer[i]}, std::array{light, light, dark, dark});
    }
    const glm::vec2 reach = straight + Radius + Light;
    for (int corner = 0; corner < 4; ++corner) {
        const glm::vec2 side(corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1);
        std::vector<glm::vec2> fan{middle + side * reach};
        for (int i = 0; i <= Steps; ++i) fan.push_back(outer[static_cast<size_t>(corner) * (Steps + 1) + i]);
        painter.Fan(fan, std::vector(fan.size(), dark));
    }
    const auto fill = [&](glm::vec2 from, glm::vec2 to) {
        const std::array corners{from, glm::vec2(to.x, from.y), to, glm::vec2(from.x, to.y)};
        if (from.x < to.x && from.y < to.y) painter.Fan(corners, std::array{dark, dark, dark, dark});
    };
    const glm::vec2 from = middle - reach, to = middle + reach;
    fill({-Far.x, to.y}, Far);
    fill(-Far, {Far.x, from.y});
    fill({-Far.x, from.y}, {from.x, to.y});
    fill({to.x, from.y}, {Far.x, to.y});
}
