/*
 * Assembles a tortoise and the snake on its back out of shapes that overlap. The registered
 * function adds the far legs, tail and head first, then the shell, the near legs and finally the
 * snake, so each covers what came before. Head and snake swing as parts of their own, while shell
 * and legs stay still.
 */
#include "battle/lord/beasts/Beast.h"

// Draws the black tortoise with its snake, one of the lords' beasts.
namespace {

constexpr Color Shell = Color::Bytes(76, 92, 112), Deep = Color::Bytes(34, 42, 58), Rim = Color::Bytes(196, 158, 84),
                SkinColor = Color::Bytes(112, 128, 108), SkinShadeColor = Color::Bytes(66, 80, 74),
                Snake = Color::Bytes(68, 132, 112), SnakeBellyColor = Color::Bytes(30, 66, 66);

// The sole lies at y = -92. Beast::Paint raises the origin by 0.92 of the radius, so the feet
// stand at height 0 apart from the breathing.
Mesh PaintLeg(float x, Color light, Color dark) {
    return Beast::PaintRoundedShape(
        {{x - 40, 0}, {x + 34, 0}, {x + 40, -50}, {x + 64, -92}, {x - 44, -92}, {x - 36, -46}}, light, dark);
}

const BeastPicture picture("XuanWu", [](Beast& beast) {
    beast.Add(PaintLeg(-110, SkinShadeColor, SkinShadeColor));
    beast.Add(PaintLeg(130, SkinShadeColor, SkinShadeColor));
    beast.Add(Beast::PaintStroke({{-250, -20}, {-300, -36}, {-340, -10}}, SkinColor, 40, 1, 0.1f));

    // The neck starts to the left of and below the head's joint, so that the shell, which is added
    // later, overlaps its beginning.
    Mesh head = Beast::PaintStroke({{-40, -60}, {10, -26}, {40, 20}}, SkinColor, 74, 1.1f, 0.9f);
    head.Add(Beast::PaintRoundedShape({{6, 20}, {26, 62}, {76, 66}, {118, 40}, {122, 14}, {80, -2}, {30, -4}},
                                      SkinColor, SkinShadeColor));
    head.Add(Beast::PaintDot({78, 42}, {11, 10}, Rim));
    head.Add(Beast::PaintDot({80, 42}, {5, 6}, Ink::Black));
    head.Add(Beast::PaintStroke({{118, 20}, {84, 16}, {60, 22}}, Ink::Black, 6, 1, 0.3f));
    beast.Add(std::move(head), {250, 40}, 5, 0.2f);

    Mesh shell = Beast::PaintRoundedShape(
        {{-270, -10}, {-240, 110}, {-130, 210}, {0, 240}, {130, 210}, {240, 110}, {270, -10}, {140, -36}, {-140, -36}},
        Shell, Deep);
    // Adds to the shell mesh by reference, so all plates must be painted before that mesh is moved
    // into the beast.
    const auto addPlate = [&](float x, float y, float halfWidth, float halfHeight) {
        Beast::Points plateOutline{
            {x - halfWidth, y}, {x - halfWidth * 0.5f, y + halfHeight}, {x + halfWidth * 0.5f, y + halfHeight},
            {x + halfWidth, y}, {x + halfWidth * 0.5f, y - halfHeight}, {x - halfWidth * 0.5f, y - halfHeight}};
        shell.Add(Beast::PaintPolygon(plateOutline, Rim, Rim));
        // Pulls each corner 13 percent towards the centre, so that the first hexagon remains
        // visible as a rim. A half width of 72 shrinks to about 62.6.
        for (glm::vec2& outlinePoint : plateOutline) outlinePoint = glm::mix(outlinePoint, {x, y}, 0.13f);
        shell.Add(Beast::PaintPolygon(plateOutline, Color::Mix(Shell, Color{}, 0.16f), Deep));
    };
    addPlate(-128, 138, 68, 42);
    addPlate(128, 138, 68, 42);
    addPlate(0, 178, 72, 44);
    addPlate(-190, 50, 62, 40);
    addPlate(-64, 70, 72, 46);
    addPlate(64, 70, 72, 46);
    addPlate(190, 50, 62, 40);
    // Runs along the lower edge of the shell and is added after the plates, so it lies over them.
    shell.Add(Beast::PaintStroke({{-276, -10}, {-140, -34}, {0, -40}, {140, -34}, {276, -10}}, Rim, 20, 0.7f, 0.7f));
    beast.Add(std::move(shell));
    beast.Add(PaintLeg(-190, SkinColor, SkinShadeColor));
    beast.Add(PaintLeg(200, SkinColor, SkinShadeColor));

    Mesh snake;
    const Beast::Points snakePath{{-230, 10}, {-270, 120}, {-180, 236}, {-60, 250}, {-30, 330}, {60, 350}};
    // The wider dark stroke shows as an edge around the narrower one: 6 on each side at the head,
    // where the scale is 1, and 1.8 at the thin tail end.
    snake.Add(Beast::PaintStroke(snakePath, SnakeBellyColor, 48, 0.3f, 1));
    snake.Add(Beast::PaintStroke(snakePath, Snake, 36, 0.3f, 1));
    snake.Add(
        Beast::PaintRoundedShape({{40, 330}, {52, 376}, {100, 380}, {142, 354}, {104, 330}}, Snake, SnakeBellyColor));
    snake.Add(Beast::PaintDot({96, 360}, {7, 7}, Rim));
    snake.Add(Beast::PaintStroke({{138, 352}, {164, 350}, {182, 362}}, Ink::Red, 6, 1, 0.4f));
    snake.Add(Beast::PaintStroke({{162, 350}, {180, 340}}, Ink::Red, 5, 1, 0.4f));
    // The joint is the centre of the piece, so the whole snake rocks by 1.5 degrees without
    // bending.
    beast.Add(std::move(snake), {0, 0}, 1.5f, 0.5f);
});

}  // namespace
