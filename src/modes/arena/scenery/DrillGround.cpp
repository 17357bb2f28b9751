/*
 * Draws the arena's scenery: a wooden post as a widget of its own, and a background with sky, sun,
 * hills and a crowd of faint distant posts. Both widgets build their meshes when they are first
 * drawn and then reuse them, so the fields that shape a mesh have to be set before that.
 * WoodenPost::Paint puts a post together from shaft, cracks, top face and cloth, in this order,
 * since later parts cover earlier ones. In these coordinates y grows upwards, so the parts are
 * laid out by subtracting from the post's top.
 */
#include "modes/arena/scenery/DrillGround.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/base/Numbers.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Shapes.h"

using Ink::Darkened;
using Ink::Lightened;

namespace {

constexpr float Flatness = 0.27f;  // height of the post's round end, relative to its width

// How far a cylinder's front bulges at t, from -1 to 1 across its width: 0 at its sides, 1 in the middle.
float HalfCircleY(float t) {
    // Rounding can make t * t slightly greater than 1 at the sides. The maximum keeps the root
    // from becoming NaN there, which would spoil the vertices.
    return std::sqrt(std::max(0.0f, 1 - t * t));
}

// Builds the shaft as a grid of 10 columns with 5 vertices each. The columns carry the light
// across the round wood, the rows carry the fading towards the bottom.
void PaintPostShaft(Mesh& mesh, const WoodenPost& post, glm::vec2 top, float half) {
    constexpr int Columns = 9;
    constexpr std::array RowAlphas{1.0f, 1.0f, 0.72f, 0.28f, 0.0f};
    const float left = 1 - post.fade;
    // Row positions as fractions of the length, matching RowAlphas by index. With fade = 0.7 they
    // are 0, 0.7, 0.805, 0.91 and 1, so the post is opaque for the first 70 % and gone at its
    // lower end.
    const std::array rows{0.0f, post.fade, post.fade + left * 0.35f, post.fade + left * 0.7f, 1.0f};
    for (int column = 0; column <= Columns; ++column) {
        // Equal angles around the cylinder, seen from the front: t runs through -1, -0.94, -0.77,
        // -0.5, -0.17 and on to 1. The columns are closer together at the sides, where the curve
        // is steepest.
        const float t = -std::cos(Pi * static_cast<float>(column) / Columns);
        // The light falls from the left: brightness is 1 at t = -0.45, about 0.38 at the left side
        // and almost 0 at the right one.
        const float brightness = std::exp(-(t + 0.45f) * (t + 0.45f) * 3.2f);
        const Color shade = Color::Mix(Darkened(post.woodColor, 0.55f + 0.12f * std::max(0.0f, t)),
                                       Lightened(post.woodColor, 0.14f), brightness);
        const int first = static_cast<int>(mesh.points.size()), before = first - static_cast<int>(rows.size());
        // Each row is bent like the front of the top face, so that the shaft's upper edge
        // coincides with the face's front edge and leaves no gap.
        for (size_t row = 0; row < rows.size(); ++row)
            mesh.Add(top + glm::vec2(t * half, -half * Flatness * HalfCircleY(t) - rows[row] * post.size.y),
                     shade.WithAlpha(RowAlphas[row]));
        // Joins this column to the one before. The first column has none, and its value of before
        // doesn't point at vertices of this shaft, hence the check of column.
        for (int row = 0; column && row + 1 < static_cast<int>(rows.size()); ++row)
            mesh.AddQuad(before + row, first + row, first + row + 1, before + row + 1);
    }
}

void PaintWoodCracks(Mesh& mesh, const WoodenPost& post, glm::vec2 top, float half) {
    for (int i = 0; i < 7; ++i) {
        const float t = -0.8f + 1.6f * Ink::SeededRandom(post.seed, i);
        // Starts each crack below the front of the top face. On a post of 124 by 414 that is 21 to
        // 195 below the top, and the longest reach is 91, so the cracks end before the fading
        // begins at 290.
        const float from = post.size.y * 0.42f * Ink::SeededRandom(post.seed + 1, i) + half * Flatness + 4;
        const float reach = post.size.y * (0.06f + 0.16f * Ink::SeededRandom(post.seed + 2, i));
        const glm::vec2 at = top + glm::vec2(t * half, -from);
        mesh.Add(Ink::Line({at, at + glm::vec2(half * 0.03f, -reach / 2), at + glm::vec2(0, -reach)}, 1.8f,
                           Darkened(post.woodColor, 0.7f).WithAlpha(0.5f), 0.2f, 0.1f));
    }
}

void PaintPostTopFace(Mesh& mesh, const WoodenPost& post, glm::vec2 top, float half) {
    const glm::vec2 radii(half, half * Flatness);
    mesh.Add(Ink::Gradient(Ink::EllipsePoints(top, radii, 40), Lightened(post.woodColor, 0.3f),
                           Lightened(post.woodColor, 0.46f), 1.2f));
    for (const float part : {0.97f, 0.68f, 0.4f}) {
        Ink::Polyline ring = Ink::EllipsePoints(top, radii * part, 40);
        // Repeats the first point so that the line closes into a ring.
        ring.push_back(ring.front());
        const bool isOuterRing = part > 0.9f;
        mesh.Add(Ink::Line(ring, isOuterRing ? 2.0f : 1.2f,
                           Darkened(post.woodColor, 0.5f).WithAlpha(isOuterRing ? 0.8f : 0.35f)));
    }
}

void PaintClothBand(Mesh& mesh, const WoodenPost& post, glm::vec2 top, float half) {
    constexpr float BandHeight = 11;
    for (int turn = 0; turn < 2; ++turn) {
        // The second turn is 10 lower than the first while each is 11 high, so they overlap by 1
        // and no wood shows between them.
        const float at = half * Flatness * 0.1f + 9 + 10 * static_cast<float>(turn);
        Ink::Polyline outline;
        std::vector<Color> vertexColors;
        // Goes once around the cloth: points 0 to 12 follow the upper edge from left to right, 13
        // to 25 the lower edge back. At both 12 and 13 t is 1, which makes the right side a
        // straight edge.
        for (int i = 0; i <= 25; ++i) {
            const bool isLowerEdge = i > 12;
            const float t = -1 + static_cast<float>(isLowerEdge ? 25 - i : i) / 6;
            // The cloth is 1.5 wider than the shaft on each side, so it looks wrapped around the
            // wood.
            outline.push_back(top + glm::vec2(t * (half + 1.5f),
                                              -at - (isLowerEdge ? BandHeight : 0) - half * Flatness * HalfCircleY(t)));
            vertexColors.push_back(Color::Mix(Lightened(post.band, 0.1f), Darkened(post.band, 0.55f),
                                              std::clamp(t * 0.5f + 0.4f, 0.0f, 1.0f)));
        }
        mesh.Add(Ink::Shape(outline, vertexColors));
    }
}

}  // namespace

// Adds the post to whatever the mesh already holds; top is the centre of the post's round upper
// end.
void WoodenPost::Paint(Mesh& mesh, const WoodenPost& post, glm::vec2 top) {
    const float half = post.size.x / 2;
    PaintPostShaft(mesh, post, top, half);
    PaintWoodCracks(mesh, post, top, half);
    PaintPostTopFace(mesh, post, top, half);
    if (post.band.a > 0) PaintClothBand(mesh, post, top, half);
}

void WoodenPost::Draw(Painter& painter) {
    // Rebuilds the mesh only when the height has changed. The stored length starts at 0, so the
    // first draw of a post with a height builds it. Changes to colours, seed, fade or width alone
    // don't trigger this.
    if (std::exchange(m_meshPostLength, size.y) != size.y) {
        // Paint only appends, so the old post has to be removed first.
        m_mesh = {};
        Paint(m_mesh, *this, {0, size.y / 2});
    }
    painter.Draw(m_mesh, Tint());
}

// --- Background

void DrillGround::Paint() {
    m_sky = Ink::FullScreenGradient(
        {{360, Color::Bytes(241, 233, 214)}, {0, Color::Bytes(247, 234, 208)}, {-360, Color::Bytes(208, 190, 154)}});
    struct Range {
        float height, amplitude;
        Color color;
    };
    constexpr std::array HillRanges{Range{-10, 62, Color::Bytes(150, 160, 142, 70)},
                                    Range{-70, 46, Color::Bytes(136, 150, 134, 110)}};
    const auto phase = static_cast<float>(seed);
    for (const Range& range : HillRanges) {
        constexpr float Edge = Screen::MaxSize.x / 2, Step = 20;
        for (float x = -Edge; x <= Edge; x += Step) {
            // The weights 0.6 and 0.4 add up to 1, so a ridge stays within its height plus or
            // minus its amplitude: -72 to 52 for the far range. Adding the height to the phase
            // keeps the two ranges from running in parallel.
            const float top = range.height + range.amplitude * (0.6f * std::sin(x * 0.006f + phase + range.height) +
                                                                0.4f * std::sin(x * 0.015f + 2 * phase));
            // Four vertices for each x: a transparent one just above the ridge, which softens its
            // edge, then the ridge itself, and two below it where the hill fades out.
            const int firstVertex = m_hillsAndPosts.Add({x, top + 1}, range.color.WithAlpha(0));
            m_hillsAndPosts.Add({x, top}, range.color);
            m_hillsAndPosts.Add({x, top - 70}, range.color.Faded(0.5f));
            m_hillsAndPosts.Add({x, top - 190}, range.color.WithAlpha(0));
            // Connects to the four vertices of the previous x, which the first x doesn't have.
            for (int row = 0; x > -Edge && row < 3; ++row)
                m_hillsAndPosts.AddQuad(firstVertex - 4 + row, firstVertex + row, firstVertex + row + 1,
                                        firstVertex - 3 + row);
        }
    }
    for (int i = -3; i < 22; ++i) {
        // One post for every 68 units with up to 34 of random shift, so they look scattered but
        // keep their order. They start and end beyond the range of -640 to 640 in which t goes
        // from 0 to 1.
        const float x = -610 + 68 * static_cast<float>(i) + 34 * Ink::SeededRandom(seed + 2, i), t = (x + 640) / 1280;
        // One random number controls width, colour and opacity together: a post that seems nearer
        // is wider, darker and more solid.
        const float near = Ink::SeededRandom(seed + 4, i), half = 5 + 5 * near;
        // The square lets the ground rise slowly at first and then faster: with rise = 120 it adds
        // 30 in the middle and 120 at x = 640.
        const float top = -70 + rise * t * t + 80 * Ink::SeededRandom(seed + 3, i);
        const Color color =
            Color::Mix(Color::Bytes(186, 172, 146), Color::Bytes(132, 116, 96), near).WithAlpha(0.35f + 0.25f * near);
        const int firstVertex = m_hillsAndPosts.Add({x - half, top}, color);
        m_hillsAndPosts.Add({x + half, top}, color);
        for (const auto& [down, strength] : {std::pair(90.0f, 0.6f), {210.0f, 0.0f}}) {
            m_hillsAndPosts.Add({x - half, top - down}, color.Faded(strength));
            m_hillsAndPosts.Add({x + half, top - down}, color.Faded(strength));
        }
        m_hillsAndPosts.AddQuad(firstVertex, firstVertex + 1, firstVertex + 3, firstVertex + 2);
        m_hillsAndPosts.AddQuad(firstVertex + 2, firstVertex + 3, firstVertex + 5, firstVertex + 4);
        // A round head that overlaps the post slightly: with half = 10 its centre is 9.5 above the
        // top and its radius 11.5, so it reaches 2 below it.
        m_hillsAndPosts.Add(Ink::Shape(Ink::EllipsePoints({x, top + half * 0.95f}, glm::vec2(half * 1.15f), 16),
                                       Darkened(color, 0.35f)));
    }
}

void DrillGround::Draw(Painter& painter) {
    // The sky serves as the sign that both meshes exist. From then on seed and rise have no
    // effect, while the sun is drawn anew each time from its current fields.
    if (m_sky.IsEmpty()) Paint();
    painter.Draw(m_sky);
    const Color shine = Color::Bytes(248, 176, 122, 150);
    painter.Ellipse(sunPosition, {620, 420}, shine, shine.WithAlpha(0));
    painter.Ellipse(sunPosition, {300, 260}, shine.Faded(0.8f), shine.WithAlpha(0));
    painter.Ellipse(sunPosition, glm::vec2(sunRadius), Color::Bytes(240, 138, 96), Color::Bytes(243, 158, 114));
    // Comes after the sun so that hills and posts stand in front of it.
    painter.Draw(m_hillsAndPosts);
}
