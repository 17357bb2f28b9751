/*
 * Paints the scenery of a shop: a backdrop chosen by shop type, the sign with the name, the wooden
 * shelf parts and the stands under items. ShopScene::Draw picks a night, forge or day scene, and a
 * stall follows the day scene. ShelfFrame paints its wood from the same height constants from
 * which it computes its compartments, so both follow when a height changes. Fixed shapes are built
 * once into static meshes, while moving lights, fire and the merchant are placed anew on each
 * draw.
 */
#include "city/shops/scenery/ShopShelf.h"

#include <algorithm>

#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Flag.h"
#include "platform/ui/Garden.h"
#include "platform/ui/Land.h"
#include "platform/ui/Screen.h"

namespace {

constexpr Color WoodColor = Color::Bytes(92, 50, 38), LightWoodColor = Color::Bytes(156, 98, 70);
constexpr Color DarkWoodColor = Color::Bytes(48, 26, 22);

// Subtracting ShelfCenterY turns these heights into ones relative to the shelf part. With the 20
// units of top board and the 8 below ShelfBottomY that PaintShelfSection adds, the wood runs from
// 256 down to -330: the middle is -37 and the height 586, which must stay equal to
// ShelfFrame::Height.
constexpr float ShelfTopY = 236, ShelfBottomY = -322, BoardThickness = 38, PostWidth = 12, ShelfCenterY = -37;

// The top surface of the middle board; the wood reaches BoardThickness further down.
float MiddleBoardY(bool hasHighMiddleBoard) {
    return hasHighMiddleBoard ? -22 : -66;
}

// Lays thin strips over a plain box: a light left and a dark right edge on a post, a light top
// edge on a board. The strips come after the box, which would otherwise cover them.
void AddTimber(Mesh& mesh, glm::vec2 bottomLeft, glm::vec2 topRight, bool isVertical) {
    const auto addBox = [&](glm::vec2 from, glm::vec2 to, Color topColor, Color bottomColor) {
        mesh.Add(Ink::Gradient({from, {to.x, from.y}, to, {from.x, to.y}}, topColor, bottomColor, 0.8f));
    };
    addBox(bottomLeft, topRight, WoodColor, isVertical ? WoodColor : DarkWoodColor);
    if (isVertical) {
        addBox(bottomLeft, {bottomLeft.x + 2.2f, topRight.y}, LightWoodColor, LightWoodColor);
        addBox({topRight.x - 3, bottomLeft.y}, topRight, DarkWoodColor, DarkWoodColor);
    } else {
        addBox({bottomLeft.x, topRight.y - 2.2f}, topRight, LightWoodColor, LightWoodColor);
    }
}

// A carved bracket below a board.
void AddBracket(Mesh& mesh, glm::vec2 cornerPosition, float side) {
    Ink::Polyline outline;
    // The points run from the corner out along the board and back to the post, 34 units each way.
    // A side of -1 mirrors them for the right post.
    for (const glm::vec2 point :
         {glm::vec2(0, 0), {34, 0}, {32, -5}, {22, -7}, {18, -13}, {10, -15}, {8, -24}, {3, -30}, {0, -34}})
        outline.push_back(cornerPosition + glm::vec2(side, 1) * point);
    mesh.Add(Ink::Gradient(outline, WoodColor, DarkWoodColor, 0.8f));
}

// Each side gets half of PostWidth, so that parts set edge to edge form whole posts.
Mesh PaintShelfSection(bool hasHighMiddleBoard) {
    constexpr float HalfWidth = ShelfFrame::Width / 2, TopY = ShelfTopY - ShelfCenterY,
                    BottomY = ShelfBottomY - ShelfCenterY;
    const float middleBoardY = MiddleBoardY(hasHighMiddleBoard) - ShelfCenterY;
    Mesh mesh;
    // Both heights are undersides of boards. The brackets come first so that the timber covers
    // their edges.
    for (const float bracketY : {TopY, middleBoardY - BoardThickness}) {
        AddBracket(mesh, {-HalfWidth + PostWidth / 2, bracketY}, 1);
        AddBracket(mesh, {HalfWidth - PostWidth / 2, bracketY}, -1);
    }
    AddTimber(mesh, {-HalfWidth, middleBoardY - BoardThickness}, {HalfWidth, middleBoardY}, false);
    // The bottom and top boards reach one unit past either side, so they overlap those of an
    // adjoining part and leave no gap. The middle board stops at the width, as the next part may
    // have it at another height.
    AddTimber(mesh, {-HalfWidth - 1, BottomY - 8}, {HalfWidth + 1, BottomY + BoardThickness}, false);
    AddTimber(mesh, {-HalfWidth, BottomY}, {-HalfWidth + PostWidth / 2, TopY}, true);
    AddTimber(mesh, {HalfWidth - PostWidth / 2, BottomY}, {HalfWidth, TopY}, true);
    AddTimber(mesh, {-HalfWidth - 1, TopY}, {HalfWidth + 1, TopY + 20}, false);
    return mesh;
}

constexpr float MerchantX = 420;  // centre of the merchant, or of his stall, which the dialog of an item covers

// The travelling merchant with his goods on a pole, centred above the ground.
Mesh PaintMerchant() {
    constexpr Color inkColor = Color::Bytes(20, 20, 34);
    Mesh mesh = Ink::Shape(
        Ink::Polyline{{-10, 66}, {11, 66}, {13, 50}, {10, 40}, {18, 21}, {-15, 18}, {-8, 40}, {-12, 52}}, inkColor);
    mesh.Add(Ink::Line({{-7, 24}, {-11, 12}, {-18, 2}, {-11, 1}}, 5.5f, inkColor));
    mesh.Add(Ink::Line({{9, 24}, {15, 14}, {17, 2}, {25, 2}}, 5.5f, inkColor));
    mesh.Add(Ink::Line({{10, 61}, {19, 52}, {25, 66}}, 4.6f, inkColor));
    mesh.Add(Ink::Shape(Ink::EllipsePoints({1, 73}, {7, 9}, 16), inkColor));
    mesh.Add(Ink::Shape(Ink::Polyline{{-22, 78}, {24, 77}, {1, 95}}, inkColor));  // the merchant's straw hat
    mesh.Add(Ink::Line({{-62, 60}, {-30, 66}, {0, 68}, {32, 66}, {64, 58}}, 3.4f, inkColor));
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * 61, y = side < 0 ? 60.0f : 58.0f;
        for (const float cordOffset : {-9.0f, 9.0f})
            mesh.Add(Ink::Line({{x, y}, {x + cordOffset, y - 30}}, 1.4f, inkColor));
        mesh.Add(Ink::Shape(Ink::Polyline{{x - 15, y - 30}, {x + 15, y - 30}, {x + 12, y - 50}, {x - 12, y - 50}},
                            inkColor));
        for (const float goodsOffset : {-8.0f, 0.0f, 8.0f})
            mesh.Add(Ink::Shape(Ink::EllipsePoints({x + goodsOffset, y - 28}, {5, 6}, 12), inkColor));
    }
    return mesh;
}

void DrawNightScene(Painter& painter) {
    static const Mesh hillsMesh = [] {
        Mesh mesh = Ink::FullScreenGradient({{360, Color::Bytes(24, 32, 56)}, {-360, Color::Bytes(84, 86, 106)}});
        const Color hillColor = Color::Bytes(66, 76, 100);
        mesh.Add(Ink::PaintHillRange([](float x) { return 10 + 34 * Ink::Wave(15, x / 280); }, 260, hillColor,
                                     hillColor.WithAlpha(0)));
        return mesh;
    }();
    static const Mesh groundMesh = [] {
        const Color groundColor = Color::Bytes(34, 38, 58), bottomColor = Color::Bytes(22, 24, 38);
        Mesh mesh = Ink::FullScreenGradient({{-340, bottomColor}, {-360, bottomColor}});
        mesh.Add(Ink::PaintHillRange([](float x) { return -96 + 20 * Ink::Wave(19, x / 440); }, 270, groundColor,
                                     bottomColor));
        return mesh;
    }();
    static const Mesh merchantMesh = PaintMerchant();
    const glm::vec2 moonPosition(MerchantX, 66);
    painter.Draw(hillsMesh);
    Ink::DrawLight(painter, moonPosition, {330, 330}, Color::Bytes(255, 240, 200, 120));
    painter.Ellipse(moonPosition, {164, 164}, Color::Bytes(255, 248, 222), Color::Bytes(246, 230, 184));
    painter.Draw(groundMesh);
    // The absolute value lets the merchant bounce up from his resting height and never sink below
    // it. The two lights add the same bobHeight, so they move with his goods.
    const float bobHeight = std::abs(Ink::Wave(3, Time::RealIdleAnimationTime() * 0.8f)) * 3;
    // The loads hang 61 units from the merchant's middle, and he is drawn 1.7 times as large: 61 *
    // 1.7 is about 104.
    for (const float side : {-1.0f, 1.0f})
        Ink::DrawLight(painter, {moonPosition.x + side * 104, -48 + bobHeight}, {60, 60},
                       Color::Bytes(255, 180, 90, 170));
    painter.Push({moonPosition.x, -108 + bobHeight}, 0, glm::vec2(1.7f));
    painter.Draw(merchantMesh);
    painter.Pop();
}

void DrawForgeScene(Painter& painter) {
    // Two stops at the same height, -180, give a hard edge between wall and floor instead of a
    // blend.
    static const Mesh background = Ink::FullScreenGradient({{360, Color::Bytes(34, 27, 25)},
                                                            {-180, Color::Bytes(70, 44, 34)},
                                                            {-180, Color::Bytes(52, 38, 32)},
                                                            {-360, Color::Bytes(26, 20, 18)}});
    const float now = Time::RealIdleAnimationTime();
    painter.Draw(background);
    painter.Push({MerchantX, 0});
    Ink::DrawLight(painter, {0, -60}, {460, 360}, Color::Bytes(255, 140, 60, 170));
    constexpr Color stoneColor = Color::Bytes(64, 54, 50), darkStoneColor = Color::Bytes(34, 28, 26);
    painter.Box({0, -236}, {330, 120}, 10, stoneColor, darkStoneColor);
    painter.Box({0, -182}, {300, 22}, 8, Color::Bytes(255, 170, 80), Color::Bytes(190, 70, 30));
    Ink::DrawFire(painter, {0, -184}, 230, 4, now);
    Ink::DrawSparks(painter, {0, 90}, {300, 480}, 40, Color::Bytes(255, 214, 130), Color::Bytes(255, 130, 50), 8, now);
    painter.Pop();
}

// Sign and colour of each shop's flag.
struct StallStyle {
    const char* flagText;
    Color clothColor;
};
// ShenMiShop and WeaponShop do not get here, because ShopScene::Draw returns before the stall for
// them. Other types without a case take the default.
StallStyle GetStallStyle(ShopType shopType) {
    switch (shopType) {
        case ShopType::ArenaShop: return {"武", Ink::Indigo};
        case ShopType::SurviveShop: return {"护", Ink::Gold};
        case ShopType::GangShop: return {"帮", Color::Bytes(178, 58, 50)};
        default: return {"市", Decor::AwningJade};
    }
}

void DrawStall(Painter& painter, const StallStyle& style) {
    // One Flag serves all shop types, so its text has to be set again before each draw.
    static Flag flag;
    flag.text = style.flagText;
    flag.size = {105, 150};
    painter.Push({MerchantX + 126, 186});
    flag.Draw(painter);
    painter.Pop();
    Decor::DrawStall(painter, {MerchantX - 10, -162}, 1, style.clothColor, Time::RealIdleAnimationTime());
}

void DrawDayScene(Painter& painter, ShopType shopType) {
    if (shopType == ShopType::GangShop) return Garden::DrawMeadow(painter, 3);
    static Land land;
    land.seed = static_cast<int>(shopType);
    land.Draw(painter);
    if (shopType != ShopType::ArenaShop) return;
    // An evening landscape.
    static const Mesh eveningLight =
        Ink::FullScreenGradient({{360, Color::Bytes(214, 110, 60, 90)}, {-360, Color::Bytes(244, 196, 120, 40)}});
    painter.Draw(eveningLight);
    Ink::DrawLight(painter, {MerchantX, 40}, {420, 300}, Color::Bytes(255, 170, 90, 120));
}

}  // namespace

// The two types that return early are those for which IsDark is true; a new dark scene has to be
// entered in both places.
void ShopScene::Draw(Painter& painter) {
    if (shopType == ShopType::ShenMiShop) return DrawNightScene(painter);
    if (shopType == ShopType::WeaponShop) return DrawForgeScene(painter);
    DrawDayScene(painter, shopType);
    DrawStall(painter, GetStallStyle(shopType));
}

void ShopSign::Draw(Painter& painter) {
    constexpr float MaxSignWidth = 285;
    // Measuring at size 1 gives the width per unit of font size. A width of 4 would allow 235 / 4
    // = 58.75 and is held at 46; a width of 8 gives about 29.4. The lower bound of 1 keeps an
    // empty text from dividing by zero.
    const float signFontSize = std::min(46.0f, (MaxSignWidth - 50) / std::max(Painter::Measure(text, 1).x, 1.0f));
    // The margin shrinks with the font. The shifted centre keeps the sign's left edge on the
    // widget's left edge for any text: a sign 254 wide in a widget 300 wide is centred at -23, and
    // -23 - 127 = -150.
    const glm::vec2 signSize(Painter::Measure(text, signFontSize).x + 70 * signFontSize / 46, 74),
        signCenter((signSize.x - size.x) / 2, 0);
    painter.Shadow(signCenter + glm::vec2(0, -3), signSize, 5, 12, Ink::Black.WithAlpha(0.45f));
    painter.Box(signCenter, signSize, 5, Color::Bytes(48, 39, 35), Ink::Night);
    painter.Frame(signCenter, signSize - 12.0f, 3, 2, Ink::Gold);
    painter.Text(signCenter, text, signFontSize, Color::Bytes(252, 228, 170));
}

// A point 57 units above the board that carries the compartment. The upper one is at 72 with the
// high middle board and at 28 with the low one, the lower one at -190 with either.
glm::vec2 ShelfFrame::CompartmentPosition(bool isUpper, bool hasHighMiddleBoard) {
    return {0, (isUpper ? MiddleBoardY(hasHighMiddleBoard) : ShelfBottomY + BoardThickness) + 57 - ShelfCenterY};
}

// Measured from the compartment's position, not from the board below it, up to the underside of
// the board above. The high middle board gives 201 for the upper and 167 for the lower
// compartment, the low one 245 and 123.
float ShelfFrame::CompartmentHeight(bool isUpper, bool hasHighMiddleBoard) {
    return (isUpper ? ShelfTopY : MiddleBoardY(hasHighMiddleBoard) - BoardThickness) - ShelfCenterY -
           CompartmentPosition(isUpper, hasHighMiddleBoard).y;
}

void ShelfFrame::Draw(Painter& painter) {
    static const Mesh lowSection = PaintShelfSection(false), highSection = PaintShelfSection(true);
    painter.Draw(hasHighMiddleBoard ? highSection : lowSection);
}

void DrawPedestal(Painter& painter, glm::vec2 basePoint, float size) {
    // Painted at size 1 with its feet at y 0, so scaling about basePoint keeps them on that point.
    static const Mesh pedestal = Ink::Gradient({{-52, 11},
                                                {52, 11},
                                                {48, 6},
                                                {40, 5},
                                                {44, 0},
                                                {32, 0},
                                                {28, 4},
                                                {-28, 4},
                                                {-32, 0},
                                                {-44, 0},
                                                {-40, 5},
                                                {-48, 6}},
                                               LightWoodColor, DarkWoodColor, 0.8f);
    // The shadow is drawn outside the Push and therefore multiplied by size here.
    painter.Ellipse(basePoint + glm::vec2(0, 2), glm::vec2(66, 9) * size, Ink::Black.WithAlpha(0.4f),
                    Ink::Black.WithAlpha(0));
    painter.Push(basePoint, 0, glm::vec2(size));
    painter.Draw(pedestal);
    painter.Pop();
}
