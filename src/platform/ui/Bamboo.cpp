#include "platform/ui/Bamboo.h"

#include <cmath>

#include "platform/base/Numbers.h"

static Mesh PaintSlip(glm::vec2 size, int seed) {
    constexpr float Gap = 5;
    const float half = size.x / 2, top = size.y / 2, bottom = -top;
    Mesh mesh;
    mesh.Add(Ink::Gradient(
        {{-half - Gap, top - 3}, {half + Gap, top - 3}, {half + Gap, bottom + 3}, {-half - Gap, bottom + 3}},
        Color::Bytes(110, 78, 44), Color::Bytes(88, 60, 36)));
    constexpr int Strips = 6;
    for (int i = 0; i <= Strips; ++i) {  // cylindrical shading, lit from the left
        const float across = -1 + 2 * static_cast<float>(i) / Strips, lit = across + 0.3f;
        const float light = std::exp(-lit * lit * 2.2f);
        const int here =
            mesh.Add({across * half, top}, Color::Mix(Color::Bytes(176, 140, 78), Color::Bytes(240, 216, 160), light));
        mesh.Add({across * half, bottom}, Color::Mix(Color::Bytes(158, 120, 64), Color::Bytes(228, 200, 140), light));
        if (i > 0) mesh.Quad(here - 2, here, here + 1, here - 1);
    }
    for (int i = 0; i < 6; ++i) {
        const glm::vec2 at(half * (-0.85f + 1.7f * Ink::SeededRandom(seed, i)),
                           top - 20 - 0.56f * size.y * Ink::SeededRandom(seed + 50, i));
        mesh.Add(Ink::Line({at, at - glm::vec2(0, 60 + 80 * Ink::SeededRandom(seed + 70, i))}, 1.3f,
                           Color::Bytes(140, 100, 50, 90), 0.2f, 0.2f));
    }
    for (const float y : {top - 26, top - 32, bottom + 142, bottom + 136}) {
        Ink::Polyline cord;
        for (int i = 0; i <= 8; ++i) {
            const float part = static_cast<float>(i) / 8;
            cord.emplace_back((part - 0.5f) * (size.x + Gap + 2), y + 2.2f * std::sin(part * 2 * Pi));
        }
        mesh.Add(Ink::Line(cord, 4, Color::Bytes(112, 34, 28)));
    }
    return mesh;
}

void Bamboo::Draw(Painter& painter) {
    if (m_mesh.IsEmpty() || m_made != seed) m_mesh = PaintSlip(size, seed);
    m_made = seed;
    painter.Draw(m_mesh);
}
