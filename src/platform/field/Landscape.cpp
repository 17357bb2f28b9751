#include "platform/field/Landscape.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>

#include "platform/base/Numbers.h"
#include "platform/field/Piece.h"
#include "platform/scene/Time.h"
#include "platform/ui/Ink.h"
#include "platform/ui/Screen.h"

namespace {

constexpr float Overlap = 2;  // between neighbouring areas, so that no gap shows while the camera shakes

// A stroke that is thin at both ends.
void Stroke(Painter& painter, glm::vec2 from, glm::vec2 to, float width, const Color& color) {
    const glm::vec2 middle = glm::mix(from, to, 0.4f);
    painter.Line(from, middle, 0, width, color);
    painter.Line(middle, to, width, 0, color);
}

}  // namespace

Landscape::Landscape(Painter& painterToUse, const Camera& camera) : painter(painterToUse), m_camera(camera) {
    const GameObject& eye = *camera.gameObject;
    m_right = eye.Right(), m_up = eye.Up(), m_ahead = eye.Forward();
    m_flat = {-m_right.z, 0, m_right.x};
    m_height = eye.Position().y;
    m_way = glm::dot(eye.Position(), m_right);
    m_units = camera.UnitsPerMeter(1);
    horizon = ToScreen(0, 0, 1e5f).y;
    time = Time::IdleTime();
    m_corner = Screen::Half();
}

// Projects a point, given by its offset to the side, its height and its distance; z of the result is the distance.
glm::vec3 Landscape::ToScreen(float aside, float height, float distance) const {
    const glm::vec3 way = m_right * aside + m_flat * distance + glm::vec3(0, height - m_height, 0);
    const float ahead = std::max(glm::dot(way, m_ahead), 0.5f);
    return {glm::dot(way, m_right) * m_units / ahead, glm::dot(way, m_up) * m_units / ahead, ahead};
}

void Landscape::Sky(Color top, Color low) {
    const float height = m_corner.y - horizon + Overlap;
    painter.Box({0, m_corner.y - height / 2}, {2 * m_corner.x, height}, 0, top, low);
}

void Landscape::Light(glm::vec2 place, float radius, Color disc, Color shine) {
    place.y += horizon;
    painter.Ellipse(place, glm::vec2(radius * 3.6f), shine.Faded(0.6f), shine.WithAlpha(0));
    painter.Ellipse(place, glm::vec2(radius * 1.7f), shine, shine.WithAlpha(0));
    painter.Ellipse(place, glm::vec2(radius), disc, disc);
}

void Landscape::Clouds(float above, Color color, int seed) {
    const float drift = time * 3 + m_way * 0.8f;
    for (int i = 0; i < 11; ++i) {
        const float length = 180 + 320 * Ink::SeededRandom(seed, i);
        constexpr float Lane = Screen::Largest.x + 600;
        const float x =
            std::fmod(Ink::SeededRandom(seed + 1, i) * Lane + drift * (0.5f + Ink::SeededRandom(seed + 2, i)), Lane);
        const glm::vec2 place(Lane / 2 - x,
                              horizon + above + 45 * static_cast<float>(i % 3) + 20 * Ink::SeededRandom(seed + 3, i));
        if (std::abs(place.x) > m_corner.x + length) continue;
        for (int strand = 0; strand < 3; ++strand) {
            const float part = Ink::SeededRandom(seed + 4, 3 * i + strand);
            const glm::vec2 from = place + glm::vec2(-length * (0.3f + 0.4f * part), 6.0f * static_cast<float>(strand));
            Stroke(painter, from, from + glm::vec2(length * (0.6f + 0.5f * part), 4 - 8 * part),
                   5 + 9 * Ink::SeededRandom(seed + 5, 3 * i + strand), color);
        }
    }
}

float Landscape::Outline(const Ridge& ridge, float x) const {
    const float at = (x * ridge.distance / m_units + m_way) / ridge.width;
    const auto crag = [&](float place, int octave) {  // noise: smooth for soft hills, with sharp peaks for crags
        const float wave = 0.5f + 0.5f * Ink::Wave(ridge.seed * 7 + octave, place);
        return glm::mix(wave, 1 - std::abs(2 * wave - 1), ridge.rough);
    };
    const float outline = 0.62f * crag(at, 0) + 0.26f * crag(at * 2.3f, 1) + 0.12f * crag(at * 5.9f, 2);
    const float middle = std::clamp(std::abs(x) / 420, 0.0f, 1.0f);
    return outline * glm::mix(1.0f, middle * middle, ridge.valley);
}

void Landscape::Hills(const Ridge& ridge, Color top, Color foot, Color outline) {
    constexpr float Step = 10;
    const float base = ToScreen(0, 0, ridge.distance).y, scale = ridge.height * m_units / ridge.distance;
    const float edge = std::ceil(m_corner.x / Step) * Step;
    float left = base + scale * Outline(ridge, -edge);
    for (float x = -edge; x < edge; x += Step) {
        const float right = base + scale * Outline(ridge, x + Step);
        const std::array<glm::vec2, 4> edge = {{{x, left + 1}, {x + Step, right + 1}, {x + Step, right}, {x, left}}};
        painter.Fan(edge, std::array{top.WithAlpha(0), top.WithAlpha(0), top, top});
        const std::array<glm::vec2, 4> slope = {{{x, left}, {x + Step, right}, {x + Step, base}, {x, base}}};
        painter.Fan(slope, std::array{top, top, foot, foot});
        if (outline.a > 0) painter.Line({x, left}, {x + Step, right}, 1.6f, 1.6f, outline);
        left = right;
    }
    if (outline.a == 0) return;
    // Lines that run down from the peaks.
    const float spacing = 0.22f * ridge.width, way = m_corner.x * ridge.distance / m_units;
    for (int i = static_cast<int>(std::floor((m_way - way) / spacing)); static_cast<float>(i) * spacing < m_way + way;
         ++i) {
        const float x = ((static_cast<float>(i) + 0.7f * Ink::SeededRandom(ridge.seed, i)) * spacing - m_way) *
                        m_units / ridge.distance;
        const float top = scale * Outline(ridge, x), lean = Outline(ridge, x + 12) > Outline(ridge, x) ? -1 : 1;
        if (top < 24) continue;
        const float fall = top * (0.2f + 0.4f * Ink::SeededRandom(ridge.seed + 1, i));
        const glm::vec2 from(x, base + top - 3), bend = from + glm::vec2(lean * fall * 0.12f, -fall * 0.5f);
        painter.Line(from, bend, 1.8f, 1.3f, outline.Faded(0.5f));
        painter.Line(bend, bend + glm::vec2(lean * fall * 0.26f, -fall * 0.5f), 1.3f, 0, outline.Faded(0.5f));
    }
}

void Landscape::Ground(Color far, Color near) {
    const float half = (horizon + m_corner.y) / 2;
    const Color middle = Color::Mix(far, near, 0.6f);
    painter.Box({0, horizon - half / 2}, {2 * m_corner.x, half}, 0, far, middle);
    painter.Box({0, (half + Overlap) / 2 - m_corner.y}, {2 * m_corner.x, half + Overlap}, 0, middle, near);
}

void Landscape::Strokes(Color color, float length, int seed) {
    constexpr float Step = 1.17f;
    int row = m_corner.y > Screen::Smallest.y / 2 ? -2 : 0;  // a tablet shows more ground in front
    for (float distance = 12 * std::pow(Step, static_cast<float>(row)); distance < 90; distance *= Step, ++row) {
        const float spacing = distance * 0.34f;
        const float half = m_corner.x * distance / m_units + length;
        for (int i = static_cast<int>(std::floor((m_way - half) / spacing)); i * spacing < m_way + half; ++i) {
            const float part = Ink::SeededRandom(seed + row, i), own = Ink::SeededRandom(seed + row + 100, i);
            const float aside = (static_cast<float>(i) + part) * spacing - m_way;
            const glm::vec3 from = ToScreen(aside, 0, distance * (1 + 0.14f * own));
            const float reach = length * (0.4f + own) * m_units / from.z;
            Stroke(painter, {from.x, from.y}, {from.x + reach, from.y}, std::max(1.2f, 60 * (0.5f + part) / from.z),
                   color.Faded(0.35f + 0.65f * own));
        }
    }
}

void Landscape::Glitter(float x, Color color) {
    for (int i = 0; i < 26; ++i) {
        const float down = 4 + 0.32f * static_cast<float>(i * i);
        const float half =
            (18 + 70 * Ink::SeededRandom(1, i)) * (0.8f + 0.2f * std::sin(time * 2 + static_cast<float>(i)));
        const float place = x + 50 * (Ink::SeededRandom(2, i) - 0.5f);
        Stroke(painter, {place - half, horizon - down}, {place + half, horizon - down},
               1.5f + 0.13f * static_cast<float>(i), color.Faded(1 - static_cast<float>(i) / 26));
    }
}

void Landscape::Rings(Color color) {
    for (const Piece* piece : Piece::All()) {
        if (piece->Rides() || !m_camera.Shows(piece->gameObject->layer)) continue;
        glm::vec3 place = piece->SeenAt();
        const float lift = std::max(place.y, 0.0f);
        place.y = 0;
        const glm::vec3 foot = m_camera.ToScreen(place);
        if (foot.z < m_camera.nearest) continue;
        const float unit = piece->Width() * m_units / foot.z;
        for (int ring = 0; ring < 2; ++ring) {
            const float age = std::fmod(
                time * 0.4f + 0.5f * static_cast<float>(ring) + 0.37f * static_cast<float>(piece->Id()), 1.0f);
            painter.Ring({foot.x, foot.y}, glm::vec2(1, 0.22f) * unit * (0.5f + 0.4f * age), 1.6f,
                         color.Faded(std::sin(Pi * age) / (1 + lift)));
        }
    }
}

void Landscape::Mist(float distance, float height, Color color) {
    const float low = ToScreen(0, 0, distance).y, top = low + height * m_units / distance;
    painter.Box({0, (low + top) / 2}, {2 * m_corner.x, top - low}, 0, color.WithAlpha(0), color);
    painter.Box({0, low - (top - low) / 4}, {2 * m_corner.x, (top - low) / 2}, 0, color, color.WithAlpha(0));
}

void Landscape::Along(const Row& row, const std::function<void(int)>& paint) {
    const float half = m_corner.x * row.distance / m_units + 1.5f * row.spacing;
    for (int i = static_cast<int>(std::floor((m_way - half - row.shift) / row.spacing));
         static_cast<float>(i) * row.spacing + row.shift < m_way + half; ++i) {
        const float scattered = static_cast<float>(i) + row.scatter * (Ink::SeededRandom(41, i) - 0.5f);
        const glm::vec3 foot = ToScreen(scattered * row.spacing + row.shift - m_way, 0, row.distance);
        painter.Push({foot.x, foot.y}, 0, glm::vec2(m_units / foot.z));
        paint(i);
        painter.Pop();
    }
}

void Landscape::Fall(const Falling& what, Color color) {
    const glm::vec2 screen = Screen::Size(), room = screen + 60.0f;
    // The count is for a 16:9 screen. Larger ones get more particles, so that they are equally dense.
    const int count = static_cast<int>(
        std::lround(static_cast<float>(what.count) * screen.x * screen.y / (Screen::Smallest.x * Screen::Smallest.y)));
    for (int i = 0; i < count; ++i) {
        const float near = 0.5f + Ink::SeededRandom(31, i);  // particles near the camera are larger and faster
        glm::vec2 place =
            glm::vec2(Ink::SeededRandom(32, i), Ink::SeededRandom(33, i)) * room + what.speed * near * time;
        place.x += what.sway * std::sin(time * (1 + Ink::SeededRandom(34, i)) + 6 * Ink::SeededRandom(35, i)) -
                   m_way * 8 * near;
        place -= room * glm::floor(place / room);
        place -= room / 2.0f;
        const float size = what.size * near;
        if (what.streaks)
            painter.Line(place, place + what.speed * 0.035f * near, 0, size, color.Faded(near / 1.5f));
        else
            painter.Ellipse(place, {size, size * (0.6f + 0.4f * std::abs(std::sin(time * 2 + static_cast<float>(i))))},
                            color, color.Faded(0.5f));
    }
}

void Place::Add(Paint behind, Paint before) {
    const auto add = [](const char* name, Paint paint, int order) {
        auto* place = GameObject::With<Place>(name);
        place->m_paint = paint;
        place->order = order;
        place->gameObject->layer = Layer;
    };
    add("Place", behind, -100);
    if (before) add("Air", before, 100);
}

void Place::PaintSeen(Painter& painter, const Camera& camera) {
    Landscape landscape(painter, camera);
    m_paint(landscape);
}
