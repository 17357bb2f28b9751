/*
 * Draws a flag on a pole with an optional character on its cloth. The two builder functions make
 * cloth, pole and tip as one mesh in units of the flag's height, with the pole at x = 0. Draw
 * keeps that mesh until size, tint or kind changes, scales it to the widget and mirrors it if
 * required. The character is drawn separately on top, so a new text needs no new mesh.
 */
#include "platform/ui/Flag.h"

#include <array>
#include <vector>

namespace {

constexpr Color PoleColor = Color::Bytes(48, 38, 32), HemColor = Color::Bytes(232, 190, 100);

// Position and size of the written character on the cloth, relative to the flag's height.
struct TextArea {
    glm::vec2 position;
    float size;
};
constexpr TextArea PlaceTextArea{{0.3f, 0.24f}, 0.36f}, GeneralTextArea{{0.24f, 0.02f}, 0.3f};

// Shading of the folds along the cloth.
Color ShadeFold(Color color, float clothX) {
    const float fold = Ink::Wave(3, clothX * 4);
    return fold > 0 ? Color::Mix(color, Color{}, fold * 0.12f) : Color::Mix(color, Ink::Black, -fold * 0.4f);
}

// The torn flag for places on a map, one unit high, with the pole at the left edge and the origin in the centre.
Mesh MakePlaceFlag(Color color) {
    Mesh mesh;
    constexpr float Left = 0.02f, Right = 0.66f, Top = 0.46f, Bottom = 0.02f;
    std::vector<glm::vec2> clothOutline;
    std::vector<Color> colors;
    const auto addPoint = [&](float x, float y) {
        // The wave depends on x alone, so the upper and lower edges shift together and the cloth
        // keeps its height.
        clothOutline.emplace_back(x, y - 0.02f * Ink::Wave(5, x * 5));
        colors.push_back(ShadeFold(color, x));
    };
    constexpr int Steps = 8;
    for (int i = 0; i <= Steps; ++i) addPoint(Left + (Right - Left) * i / Steps, Top);
    for (const glm::vec2 toothPoint :
         {glm::vec2(0.58f, 0.38f), {0.65f, 0.31f}, {0.56f, 0.25f}, {0.64f, 0.17f}, {0.56f, 0.1f}})
        addPoint(toothPoint.x, toothPoint.y);
    // Runs back from right to left, so that 9 upper points, 5 teeth and 9 lower points form one
    // outline.
    for (int i = Steps; i >= 0; --i) addPoint(Left + (Right - Left) * i / Steps, Bottom);
    mesh.Add(Ink::Shape(clothOutline, colors, 0.012f));
    mesh.Add(Ink::Shape(std::array{glm::vec2(-0.022f, -0.5f), glm::vec2(0.022f, -0.5f), glm::vec2(0.022f, 0.49f),
                                   glm::vec2(-0.022f, 0.49f)},
                        PoleColor, 0.012f));
    mesh.Add(Ink::Shape(
        std::array{glm::vec2(0, 0.46f), glm::vec2(0.04f, 0.52f), glm::vec2(0, 0.6f), glm::vec2(-0.04f, 0.52f)},
        Ink::Gold, 0.012f));
    return mesh;
}

Mesh MakeGeneralFlag(Color color) {
    // A triangular cloth with folds.
    const glm::vec2 top(0.01f, 0.3f), tip(0.72f, -0.22f), bottom(0.01f, -0.34f);
    constexpr int Steps = 14;
    Mesh mesh;
    std::vector<glm::vec2> upperEdge, lowerEdge;
    for (int i = 0; i <= Steps; ++i) {
        // bulge is 0 at both ends and 1 at t = 0.5, so the edges curve but still meet the corners.
        // The middle of the upper edge moves from (0.365, 0.04) to (0.415, 0.1).
        const float t = static_cast<float>(i) / Steps, bulge = 4 * t * (1 - t);
        upperEdge.push_back(top + (tip - top) * t + glm::vec2(0.05f, 0.06f) * bulge);
        lowerEdge.push_back(bottom + (tip - bottom) * t + glm::vec2(0.02f, -0.05f) * bulge);
        const Color shade = ShadeFold(color, t * 1.3f);
        const int firstVertex = mesh.Add(upperEdge.back(), shade);
        mesh.Add(lowerEdge.back(), shade);
        // Each step adds an upper and a lower vertex, so the previous pair is at firstVertex - 2
        // and firstVertex - 1.
        if (i) mesh.AddQuad(firstVertex - 2, firstVertex, firstVertex + 1, firstVertex - 1);
    }
    std::vector<glm::vec2> clothOutline = upperEdge;
    // Both edges end at the tip, so the reversed lower edge skips its first point and the tip
    // isn't doubled.
    clothOutline.insert(clothOutline.end(), lowerEdge.rbegin() + 1, lowerEdge.rend());
    const auto addHem = [&](float inset, float width) {
        std::vector<glm::vec2> hemPath;
        const glm::vec2 middle(0.2f, -0.1f);
        for (const glm::vec2 point : clothOutline)
            hemPath.push_back((middle + (point - middle) * (1 - inset)) * 200.0f);
        // Path and width are enlarged by the same factor and the points divided again, so a width
        // of 0.024 is painted as 4.8 and stays relative to the flag's height.
        Mesh hemMesh = Ink::PaintStroke(hemPath, {.width = width * 200, .wetFraction = 1});
        for (glm::vec2& point : hemMesh.points) point /= 200.0f;
        for (Color& shade : hemMesh.colors) shade = HemColor.Faded(shade.a);
        mesh.Add(hemMesh);
    };
    addHem(0, 0.024f);
    addHem(0.13f, 0.007f);
    mesh.Add(Ink::Shape(std::array{glm::vec2(-0.011f, -0.5f), glm::vec2(0.011f, -0.5f), glm::vec2(0.008f, 0.36f),
                                   glm::vec2(-0.008f, 0.36f)},
                        PoleColor, 0.006f));
    const std::array<glm::vec2, 4> spearhead{{{0, 0.32f}, {0.035f, 0.38f}, {0, 0.54f}, {-0.035f, 0.38f}}};
    mesh.Add(Ink::Shape(spearhead, std::array{Ink::Gold, HemColor, Color::Bytes(255, 240, 196), HemColor}, 0.006f));
    return mesh;
}

}  // namespace

void Flag::Draw(Painter& painter) {
    const float height = size.y;
    if (height <= 0) return;
    // m_meshSize starts at zero and height is positive here, so the first call builds the mesh.
    if (m_meshSize != size || m_meshColor != Tint() || m_meshKind != kind) {
        m_meshSize = size;
        m_meshColor = Tint();
        m_meshKind = kind;
        m_mesh = kind == Kind::Place ? MakePlaceFlag(Tint()) : MakeGeneralFlag(Tint());
    }
    const float directionX = isMirrored ? -1.0f : 1.0f;
    painter.Push({-size.x / 2 * directionX, 0}, 0, glm::vec2(height * directionX, height));
    painter.Draw(m_mesh);
    painter.Pop();
    if (text.empty()) return;
    const TextArea& textArea = kind == Kind::Place ? PlaceTextArea : GeneralTextArea;
    // Placed after Pop, so mirroring moves the character without reversing it. At height 100 and
    // width 70, the text of a place lies at 30 - 35 = -5, or at 5 if mirrored.
    const glm::vec2 textPosition((textArea.position.x * height - size.x / 2) * directionX,
                                 textArea.position.y * height);
    const float textSize = textArea.size * height;
    if (kind == Kind::Place) painter.Ellipse(textPosition, glm::vec2(textSize * 0.58f), Ink::Paper, Ink::Paper);
    painter.Text(textPosition, text, kind == Kind::Place ? textSize * 0.82f : textSize,
                 kind == Kind::Place ? Ink::Black : HemColor);
}
