/*
 * Paints the three characters of the title as handwriting from the stroke data below. The first
 * Draw builds one mesh for the whole title and colours its points; later calls reuse it. So
 * characterPositions, fontSize and mistTop must be set before the first Draw, and a later change
 * to them has no effect. From then on only the written share of the mesh changes, which follows
 * the time since OnCreate.
 */
#include "app/scenes/GameName.h"

#include <algorithm>

#include "platform/scene/Time.h"
#include "platform/ui/Handwriting.h"

namespace {

// A Chinese character as a list of brush strokes, in the order of writing.
using CharacterStrokes = std::vector<Ink::BrushStroke>;

// The 13 strokes are built at the first call and kept. The first two numbers of a point are its
// position around the character's centre, with y upwards: the left half has mostly negative x, and
// the last stroke runs down from y = 26 to -66.
const CharacterStrokes& QunStrokes() {  // the character 群
    static const CharacterStrokes strokes{
        // left half of the character: 君
        {{{-42, 36, 1},
          {-37, 30, 8},
          {-24, 32.5f, 6.5f},
          {-12, 36, 7},
          {-5, 36, 11},
          {-5, 29, 10},
          {-8, 12, 7.5f},
          {-10, 3, 6}},
         0.12f},
        {{{-54, 17, 1}, {-48, 10.5f, 9}, {-26, 15, 6}, {-4, 20.5f, 7.5f}, {3, 21, 10}, {7, 16, 3}}, 0.38f, 0.5f},
        {{{-40, 0, 1}, {-35, -5, 7}, {-22, -2.5f, 5.5f}, {-10, 0, 7.5f}, {-6, -3, 3}}, 0.1f},
        {{{-26, 37, 2}, {-22, 31, 10}, {-24, 10, 9.5f}, {-29, -11, 9}, {-39, -31, 6.5f}, {-54, -46, 0.8f}},
         0.55f,
         0.35f},
        {{{-34, -14, 1}, {-30, -19, 8}, {-27, -34, 7.5f}, {-25, -47, 8}, {-24, -52, 4}}, 0.1f},
        {{{-31, -17, 2},
          {-26, -18.5f, 6.5f},
          {-14, -15.5f, 6},
          {-5, -13.5f, 10.5f},
          {-4, -20, 9.5f},
          {-7, -33, 7.5f},
          {-9, -41, 6}},
         0.1f},
        {{{-25, -42, 5}, {-18, -41.5f, 6.5f}, {-8, -39.5f, 7.5f}, {-3, -42, 3}}, 0.1f},
        // right half of the character: 羊
        {{{5, 48, 1}, {9, 42, 8}, {15, 34, 11}, {18, 27, 5}}, 0.1f},
        {{{37, 53, 2}, {40, 47, 11}, {34, 36, 8}, {24, 24, 1.5f}}, 0.3f},
        {{{2, 24, 1}, {8, 17.5f, 8.5f}, {24, 21, 6}, {40, 25.5f, 9}, {46, 22, 3}}, 0.3f},
        {{{6, 5, 1}, {12, -0.5f, 7.5f}, {25, 2.5f, 5.5f}, {38, 6, 8}, {43, 3, 3}}, 0.1f},
        {{{-5, -13, 1}, {3, -20, 10}, {22, -16, 6.5f}, {42, -10.5f, 8.5f}, {52, -9, 12}, {58, -15, 2}}, 0.5f, 0.5f},
        {{{23, 26, 3}, {26, 19, 10}, {25.5f, -6, 9}, {25, -30, 10.5f}, {24.5f, -48, 9}, {23, -66, 1}}, 0.6f, 0.5f},
    };
    return strokes;
}

// The three strokes before the lower half form the grass radical on top, and five more form 央.
// Since the list is in the order of writing, moving a stroke also changes the animation.
const CharacterStrokes& YingStrokes() {  // the character 英
    static const CharacterStrokes strokes{
        {{{-47, 32, 1}, {-40, 25, 10}, {-14, 29, 6.5f}, {16, 34.5f, 8}, {37, 38, 12}, {45, 32, 2}}, 0.45f, 0.5f},
        {{{-25, 51, 1}, {-19, 45, 10}, {-16, 31, 8.5f}, {-12, 16, 4}}, 0.12f},
        {{{16, 58, 1}, {20, 51, 11.5f}, {15, 35, 8}, {8, 19, 1.5f}}, 0.3f},
        // lower half of the character: 央
        {{{-35, 13, 1}, {-30, 6, 9}, {-27, -8, 8.5f}, {-24, -18, 7}}, 0.1f},
        {{{-30, 6, 3},
          {-24, 6, 6.5f},
          {0, 10, 6},
          {22, 14.5f, 8},
          {30, 14, 13},
          {29, 5, 11},
          {25, -8, 7.5f},
          {23, -15, 6}},
         0.12f},
        {{{-57, -15, 1}, {-49, -23.5f, 11.5f}, {-20, -19, 7}, {16, -13, 8.5f}, {46, -8, 13}, {57, -15, 2}},
         0.55f,
         0.5f},
        {{{-4, 26, 1}, {1, 18, 11}, {0, -4, 10}, {-6, -23, 10}, {-19, -41, 8}, {-37, -54, 5}, {-60, -63, 0.8f}},
         0.6f,
         0.42f},
        {{{1, -15, 2}, {8, -25, 7}, {22, -41, 12}, {38, -53, 17}, {50, -57, 12}, {70, -54, 0.8f}}, 0.55f, 0.5f},
    };
    return strokes;
}

// Three strokes for the upper half and five for the lower one, which begins with the hooked
// vertical in the middle, followed by the two strokes on its left and the two on its right.
const CharacterStrokes& LuStrokes() {  // the character 录
    static const CharacterStrokes strokes{
        // upper half of the character: 彐
        {{{-34, 45, 1},
          {-27, 38, 9.5f},
          {-4, 41.5f, 6.5f},
          {18, 46, 8},
          {28, 46, 13},
          {28, 38, 11},
          {24, 22, 8.5f},
          {21, 11, 7}},
         0.12f},
        {{{-26, 27, 1}, {-20, 21.5f, 8}, {0, 24.5f, 6}, {20, 28, 6}}, 0.1f},
        {{{-58, 9, 1}, {-49, 0.5f, 11.5f}, {-18, 4.5f, 7}, {18, 10, 8.5f}, {48, 15, 13}, {59, 8, 2}}, 0.55f, 0.5f},
        // lower half of the character: 水
        {{{-3, 8, 3}, {1, 0, 11}, {1, -26, 10.5f}, {1, -47, 12.5f}, {-3, -57, 11}, {-12, -52, 6}, {-23, -43, 0.8f}},
         0.2f,
         0.3f},
        {{{-37, -9, 1}, {-31, -15, 9}, {-24, -22, 11.5f}, {-20, -29, 4}}, 0.1f},
        {{{-53, -43, 2}, {-44, -48, 12}, {-28, -37, 7}, {-8, -19, 1}}, 0.4f, 0.4f},
        {{{36, 0, 1}, {36, -7, 11}, {25, -18, 7}, {9, -29, 1.5f}}, 0.3f},
        {{{4, -17, 1}, {13, -27, 7}, {28, -42, 12.5f}, {43, -52, 17}, {54, -55, 12}, {74, -51, 0.8f}}, 0.55f, 0.5f},
    };
    return strokes;
}

}  // namespace

void GameName::OnCreate() {
    // The writing counts from here, not from the first Draw, so a late first frame starts with a
    // part of the title already written.
    m_startTime = Time::RealNow();
}

void GameName::Draw(Painter& painter) {
    // An empty mesh means that the title hasn't been built yet.
    if (m_mesh.IsEmpty()) {
        // Also the index of the character: 0, 1 and 2 select the position, and seed + 1 gives each
        // character its own fixed seed for the painting.
        int seed = 0;
        for (const CharacterStrokes* strokes : {&QunStrokes(), &YingStrokes(), &LuStrokes()}) {
            m_mesh.Add(Ink::PaintHandwriting(*strokes, characterPositions[static_cast<size_t>(seed)],
                                             static_cast<float>(fontSize), seed + 1));
            ++seed;
        }
        for (size_t i = 0; i < m_mesh.points.size(); ++i) {
            constexpr Color MistColor = Color::Bytes(222, 214, 198), InkColor = Color::Bytes(28, 25, 22);
            // The ink grows from none at mistTop to full 150 units above it. With mistTop = -250,
            // a point at -250 or below is pure mist, one at -175 gets 0.5, and one at -100 or
            // above is pure ink. Since 0 turns the mist off, it can't be used as a height.
            const float inkFraction = mistTop == 0 ? 1 : std::clamp((m_mesh.points[i].y - mistTop) / 150, 0.0f, 1.0f);
            // f * (2 - f) lets the ink return quickly and then level off: 0.5 becomes 0.75. The
            // point's own alpha is carried over, because the new colour would otherwise lose the
            // transparency that the brush painting gave it.
            m_mesh.colors[i] =
                Color::Mix(MistColor, InkColor, inkFraction * (2 - inkFraction)).Faded(m_mesh.colors[i].a);
        }
    }
    const double elapsedSeconds = Time::RealNow() - m_startTime;
    // With writingSeconds = 1.5, half of the title is written after 0.75 seconds. The limit of 1
    // keeps the finished title in place, and the test for 0 avoids a division by zero.
    painter.Draw(m_mesh, {},
                 writingSeconds > 0 ? static_cast<float>(std::min(elapsedSeconds / writingSeconds, 1.0)) : 1);
}
