#include <cmath>

#include "battle/lord/beasts/Beast.h"

// Draws the vermilion bird, one of the lords' beasts.
namespace {

constexpr Color Dark = Color::Bytes(118, 30, 28), Red = Color::Bytes(178, 42, 34), Deep = Color::Bytes(146, 34, 30),
                Flame = Color::Bytes(240, 156, 58), Ember = Color::Bytes(214, 96, 40);

Mesh Feather(float degrees, float length, float width, Color light, Color dark) {
    const float angle = degrees * 0.01745329f;
    const glm::vec2 along(std::cos(angle), std::sin(angle)), aside(-along.y, along.x);
    const auto at = [&](float far, float out) { return along * far * length + aside * out * width; };
    return Beast::Pointed(
        {at(0, -0.2f), at(0.45f, -0.5f), at(0.8f, -0.46f), at(1, 0.1f), at(0.86f, 0.34f), at(0.5f, 0.5f), at(0, 0.2f)},
        light, dark);
}

// Rows of feathers from the tip inwards, each overlapping the previous one.
void Wing(Beast& beast, float side) {
    const auto row = [&](int count, float length, float width, Color light, Color dark) {
        Mesh all;
        for (int i = 0; i < count; ++i) {
            const float part = static_cast<float>(i) / static_cast<float>(count - 1);
            const float reach = length * (0.72f + 0.28f * std::sin(part * 2.6f + 0.3f));
            const float up = 78 - 104 * part;
            all.Add(Feather(side > 0 ? up : 180 - up, reach, width, light, dark));
        }
        return all;
    };
    const glm::vec2 joint(side > 0 ? 26 : -4, 22);
    beast.Add(row(10, 420, 74, Dark, Deep), joint, side * 6);
    beast.Add(row(9, 320, 66, Red, Deep), joint, side * 5, 0.04f);
    beast.Add(row(8, 205, 52, Flame, Ember), joint, side * 4, 0.08f);
}

// The bird's body from tail to neck, with small feathers on the breast.
Mesh Trunk() {
    Mesh trunk = Beast::Body({{-104, -120},
                              {-62, -74},
                              {-34, -22},
                              {-4, 36},
                              {-20, 104},
                              {-8, 156},
                              {30, 204},
                              {76, 196},
                              {46, 150},
                              {38, 108},
                              {70, 46},
                              {62, -26},
                              {20, -80},
                              {-44, -112}},
                             Red, Deep);
    constexpr glm::vec2 Rows[] = {{14, 44}, {4, 18}, {-10, -8}, {-18, -34}};  // left end of each row of feathers
    for (size_t row = 0; row < std::size(Rows); ++row) {
        for (int i = 0; i < 4; ++i) {
            const glm::vec2 tip = Rows[row] + glm::vec2(15 * (static_cast<float>(i) + (row % 2 ? 0.5f : 0.0f)), 0);
            trunk.Add(Beast::Stroke({tip + glm::vec2(-5, 4), tip + glm::vec2(0, -4), tip + glm::vec2(6, 4)},
                                    Flame.Faded(0.62f), 3, 1, 1));
        }
    }
    return trunk;
}

const BeastPicture picture("ZhuQue", [](Beast& beast) {
    beast.lift = 2.2f;
    for (int i = 0; i < 3; ++i) {
        const float far = static_cast<float>(i);
        const glm::vec2 end(-380 + 50 * far, -95 - 55 * far);
        Mesh tail = Beast::Stroke({{0, 0}, {-150, -105 - 20 * far}, end}, i == 1 ? Red : Deep, 52, 0.8f, 0.4f);
        tail.Add(Beast::Dot(end, {32, 21}, Flame));
        tail.Add(Beast::Dot(end, {13, 10}, Dark));
        beast.Add(std::move(tail), {-20, -40}, 4, 0.2f * far);
    }
    Wing(beast, -1);
    Wing(beast, 1);
    Mesh head = Trunk();
    for (const glm::vec2 plume : {glm::vec2(-58, 268), {-22, 292}, {20, 300}}) {
        head.Add(Beast::Stroke({{44, 210}, (plume + glm::vec2(44, 210)) * 0.5f + glm::vec2(-14, 10), plume}, Flame, 9,
                               1, 0.8f));
        head.Add(Beast::Dot(plume, {12, 12}, Flame));
    }
    head.Add(Beast::Body({{26, 178}, {34, 218}, {70, 232}, {100, 206}, {84, 176}, {50, 166}}, Red, Deep));
    head.Add(Beast::Pointed({{92, 216}, {142, 188}, {92, 184}}, Flame, Ember));
    head.Add(Beast::Dot({74, 208}, {10, 9}, Ink::Paper));
    head.Add(Beast::Dot({76, 208}, {5, 5}, Ink::Black));
    beast.Add(std::move(head), {20, 10}, 3, 0.5f);
});

}  // namespace
