/*
 * Draws the sprites of the interface from code, each found by its name. Skin::Draw tries the table
 * of drawing functions first, then the stage borders, and turns any other name into a seal. SealOf
 * takes a seal from the function set with SetSealLookup and remembers it, or else derives text and
 * colour from the name. Everything is drawn around the origin, so the caller has to move the
 * painter to the right place. Star and octagon meshes are kept between frames without a colour of
 * their own, which is given when they are drawn.
 */
#include "platform/ui/Skin.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "platform/base/Text.h"
#include "platform/ui/Shapes.h"
#include "platform/ui/Theme.h"

namespace {

// ColorOf picks from these by hash and array size, so adding, removing or reordering colours
// changes the seals of existing names.
constexpr std::array<Color, 6> SealColors{
    Ink::Red, Ink::Gold, Ink::Jade, Ink::Indigo, Color::Bytes(122, 108, 92), Color::Bytes(150, 84, 62)};
// Frame colours by hero stage (0 to 12): white, green, blue, purple, orange. They also differ in brightness, for
// colour-blind players.
constexpr Color White = Color::Bytes(160, 150, 134), Green = Color::Bytes(40, 112, 60),
                Blue = Color::Bytes(72, 142, 196), Purple = Color::Bytes(98, 40, 124);
// The index is the stage: 0 and 1 are white, 2 and 3 green, 4 to 6 blue, 7 to 11 purple, 12
// orange.
constexpr std::array<Color, 13> StageColors{
    White, White, Green, Green, Blue, Blue, Blue, Purple, Purple, Purple, Purple, Purple, Color::Bytes(214, 104, 30)};

struct SealRegistry {
    std::function<std::optional<Seal>(std::string_view)> lookup;
    // Holds only answers of lookup, not seals derived from names. std::less<> allows a search by
    // string_view without building a string.
    std::map<std::string, Seal, std::less<>> cache;
};

SealRegistry& GetSealRegistry() {
    static SealRegistry instance;
    return instance;
}

glm::vec2 StarPoint(int i, float radius) {
    const float angle = static_cast<float>(i) * 0.62831853f, pointRadius = i % 2 == 0 ? radius : radius * 0.45f;
    return {pointRadius * std::sin(angle), pointRadius * std::cos(angle) - radius * 0.08f};
}

void DrawStar(Painter& painter, float radius, Color color) {
    static std::map<int, Mesh> stars;  // cached meshes by size, in half interface units
    // Radii that round to the same key share the mesh of the first one: 20.1 and 20.2 both give
    // 40. One mesh serves all colours, since the colour is passed to Draw.
    Mesh& star = stars[static_cast<int>(std::lround(radius * 2))];
    if (star.IsEmpty()) {
        std::array<glm::vec2, 10> points;
        for (int i = 0; i < 10; ++i) points[i] = StarPoint(i, radius);
        star = Ink::Shape(points, Color{});
    }
    painter.Draw(star, color);
}

// Draws a star with two shades for each point, like a cut gemstone.
void DrawStarFacets(Painter& painter, float radius, Color tint) {
    const Color light = Color::Bytes(255, 222, 138) * tint, dark = Color::Bytes(196, 138, 44) * tint;
    for (int i = 0; i < 10; ++i) {
        const Color shade = i % 2 ? light : dark;
        // The centre is shifted down like the points in StarPoint. Each triangle covers half a
        // tip, so alternating shades make the left half light and the right half dark.
        const std::array points{glm::vec2(0, -radius * 0.08f), StarPoint(i, radius), StarPoint(i + 1, radius)};
        painter.Fan(points, std::array{shade, shade, shade});
    }
    const Color edge = Ink::Black * tint;
    for (int i = 0; i < 10; ++i)
        painter.Line(StarPoint(i, radius), StarPoint(i + 1, radius), radius * 0.05f, radius * 0.05f, edge);
}

// direction must have length 1. For a size of 50 x 50 and an arrow to the right, the radius is 21,
// the tip lies at (21, 0) and the other corners at (-14.7, 21) and (-14.7, -21).
void DrawArrow(Painter& painter, glm::vec2 size, glm::vec2 direction, Color color) {
    const float arrowRadius = std::min(size.x, size.y) * 0.42f;
    const glm::vec2 side(-direction.y, direction.x);
    const std::array<glm::vec2, 3> points{direction * arrowRadius, (side - direction * 0.7f) * arrowRadius,
                                          (-side - direction * 0.7f) * arrowRadius};
    painter.Draw(Ink::Shape(points, color));
}

using DrawFunction = void (*)(Painter&, glm::vec2 size, Color tint);

// Drawing functions by sprite name. Other names are drawn as a stage frame, or as a seal: a character on a coloured
// square.
const std::map<std::string_view, DrawFunction>& DrawFunctions() {
    // The lambdas must not capture anything, because DrawFunction is a plain function pointer.
    static const std::map<std::string_view, DrawFunction> functions{
        {Skin::Star, [](Painter& p, glm::vec2 s, Color t) { DrawStar(p, std::min(s.x, s.y) / 2, Ink::Gold * t); }},
        {Skin::EmptyStar,
         [](Painter& p, glm::vec2 s, Color t) { DrawStar(p, std::min(s.x, s.y) / 2, Ink::Gold.Faded(0.4f) * t); }},
        {Skin::SelectedTab,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Box({0, 0}, s, 8, Ink::Red * t);
         }},
        {Skin::UnselectedTab,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Box({0, 0}, s, 8, Ink::Wash * t);
             p.Frame({0, 0}, s, 8, 1, Theme::SecondaryText.Faded(0.18f));
         }},
        {Skin::SelectedPageDot,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Ellipse({0, 0}, s * 0.5f, Ink::Red * t, Ink::Red * t);
         }},
        {Skin::UnselectedPageDot,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Ellipse({0, 0}, s * 0.4f, Ink::Wash * t, Ink::Wash * t);
         }},
        {Skin::ArrowLeft,
         [](Painter& p, glm::vec2 s, Color t) {
             DrawArrow(p, s, {-1, 0}, Ink::Red * t);
         }},
        {Skin::ArrowRight,
         [](Painter& p, glm::vec2 s, Color t) {
             DrawArrow(p, s, {1, 0}, Ink::Red * t);
         }},
        {Skin::ArrowUp,
         [](Painter& p, glm::vec2 s, Color t) {
             DrawArrow(p, s, {0, 1}, Ink::Red * t);
         }},
        {Skin::ArrowDown,
         [](Painter& p, glm::vec2 s, Color t) {
             DrawArrow(p, s, {0, -1}, Ink::Red * t);
         }},
        {Skin::Close,
         [](Painter& p, glm::vec2 s, Color t) {
             const float radius = std::min(s.x, s.y) / 2, crossHalfSize = radius * 0.32f;
             p.Ellipse({0, 0}, glm::vec2(radius), Ink::Red * t, Ink::Red * t);
             p.Line({-crossHalfSize, -crossHalfSize}, {crossHalfSize, crossHalfSize}, 2.5f, 2.5f, Theme::TextOnDark);
             p.Line({-crossHalfSize, crossHalfSize}, {crossHalfSize, -crossHalfSize}, 2.5f, 2.5f, Theme::TextOnDark);
         }},
        {Skin::Check,
         [](Painter& p, glm::vec2 s, Color t) {
             const float side = std::min(s.x, s.y);
             // Both strokes are 0.14 of the side thick where they meet, so the corner shows no
             // step.
             p.Line({-side * 0.32f, 0}, {-side * 0.08f, -side * 0.26f}, side * 0.11f, side * 0.14f, Ink::Jade * t);
             p.Line({-side * 0.08f, -side * 0.26f}, {side * 0.36f, side * 0.3f}, side * 0.14f, side * 0.06f,
                    Ink::Jade * t);
         }},
        {Skin::Lock,
         [](Painter& p, glm::vec2 s, Color t) {
             const float side = std::min(s.x, s.y);
             // The body is drawn over the lower part of the ring, so that only a shackle remains:
             // for a side of 100, the ring reaches down to -16 and the body up to 9.
             p.Ring({0, side * 0.1f}, glm::vec2(side * 0.2f, side * 0.26f), side * 0.08f, Theme::SecondaryText * t);
             p.Box({0, -side * 0.14f}, {side * 0.62f, side * 0.46f}, side * 0.08f, Theme::SecondaryText * t);
         }},
        {Skin::Black,
         [](Painter& p, glm::vec2 s, Color t) {
             const bool hasNoTint = t == Color{};  // without a colour, draws a transparent strip of ink
             // A tint is used as it is, for a plain rectangle with sharp corners. The default
             // colour can't be requested as a tint, as it selects the strip.
             p.Box({0, 0}, s, hasNoTint ? std::min(12.0f, s.y / 4) : 0, hasNoTint ? Ink::Black.Faded(0.82f) : t);
         }},
        {Skin::Paper,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Shadow({0, -6}, s, 18, 14, Ink::Black.Faded(0.35f));
             p.Box({3, -4}, s, 16, Ink::Darkened(Ink::Wash, 0.25f));
             p.Box({0, 0}, s, 16, Color::Bytes(250, 244, 230) * t, Color::Bytes(240, 229, 206) * t);
         }},
        {Skin::Card,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Box({0, -1.5f}, s, 10, Ink::Black.Faded(0.08f));
             p.Box({0, 0}, s, 10, Theme::Card * t);
         }},
        {Skin::Field,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Box({0, 0}, s, 10, Ink::Wash.Faded(0.55f) * t);
         }},
        {Skin::Slot,
         [](Painter& p, glm::vec2 s, Color t) {
             const float radius = std::min(s.x, s.y) * 0.13f;
             p.Box({0, 0}, s, radius, Ink::Wash * t);
             p.Frame({0, 0}, s, radius, 1, Theme::SecondaryText.Faded(0.25f));
         }},
        {Skin::Edge,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Box({0, 0}, s, 2, t);
         }},
        {Skin::Lacquer,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Box({0, -4}, s, 12, Ink::Black.Faded(0.4f));
             p.Box({0, 0}, s, 12, Color::Bytes(66, 56, 51) * t, Color::Bytes(38, 33, 30) * t);
             p.Frame({0, 0}, s - 11.0f, 9, 1.2f, Ink::Gold.Faded(0.6f));
         }},
        {Skin::Sun,
         [](Painter& p, glm::vec2 s, Color t) {
             // A tint replaces the red instead of being multiplied with it. The glow reaches
             // beyond the given size: for a width of 100, 90 units from the centre instead of 50.
             const Color color = t == Color{} ? Color::Bytes(196, 52, 40) : t;
             const glm::vec2 radii = s * 0.5f;
             Ink::DrawLight(p, {0, 0}, radii * 1.8f, color.Faded(0.5f));
             p.Ellipse({0, 0}, radii, Color::Mix(color, Ink::Gold, 0.2f), color);
         }},
        {Skin::GoldStar,
         [](Painter& p, glm::vec2 s, Color t) {
             const float radius = std::min(s.x, s.y) / 2;
             // The black star is larger than the facets and remains visible as a rim.
             DrawStar(p, radius, Ink::Black * t);
             DrawStarFacets(p, radius * 0.9f, t);
         }},
        {Skin::Badge,
         [](Painter& p, glm::vec2 s, Color t) {
             // The rim lies outside the given size. Its radius grows by half as much as its
             // height, which keeps the ends round: a badge 20 high gets a rim 23 high with radius
             // 11.5.
             p.Box({0, 0}, s + 3.0f, s.y / 2 + 1.5f, Theme::Card);
             p.Box({0, 0}, s, s.y / 2, Ink::Darkened(Ink::Gold, 0.28f) * t);
         }},
        {Skin::Note,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Box({0, 0}, s, s.y / 2, Ink::Black.WithAlpha(0.84f) * t);
         }},
        {Skin::RedDot,
         [](Painter& p, glm::vec2 s, Color t) {
             p.Ellipse({0, 0}, s * 0.5f + 1.5f, Theme::Card, Theme::Card);
             p.Ellipse({0, 0}, s * 0.5f, Ink::Red * t, Ink::Red * t);
         }},
    };
    return functions;
}

bool DrawStageBorder(Painter& painter, std::string_view name, glm::vec2 size, Color tint) {
    const std::string_view prefix = Skin::StageBorder;
    if (!name.starts_with(prefix)) return false;
    size_t stage = 0;
    // Anything but digits after the prefix makes the name a seal, and no digits mean stage 0. The
    // limit is checked before each multiplication, so stage can't exceed 10009 and fits into an
    // int.
    for (const char digit : name.substr(prefix.size())) {
        if (digit < '0' || digit > '9' || stage > 1000) return false;
        stage = stage * 10 + static_cast<size_t>(digit - '0');
    }
    const Color color = Skin::StageColor(static_cast<int>(stage)) * tint;
    const float side = std::min(size.x, size.y);
    painter.Frame({0, 0}, size, side * 0.13f, std::max(2.0f, side * 0.05f), color);
    return true;
}

// The text of a seal for which the game provides none: the first Chinese character of the sprite's name, or its first
// letter.
std::string FirstCharacter(std::string_view name) {
    std::string firstCharacter;
    for (const char32_t character : Text::Characters(name)) {
        // The Chinese, Japanese and Korean blocks of Unicode start here. Such a character wins
        // even over a letter found earlier: "a1火" gives "火", whereas "icon_7" gives "I".
        if (character >= 0x2E80) {
            firstCharacter.clear();
            Text::Append(firstCharacter, character);
            return firstCharacter;
        }
        // The limit of 128 must be checked before isalnum, which isn't defined for values beyond
        // an unsigned char.
        if (firstCharacter.empty() && character < 128 && std::isalnum(static_cast<int>(character))) {
            firstCharacter = static_cast<char>(std::toupper(static_cast<int>(character)));
        }
    }
    return firstCharacter;
}

constexpr Color Ivory = Color::Bytes(250, 238, 210);

// An octagon around the origin that fits into a square of this size.
void DrawOctagon(Painter& painter, float side, const Color& color) {
    // The mesh is built once with a side of 64 and scaled to the requested one: a side of 48 gives
    // a scale of 0.75.
    constexpr float OctagonHalfSize = 32, CornerCut = OctagonHalfSize * 0.55f;
    static const Mesh octagon = Ink::Shape(std::array<glm::vec2, 8>{{{CornerCut, OctagonHalfSize},
                                                                     {OctagonHalfSize, CornerCut},
                                                                     {OctagonHalfSize, -CornerCut},
                                                                     {CornerCut, -OctagonHalfSize},
                                                                     {-CornerCut, -OctagonHalfSize},
                                                                     {-OctagonHalfSize, -CornerCut},
                                                                     {-OctagonHalfSize, CornerCut},
                                                                     {-CornerCut, OctagonHalfSize}}},
                                           Color{});
    painter.Push({0, 0}, 0, glm::vec2(side / (2 * OctagonHalfSize)));
    painter.Draw(octagon, color);
    painter.Pop();
}

// An octagonal seal with a thin frame, or with a rim if the face has a colour of its own.
void DrawOctagonalSeal(Painter& painter, float side, const Color& color, const Color& faceColor) {
    if (side >= 30) {
        painter.Push({0, -side * 0.02f});
        DrawOctagon(painter, side, Ink::Darkened(color, 0.35f));
        painter.Pop();
    }
    DrawOctagon(painter, side, color);
    if (faceColor != color) {
        DrawOctagon(painter, side * 0.84f, faceColor);
    } else if (side >= 30) {
        // The smaller octagon covers all but a thin ring of the lighter one, 1.5 units wide for a
        // side of 100. The mixed colour takes over the alpha, so the ring fades with the seal.
        DrawOctagon(painter, side * 0.85f, Color::Mix(color, Theme::TextOnDark.WithAlpha(color.a), 0.4f));
        DrawOctagon(painter, side * 0.82f, color);
    }
}

void DrawScroll(Painter& painter, float side, const Color& color) {
    // The rods end exactly at the edge of the square, as 0.44 + 0.12 / 2 = 0.5. The sheet ends at
    // 0.45, hidden below them.
    const float rodHeight = side * 0.12f;
    painter.Box({0, 0}, {side * 0.8f, side * 0.9f}, 0, Color::Mix(color, Color{}, 0.05f), color);
    for (const float y : {side * 0.44f, -side * 0.44f}) {
        painter.Box({0, y}, {side, rodHeight}, rodHeight / 2, Ink::Darkened(color, 0.35f), Ink::Darkened(color, 0.55f));
    }
}

}  // namespace

void Skin::SetSealLookup(std::function<std::optional<Seal>(std::string_view)> lookup) {
    GetSealRegistry().lookup = std::move(lookup);
    // The remembered seals come from the previous lookup.
    GetSealRegistry().cache.clear();
}

Seal Skin::SealOf(std::string_view name) {
    SealRegistry& state = GetSealRegistry();
    if (const auto found = state.cache.find(name); found != state.cache.end()) return found->second;
    if (state.lookup) {
        if (const std::optional<Seal> seal = state.lookup(name)) {
            // The answer stays until SetSealLookup is called again, even if the lookup would now
            // return another one. A name without an answer isn't remembered, so the lookup is
            // asked again each time.
            return state.cache.emplace(std::string(name), *seal).first->second;
        }
    }
    return {FirstCharacter(name), ColorOf(name)};
}

Color Skin::StageColor(int stage) {
    // Negative stages become 0 before the conversion to size_t, which would turn them into huge
    // numbers and thus into the last colour. Stage 20 gets the colour of stage 12.
    return StageColors[std::clamp<size_t>(stage < 0 ? 0 : stage, 0, StageColors.size() - 1)];
}

Color Skin::ColorOf(std::string_view name) {
    // An FNV-1a hash, which gives a name the same colour in every run and on every platform. The
    // cast to uint8_t is needed for that, as char is signed on some platforms and not on others.
    uint32_t hash = 2166136261u;
    for (const char byte : name) hash = (hash ^ static_cast<uint8_t>(byte)) * 16777619u;
    return SealColors[(hash >> 8) % SealColors.size()];
}

void Skin::Draw(Painter& painter, std::string_view name, glm::vec2 size, Color tint) {
    if (name.empty()) return;
    // The order matters: a seal can be made from any name, so it must come last.
    if (const auto drawFunction = DrawFunctions().find(name); drawFunction != DrawFunctions().end()) {
        drawFunction->second(painter, size, tint);
    } else if (!DrawStageBorder(painter, name, size, tint)) {
        DrawSeal(painter, SealOf(name), size, tint);
    }
}

// For a side of 100, this gives 50, 38 or 13. DrawSeal uses it only for round and square seals, as
// the others have their own outlines.
float Seal::CornerRadius(float side) const {
    if (shape == Shape::Round) return side / 2;
    return side * (shape == Shape::Octagon || shape == Shape::Stone ? 0.38f : 0.13f);
}

void Skin::DrawSeal(Painter& painter, const Seal& seal, glm::vec2 size, Color tint) {
    const float side = std::min(size.x, size.y);
    const Color color = seal.color * tint;
    const bool isStone = seal.shape == Seal::Shape::Stone, isScroll = seal.shape == Seal::Shape::Scroll;
    if (isStone || seal.shape == Seal::Shape::Octagon) {
        DrawOctagonalSeal(painter, side, color, isStone ? Ivory * tint : color);
    } else if (isScroll) {
        DrawScroll(painter, side, color);
    } else {
        const bool isRound = seal.shape == Seal::Shape::Round;
        const float radius = seal.CornerRadius(side);
        // Unlike octagons and scrolls, these seals fill the whole size, even if it isn't square.
        // The darker copy below looks like a thick edge; small seals go without it.
        if (side >= 30) painter.Box({0, -side * 0.02f}, size, radius, Ink::Darkened(color, 0.35f));
        painter.Box({0, 0}, size, radius, Color::Mix(color, Color{}, 0.05f), color);
        if (side >= 30) {
            const float inset = side * 0.075f;
            // A round frame stays concentric with the seal: for a side of 100, it is 85 wide with
            // radius 42.5.
            painter.Frame({0, 0}, size - inset * 2, isRound ? radius - inset : radius * 0.7f,
                          std::max(1.0f, side * 0.016f), Theme::TextOnDark.Faded(0.4f));
        }
    }
    // Also skips the dots, which are drawn only along with a text.
    if (seal.text.empty() || side < 10) return;
    const int count = std::max(1, ::Text::Length(seal.text));
    // The text takes up to 0.62 of the side, but all characters together at most 0.8 of the width:
    // two characters on 100 x 100 get min(62, 40) = 40. count is at least 1 to avoid a division by
    // zero.
    const float font = std::min(side * (isScroll ? 0.58f : 0.62f), size.x * 0.8f / static_cast<float>(count));
    // Moves down a little if there are dots, which are placed above the text.
    painter.Text({0, seal.dotCount ? -side * 0.04f : 0}, seal.text, font, isStone ? color : Theme::TextOnDark * tint);
    const float dotDistance = side * 0.13f;
    for (int i = 0; i < seal.dotCount; ++i) {
        // Centres the row of dots: for a side of 100, two lie at -6.5 and 6.5, three at -13, 0 and
        // 13.
        const float x = dotDistance * (static_cast<float>(i) - static_cast<float>(seal.dotCount - 1) / 2);
        painter.Ellipse({x, side * 0.36f}, glm::vec2(side * 0.042f), Theme::TextOnDark * tint,
                        Theme::TextOnDark * tint);
    }
}

// Lists the light sprites, so seals, stage borders and unknown names count as dark. A new light
// sprite must be added here.
bool Skin::IsDark(std::string_view name) {
    static constexpr std::array<std::string_view, 10> lightSprites{
        UnselectedTab, Paper, Card, Field, Slot, EmptyStar, UnselectedPageDot, Star, "", Edge};
    return std::find(lightSprites.begin(), lightSprites.end(), name) == lightSprites.end();
}
