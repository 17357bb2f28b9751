#include "platform/ui/Flag.h"

#include <array>
#include <vector>

namespace {

constexpr Color Pole = Color::Bytes(48, 38, 32), Hem = Color::Bytes(232, 190, 100);

// Position and size of the written character on the cloth, relative to the flag's height.
struct Sign {
    glm::vec2 place;
    float size;
};
constexpr Sign OnPlace{{0.3f, 0.24f}, 0.36f}, OnGeneral{{0.24f, 0.02f}, 0.3f};

// Shading of the folds along the cloth.
Color Folded(Color color, float place) {
    const float fold = Ink::Wave(3, place * 4);
    return fold > 0 ? Color::Mix(color, Color{}, fold * 0.12f) : Color::Mix(color, Ink::Black, -fold * 0.4f);
}

// The torn flag for places on a map, one unit high, with the pole at the left edge and the origin in the centre.
Mesh MakePlace(Color color) {
    Mesh mesh;
    constexpr float Left = 0.02f, Right = 0.66f, Top = 0.46f, Bottom = 0.02f;
    std::vector<glm::vec2> cloth;
    std::vector<Color> colors;
    const auto add = [&](float x, float y) {
        cloth.emplace_back(x, y - 0.02f * Ink::Wave(5, x * 5));
        colors.push_back(Folded(color, x));
    };
    constexpr int Steps = 8;
    for (int i = 0; i <= Steps; ++i) add(Left + (Right - Left) * i / Steps, Top);
    for (const glm::vec2 tooth :
         {glm::vec2(0.58f, 0.38f), {0.65f, 0.31f}, {0.56f, 0.25f}, {0.64f, 0.17f}, {0.56f, 0.1f}})
        add(tooth.x, tooth.y);
    for (int i = Steps; i >= 0; --i) add(Left + (Right - Left) * i / Steps, Bottom);
    mesh.Add(Ink::Shape(cloth, colors, 0.012f));
    mesh.Add(Ink::Shape(std::array{glm::vec2(-0.022f, -0.5f), glm::vec2(0.022f, -0.5f), glm::vec2(0.022f, 0.49f),
                                   glm::vec2(-0.022f, 0.49f)},
                        Pole, 0.012f));
    mesh.Add(Ink::Shape(
        std::array{glm::vec2(0, 0.46f), glm::vec2(0.04f, 0.52f), glm::vec2(0, 0.6f), glm::vec2(-0.04f, 0.52f)},
        Ink::Gold, 0.012f));
    return mesh;
}

Mesh MakeGeneral(Color color) {
    // A triangular cloth with folds.
    const glm::vec2 top(0.01f, 0.3f), tip(0.72f, -0.22f), bottom(0.01f, -0.34f);
    constexpr int Steps = 14;
    Mesh mesh;
    std::vector<glm::vec2> upper, lower;
    for (int i = 0; i <= Steps; ++i) {
        const float t = static_cast<float>(i) / Steps, swing = 4 * t * (1 - t);
        upper.push_back(top + (tip - top) * t + glm::vec2(0.05f, 0.06f) * swing);
        lower.push_back(bottom + (tip - bottom) * t + glm::vec2(0.02f, -0.05f) * swing);
        const Color shade = Folded(color, t * 1.3f);
        const int here = mesh.Add(upper.back(), shade);
        mesh.Add(lower.back(), shade);
        if (i) mesh.Quad(here - 2, here, here + 1, here - 1);
    }
    std::vector<glm::vec2> cloth = upper;
    cloth.insert(cloth.end(), lower.rbegin() + 1, lower.rend());
    const auto hem = [&](float inset, float width) {
        std::vector<glm::vec2> line;
        const glm::vec2 middle(0.2f, -0.1f);
        for (const glm::vec2 point : cloth) line.push_back((middle + (point - middle) * (1 - inset)) * 200.0f);
        Mesh thread = Ink::Paint(line, {.width = width * 200, .wet = 1});
        for (glm::vec2& point : thread.points) point /= 200.0f;
        for (Color& shade : thread.colors) shade = Hem.Faded(shade.a);
        mesh.Add(thread);
    };
    hem(0, 0.024f);
    hem(0.13f, 0.007f);
    mesh.Add(Ink::Shape(std::array{glm::vec2(-0.011f, -0.5f), glm::vec2(0.011f, -0.5f), glm::vec2(0.008f, 0.36f),
                                   glm::vec2(-0.008f, 0.36f)},
                        Pole, 0.006f));
    const std::array<glm::vec2, 4> blade{{{0, 0.32f}, {0.035f, 0.38f}, {0, 0.54f}, {-0.035f, 0.38f}}};
    mesh.Add(Ink::Shape(blade, std::array{Ink::Gold, Hem, Color::Bytes(255, 240, 196), Hem}, 0.006f));
    return mesh;
}

}  // namespace

void Flag::Draw(Painter& painter) {
    const float height = size.y;
    if (height <= 0) return;
    if (m_made != size || m_color != Tint() || m_kind != kind) {
        m_made = size;
        m_color = Tint();
        m_kind = kind;
        m_mesh = kind == Kind::Place ? MakePlace(Tint()) : MakeGeneral(Tint());
    }
    const float side = mirrored ? -1.0f : 1.0f;
    painter.Push({-size.x / 2 * side, 0}, 0, glm::vec2(height * side, height));
    painter.Draw(m_mesh);
    painter.Pop();
    if (sign.empty()) return;
    const Sign& where = kind == Kind::Place ? OnPlace : OnGeneral;
    const glm::vec2 place((where.place.x * height - size.x / 2) * side, where.place.y * height);
    const float font = where.size * height;
    if (kind == Kind::Place) painter.Ellipse(place, glm::vec2(font * 0.58f), Ink::Paper, Ink::Paper);
    painter.Text(place, sign, kind == Kind::Place ? font * 0.82f : font, kind == Kind::Place ? Ink::Black : Hem);
}
