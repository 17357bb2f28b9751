/*
 * Paints the backdrop of the shop window, its name board, the timber of its shelf and the stands
 * of its goods. The backdrop chooses one picture by shop type: a night with the pedlar, a forge,
 * or an open landscape with a stall whose sign and cloth follow the shop. Shapes that don't change
 * are built once, as static meshes on first use, while the fire, the sparks and the pedlar's step
 * follow the clock. The timber and the places of the goods are computed from the same few heights,
 * so that the goods stand on the boards in both kinds of bay.
 */
#include "city/shops/ShopShelf.h"

#include <algorithm>

#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Flag.h"
#include "platform/ui/Garden.h"
#include "platform/ui/Land.h"
#include "platform/ui/Screen.h"

namespace {

constexpr Color Timber = Color::Bytes(92, 50, 38), TimberLight = Color::Bytes(156, 98, 70);
constexpr Color TimberDark = Color::Bytes(48, 26, 22);

// The shelf on the screen: y of its upper end, lower end and centre, and the thickness of its boards (Lip) and posts.
constexpr float Top = 236, Bottom = -322, Lip = 38, Post = 12, Middle = -37;

// The upper edge of the middle board, in screen coordinates. The board of a high bay lies 44 above
// that of a low one.
float SplitOf(bool isHigh) {
    return isHigh ? -22 : -66;
}

// low and high are the lower left and upper right corners. The whole face is painted first and the
// edges over it: an upright is lit on the left and shaded on the right, a board is lit along its
// top.
void AddBeam(Mesh& mesh, glm::vec2 low, glm::vec2 high, bool isUpright) {
    const auto box = [&](glm::vec2 from, glm::vec2 to, Color above, Color below) {
        mesh.Add(Ink::Gradient({from, {to.x, from.y}, to, {from.x, to.y}}, above, below, 0.8f));
    };
    box(low, high, Timber, isUpright ? Timber : TimberDark);
    if (isUpright) {
        box(low, {low.x + 2.2f, high.y}, TimberLight, TimberLight);
        box({high.x - 3, low.y}, high, TimberDark, TimberDark);
    } else {
        box({low.x, high.y - 2.2f}, high, TimberLight, TimberLight);
    }
}

// A carved bracket below a board.
void AddBracket(Mesh& mesh, glm::vec2 corner, float side) {
    // The outline hangs down from the corner, and a side of -1 mirrors it for the right post.
    Ink::Polyline shape;
    for (const glm::vec2 point :
         {glm::vec2(0, 0), {34, 0}, {32, -5}, {22, -7}, {18, -13}, {10, -15}, {8, -24}, {3, -30}, {0, -34}})
        shape.push_back(corner + glm::vec2(side, 1) * point);
    mesh.Add(Ink::Gradient(shape, Timber, TimberDark, 0.8f));
}

// Builds the bay around its own centre, hence the subtraction of Middle. High is 273 and Low is
// -285; with 20 more at the top and 8 at the bottom, the timber runs from -293 to 293, which is
// the 586 of Height.
Mesh MakeBay(bool isHigh) {
    constexpr float Half = ShelfTimber::Width / 2, High = Top - Middle, Low = Bottom - Middle;
    const float split = SplitOf(isHigh) - Middle;
    Mesh mesh;
    // One pair hangs from the top board and one from the underside of the middle board. They are
    // added first, so that boards and posts cover their edges.
    for (const float under : {High, split - Lip}) {
        AddBracket(mesh, {-Half + Post / 2, under}, 1);
        AddBracket(mesh, {Half - Post / 2, under}, -1);
    }
    AddBeam(mesh, {-Half, split - Lip}, {Half, split}, false);
    // The bottom and top boards reach 1 beyond the bay on each side, over the joint with its
    // neighbour.
    AddBeam(mesh, {-Half - 1, Low - 8}, {Half + 1, Low + Lip}, false);
    // Only half a post on each side: two bays without a gap between them make up one post of 12.
    AddBeam(mesh, {-Half, Low}, {-Half + Post / 2, High}, true);
    AddBeam(mesh, {Half - Post / 2, Low}, {Half, High}, true);
    AddBeam(mesh, {-Half - 1, High}, {Half + 1, High + 20}, false);
    return mesh;
}

constexpr float MerchantPlace = 420;  // centre of the merchant, or of his stall, which the dialog of an item covers

// The travelling merchant with his goods on a pole, centred above the ground.
Mesh MakePedlar() {
    constexpr Color ink = Color::Bytes(20, 20, 34);
    Mesh mesh = Ink::Shape(
        Ink::Polyline{{-10, 66}, {11, 66}, {13, 50}, {10, 40}, {18, 21}, {-15, 18}, {-8, 40}, {-12, 52}}, ink);
    mesh.Add(Ink::Line({{-7, 24}, {-11, 12}, {-18, 2}, {-11, 1}}, 5.5f, ink));
    mesh.Add(Ink::Line({{9, 24}, {15, 14}, {17, 2}, {25, 2}}, 5.5f, ink));
    mesh.Add(Ink::Line({{10, 61}, {19, 52}, {25, 66}}, 4.6f, ink));
    mesh.Add(Ink::Shape(Ink::Oval({1, 73}, {7, 9}, 16), ink));
    mesh.Add(Ink::Shape(Ink::Polyline{{-22, 78}, {24, 77}, {1, 95}}, ink));  // the merchant's straw hat
    mesh.Add(Ink::Line({{-62, 60}, {-30, 66}, {0, 68}, {32, 66}, {64, 58}}, 3.4f, ink));
    for (const float side : {-1.0f, 1.0f}) {
        // The pole slopes, so the cords start at 60 on the left and at 58 on the right.
        const float x = side * 61, y = side < 0 ? 60.0f : 58.0f;
        for (const float cord : {-9.0f, 9.0f}) mesh.Add(Ink::Line({{x, y}, {x + cord, y - 30}}, 1.4f, ink));
        mesh.Add(
            Ink::Shape(Ink::Polyline{{x - 15, y - 30}, {x + 15, y - 30}, {x + 12, y - 50}, {x - 12, y - 50}}, ink));
        for (const float good : {-8.0f, 0.0f, 8.0f})
            mesh.Add(Ink::Shape(Ink::Oval({x + good, y - 28}, {5, 6}, 12), ink));
    }
    return mesh;
}

void DrawNight(Painter& painter) {
    static const Mesh far = [] {
        Mesh mesh = Ink::Bands({{360, Color::Bytes(24, 32, 56)}, {-360, Color::Bytes(84, 86, 106)}});
        const Color hill = Color::Bytes(66, 76, 100);
        mesh.Add(Ink::Range([](float x) { return 10 + 34 * Ink::Wave(15, x / 280); }, 260, hill, hill.WithAlpha(0)));
        return mesh;
    }();
    static const Mesh near = [] {
        const Color ground = Color::Bytes(34, 38, 58), low = Color::Bytes(22, 24, 38);
        Mesh mesh = Ink::Bands({{-340, low}, {-360, low}});
        mesh.Add(Ink::Range([](float x) { return -96 + 20 * Ink::Wave(19, x / 440); }, 270, ground, low));
        return mesh;
    }();
    static const Mesh man = MakePedlar();
    const glm::vec2 moon(MerchantPlace, 66);
    painter.Draw(far);
    Ink::DrawLight(painter, moon, {330, 330}, Color::Bytes(255, 240, 200, 120));
    painter.Ellipse(moon, {164, 164}, Color::Bytes(255, 248, 222), Color::Bytes(246, 230, 184));
    painter.Draw(near);
    // The absolute value keeps the step from going below 0, so the merchant rises from the ground
    // but doesn't sink into it. The lights get the same step to stay at his baskets: 61 in his
    // mesh, times the scale of 1.7, is about 104.
    const float step = std::abs(Ink::Wave(3, Time::RealIdleTime() * 0.8f)) * 3;
    for (const float side : {-1.0f, 1.0f})
        Ink::DrawLight(painter, {moon.x + side * 104, -48 + step}, {60, 60}, Color::Bytes(255, 180, 90, 170));
    painter.Push({moon.x, -108 + step}, 0, glm::vec2(1.7f));
    painter.Draw(man);
    painter.Pop();
}

void DrawForge(Painter& painter) {
    // The height -180 occurs twice, with the colour of the wall and then of the floor, so that
    // they meet in an edge instead of blending.
    static const Mesh room = Ink::Bands({{360, Color::Bytes(34, 27, 25)},
                                         {-180, Color::Bytes(70, 44, 34)},
                                         {-180, Color::Bytes(52, 38, 32)},
                                         {-360, Color::Bytes(26, 20, 18)}});
    const float now = Time::RealIdleTime();
    painter.Draw(room);
    painter.Push({MerchantPlace, 0});
    Ink::DrawLight(painter, {0, -60}, {460, 360}, Color::Bytes(255, 140, 60, 170));
    constexpr Color stone = Color::Bytes(64, 54, 50), dark = Color::Bytes(34, 28, 26);
    painter.Box({0, -236}, {330, 120}, 10, stone, dark);
    painter.Box({0, -182}, {300, 22}, 8, Color::Bytes(255, 170, 80), Color::Bytes(190, 70, 30));
    Ink::DrawFire(painter, {0, -184}, 230, 4, now);
    Ink::DrawSparks(painter, {0, 90}, {300, 480}, 40, Color::Bytes(255, 214, 130), Color::Bytes(255, 130, 50), 8, now);
    painter.Pop();
}

// Sign and colour of each shop's flag.
struct Trade {
    const char* sign;
    Color cloth;
};
// NormalShop takes the default. The merchant's shop and the weapon shop don't get here, since
// ShopScene::Draw returns before it asks for their trade.
Trade TradeOf(ShopType shop) {
    switch (shop) {
        case ShopType::ArenaShop: return {"武", Ink::Indigo};
        case ShopType::SurviveShop: return {"护", Ink::Gold};
        case ShopType::GangShop: return {"帮", Color::Bytes(178, 58, 50)};
        default: return {"市", Decor::AwningJade};
    }
}

void DrawStall(Painter& painter, const Trade& trade) {
    // One flag serves all shops, so its sign has to be set again before each drawing.
    static Flag flag;
    flag.sign = trade.sign;
    flag.size = {105, 150};
    painter.Push({MerchantPlace + 126, 186});
    flag.Draw(painter);
    painter.Pop();
    Decor::DrawStall(painter, {MerchantPlace - 10, -162}, 1, trade.cloth, Time::RealIdleTime());
}

void DrawDay(Painter& painter, ShopType shop) {
    if (shop == ShopType::GangShop) return Garden::DrawMeadow(painter, 3);
    static Land land;
    land.seed = static_cast<int>(shop);
    land.Draw(painter);
    // Only the arena shop goes on. Its evening colours are partly transparent, so they have to be
    // laid over the finished land.
    if (shop != ShopType::ArenaShop) return;
    // An evening landscape.
    static const Mesh evening =
        Ink::Bands({{360, Color::Bytes(214, 110, 60, 90)}, {-360, Color::Bytes(244, 196, 120, 40)}});
    painter.Draw(evening);
    Ink::DrawLight(painter, {MerchantPlace, 40}, {420, 300}, Color::Bytes(255, 170, 90, 120));
}

}  // namespace

void ShopScene::Draw(Painter& painter) {
    // The two dark scenes have no stall. IsDark lists the same two shops, so change both together;
    // otherwise, widgets that ask it get a style for the wrong background.
    if (shop == ShopType::ShenMiShop) return DrawNight(painter);
    if (shop == ShopType::WeaponShop) return DrawForge(painter);
    DrawDay(painter, shop);
    DrawStall(painter, TradeOf(shop));
}

void ShopBoard::Draw(Painter& painter) {
    constexpr float Widest = 285;
    // Long names get a smaller font, so that the text takes up 235 at most: a text 8 wide at size
    // 1 gets 235 / 8, about 29, while one 4 wide keeps 46. The lower limit of 1 prevents a
    // division by zero for an empty text.
    const float font = std::min(46.0f, (Widest - 50) / std::max(Painter::Measure(text, 1).x, 1.0f));
    // Moves the centre by half the difference in width, which keeps the left end in place. For
    // example, a board of 254 on a widget of 200 has its centre at 27 and begins at 27 - 127 =
    // -100, the widget's left edge.
    const glm::vec2 board(Painter::Measure(text, font).x + 70 * font / 46, 74), place((board.x - size.x) / 2, 0);
    painter.Shadow(place + glm::vec2(0, -3), board, 5, 12, Ink::Black.WithAlpha(0.45f));
    painter.Box(place, board, 5, Color::Bytes(48, 39, 35), Ink::Night);
    painter.Frame(place, board - 12.0f, 3, 2, Ink::Gold);
    painter.Text(place, text, font, Color::Bytes(252, 228, 170));
}

// The centre of an item is 57 above its board, which fits the stand that ShopItemView draws at
// -57. The upper place is at -66 + 57 + 37 = 28 in a low bay and at 72 in a high one; the lower
// place is at -190 in both.
glm::vec2 ShelfTimber::PlaceOf(bool isUpper, bool isHigh) {
    return {0, (isUpper ? SplitOf(isHigh) : Bottom + Lip) + 57 - Middle};
}

// Measured from the item's centre to the underside of the board above it: 245 in the upper and 123
// in the lower place of a low bay, 201 and 167 in a high one.
float ShelfTimber::CeilingOf(bool isUpper, bool isHigh) {
    return (isUpper ? Top : SplitOf(isHigh) - Lip) - Middle - PlaceOf(isUpper, isHigh).y;
}

void ShelfTimber::Draw(Painter& painter) {
    // All bays share these two meshes, so isHigh may change at any time without a rebuild.
    static const Mesh low = MakeBay(false), high = MakeBay(true);
    painter.Draw(isHigh ? high : low);
}

void DrawPedestal(Painter& painter, glm::vec2 foot, float size) {
    static const Mesh stand = Ink::Gradient({{-52, 11},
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
                                            TimberLight, TimberDark, 0.8f);
    // The shadow is painted before the stand and outside the Push, so it has to apply the size
    // itself.
    painter.Ellipse(foot + glm::vec2(0, 2), glm::vec2(66, 9) * size, Ink::Black.WithAlpha(0.4f),
                    Ink::Black.WithAlpha(0));
    painter.Push(foot, 0, glm::vec2(size));
    painter.Draw(stand);
    painter.Pop();
}
