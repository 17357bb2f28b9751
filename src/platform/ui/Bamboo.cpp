/*
 * Builds a slip from gradients and lines as one mesh and keeps it between frames. Draw paints the
 * mesh when there is none yet or when the seed differs from the one last painted. The seed feeds
 * the random grain, while backing, shading and cords depend on the size alone.
 */
#include "platform/ui/Bamboo.h"

#include <cmath>

#include "platform/base/Numbers.h"

static Mesh PaintSlip(glm::vec2 size, int seed) {
    constexpr float Gap = 5;
    const float halfWidth = size.x / 2, top = size.y / 2, bottom = -top;
    Mesh mesh;
    mesh.Add(Ink::Gradient({{-halfWidth - Gap, top - 3},
                            {halfWidth + Gap, top - 3},
                            {halfWidth + Gap, bottom + 3},
                            {-halfWidth - Gap, bottom + 3}},
                           Color::Bytes(110, 78, 44), Color::Bytes(88, 60, 36)));
    constexpr int StripCount = 6;
    // Seven vertex pairs bound six strips. Brightness peaks at stripX = -0.3: pair 2 at -0.33 gets
    // almost 1, pair 6 at the right edge only about 0.02.
    for (int i = 0; i <= StripCount; ++i) {  // cylindrical shading, lit from the left
        const float stripX = -1 + 2 * static_cast<float>(i) / StripCount, lightOffset = stripX + 0.3f;
        const float brightness = std::exp(-lightOffset * lightOffset * 2.2f);
        const int firstVertex = mesh.Add(
            {stripX * halfWidth, top}, Color::Mix(Color::Bytes(176, 140, 78), Color::Bytes(240, 216, 160), brightness));
        mesh.Add({stripX * halfWidth, bottom},
                 Color::Mix(Color::Bytes(158, 120, 64), Color::Bytes(228, 200, 140), brightness));
        // Each pass adds an upper and a lower vertex, so firstVertex - 2 and - 1 are the previous
        // pair.
        if (i > 0) mesh.AddQuad(firstVertex - 2, firstVertex, firstVertex + 1, firstVertex - 1);
    }
    for (int i = 0; i < 6; ++i) {
        const glm::vec2 grainStart(halfWidth * (-0.85f + 1.7f * Ink::SeededRandom(seed, i)),
                                   top - 20 - 0.56f * size.y * Ink::SeededRandom(seed + 50, i));
        mesh.Add(Ink::Line({grainStart, grainStart - glm::vec2(0, 60 + 80 * Ink::SeededRandom(seed + 70, i))}, 1.3f,
                           Color::Bytes(140, 100, 50, 90), 0.2f, 0.2f));
    }
    // Each cord reaches 3.5 beyond both edges, so the cords of slips five units apart overlap by
    // 2. A full sine period brings both ends to the same height, where they meet.
    for (const float y : {top - 26, top - 32, bottom + 142, bottom + 136}) {
        Ink::Polyline cord;
        for (int i = 0; i <= 8; ++i) {
            const float fraction = static_cast<float>(i) / 8;
            cord.emplace_back((fraction - 0.5f) * (size.x + Gap + 2), y + 2.2f * std::sin(fraction * 2 * Pi));
        }
        mesh.Add(Ink::Line(cord, 4, Color::Bytes(112, 34, 28)));
    }
    return mesh;
}

void Bamboo::Draw(Painter& painter) {
    if (m_mesh.IsEmpty() || m_meshSeed != seed) m_mesh = PaintSlip(size, seed);
    m_meshSeed = seed;
    painter.Draw(m_mesh);
}
