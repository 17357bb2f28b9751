#include <cmath>

#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: a snowy valley with furnaces.
namespace {

void DrawFurnace(Landscape& land, int number) {
    Painter& painter = land.painter;
    const Color clayColor = Color::Bytes(116, 84, 74), shadowColor = Color::Bytes(66, 48, 50),
                glowColor = Color::Bytes(255, 160, 70);
    for (int puffIndex = 0; puffIndex < 5; ++puffIndex) {  // smoke above the furnace
        const float puffProgress = std::fmod(land.time * 0.12f + 0.2f * puffIndex + 0.13f * std::abs(number), 1.0f);
        const Color smokeColor = Color::Bytes(104, 104, 116).WithAlpha(0.5f * (1 - puffProgress));
        painter.Ellipse({9 * puffProgress * puffProgress, 11 + 15 * puffProgress},
                        glm::vec2(1.2f + 4.5f * puffProgress), smokeColor, smokeColor.WithAlpha(0));
    }
    painter.Fan(std::array{glm::vec2(-2, 11), glm::vec2(2, 11), glm::vec2(5.5f, 0), glm::vec2(-5.5f, 0)},
                std::array{shadowColor, clayColor, clayColor, shadowColor});
    painter.Ellipse({0, 2}, glm::vec2(9, 6), glowColor.WithAlpha(0.55f + 0.1f * std::sin(land.time * 6)),
                    glowColor.WithAlpha(0));
    painter.Ellipse({0, 1.8f}, {2.1f, 2.2f}, Color::Bytes(255, 236, 170), glowColor);
    painter.Ellipse({0, -0.6f}, {6.5f, 1.3f}, Color::Bytes(250, 244, 238), Color::Bytes(240, 240, 242));
    painter.Line({-2.3f, 11}, {2.3f, 11}, 0.8f, 0.8f, Color::Bytes(244, 246, 250));
}

void DrawScenery(Landscape& land) {
    land.DrawSky(Color::Bytes(150, 166, 184), Color::Bytes(232, 234, 234));
    land.DrawHills({.distance = 620, .height = 210, .width = 150, .valleyDepth = 0.4f, .seed = 71},
                   Color::Bytes(206, 216, 226), Color::Bytes(232, 234, 236), Color::Bytes(112, 128, 148, 170));
    land.DrawHills({.distance = 260, .height = 72, .width = 70, .valleyDepth = 0.5f, .seed = 73},
                   Color::Bytes(238, 242, 246), Color::Bytes(206, 214, 224), Color::Bytes(90, 104, 124, 190));
    land.DrawGround(Color::Bytes(236, 238, 240), Color::Bytes(172, 184, 200));
    land.DrawObjectRow({150, 9, 0, 0.9f}, [&](int i) {  // bare firs
        const float height = 7 + 5 * Ink::SeededRandom(1, i);
        for (int tier = 0; tier < 3; ++tier) {
            const float tierBottom = height * (0.14f + 0.24f * tier), tierHalfWidth = height * (0.24f - 0.055f * tier);
            land.painter.Fan(
                std::array{glm::vec2(0, tierBottom + height * 0.38f), glm::vec2(tierHalfWidth, tierBottom),
                           glm::vec2(-tierHalfWidth, tierBottom)},
                std::array{Color::Bytes(236, 240, 244), Color::Bytes(72, 94, 98), Color::Bytes(94, 116, 118)});
        }
    });
    land.DrawObjectRow({92, 39, 8, 0.4f}, [&](int i) { DrawFurnace(land, i); });
    land.DrawGroundStrokes(Color::Bytes(122, 138, 160, 100), 3, 75);
    land.DrawGroundStrokes(Color::Bytes(255, 255, 255, 170), 3, 76);
}

void DrawSnow(Landscape& land) {
    land.DrawFallingParticles({.count = 70, .speed = {-26, -62}, .size = 3.2f, .swayWidth = 18},
                              Color::Bytes(255, 255, 255, 220));
}

const SceneTemplate scenery("WeaponBg", [] { BattleScenery::Add(DrawScenery, DrawSnow); });

}  // namespace
