#include "battle/lord/beasts/Beast.h"

// Draws the black tortoise with its snake, one of the lords' beasts.
namespace {

constexpr Color Shell = Color::Bytes(76, 92, 112), Deep = Color::Bytes(34, 42, 58), Rim = Color::Bytes(196, 158, 84),
                Skin_ = Color::Bytes(112, 128, 108), Low = Color::Bytes(66, 80, 74), Snake = Color::Bytes(68, 132, 112),
                SnakeLow = Color::Bytes(30, 66, 66);

Mesh Leg(float x, Color light, Color dark) {
    return Beast::Body({{x - 40, 0}, {x + 34, 0}, {x + 40, -50}, {x + 64, -92}, {x - 44, -92}, {x - 36, -46}}, light,
                       dark);
}

const BeastPicture picture("XuanWu", [](Beast& beast) {
    beast.Add(Leg(-110, Low, Low));
    beast.Add(Leg(130, Low, Low));
    beast.Add(Beast::Stroke({{-250, -20}, {-300, -36}, {-340, -10}}, Skin_, 40, 1, 0.1f));

    Mesh head = Beast::Stroke({{-40, -60}, {10, -26}, {40, 20}}, Skin_, 74, 1.1f, 0.9f);
    head.Add(Beast::Body({{6, 20}, {26, 62}, {76, 66}, {118, 40}, {122, 14}, {80, -2}, {30, -4}}, Skin_, Low));
    head.Add(Beast::Dot({78, 42}, {11, 10}, Rim));
    head.Add(Beast::Dot({80, 42}, {5, 6}, Ink::Black));
    head.Add(Beast::Stroke({{118, 20}, {84, 16}, {60, 22}}, Ink::Black, 6, 1, 0.3f));
    beast.Add(std::move(head), {250, 40}, 5, 0.2f);

    Mesh shell = Beast::Body(
        {{-270, -10}, {-240, 110}, {-130, 210}, {0, 240}, {130, 210}, {240, 110}, {270, -10}, {140, -36}, {-140, -36}},
        Shell, Deep);
    const auto plate = [&](float x, float y, float wide, float high) {
        Beast::Points edge{{x - wide, y}, {x - wide * 0.5f, y + high}, {x + wide * 0.5f, y + high},
                           {x + wide, y}, {x + wide * 0.5f, y - high}, {x - wide * 0.5f, y - high}};
        shell.Add(Beast::Pointed(edge, Rim, Rim));
        for (glm::vec2& corner : edge) corner = glm::mix(corner, {x, y}, 0.13f);
        shell.Add(Beast::Pointed(edge, Color::Mix(Shell, Color{}, 0.16f), Deep));
    };
    plate(-128, 138, 68, 42);
    plate(128, 138, 68, 42);
    plate(0, 178, 72, 44);
    plate(-190, 50, 62, 40);
    plate(-64, 70, 72, 46);
    plate(64, 70, 72, 46);
    plate(190, 50, 62, 40);
    shell.Add(Beast::Stroke({{-276, -10}, {-140, -34}, {0, -40}, {140, -34}, {276, -10}}, Rim, 20, 0.7f, 0.7f));
    beast.Add(std::move(shell));
    beast.Add(Leg(-190, Skin_, Low));
    beast.Add(Leg(200, Skin_, Low));

    Mesh snake;
    const Beast::Points way{{-230, 10}, {-270, 120}, {-180, 236}, {-60, 250}, {-30, 330}, {60, 350}};
    snake.Add(Beast::Stroke(way, SnakeLow, 48, 0.3f, 1));
    snake.Add(Beast::Stroke(way, Snake, 36, 0.3f, 1));
    snake.Add(Beast::Body({{40, 330}, {52, 376}, {100, 380}, {142, 354}, {104, 330}}, Snake, SnakeLow));
    snake.Add(Beast::Dot({96, 360}, {7, 7}, Rim));
    snake.Add(Beast::Stroke({{138, 352}, {164, 350}, {182, 362}}, Ink::Red, 6, 1, 0.4f));
    snake.Add(Beast::Stroke({{162, 350}, {180, 340}}, Ink::Red, 5, 1, 0.4f));
    beast.Add(std::move(snake), {0, 0}, 1.5f, 0.5f);
});

}  // namespace
