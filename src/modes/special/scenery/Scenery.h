#pragma once

#include <string_view>

#include "platform/ui/Screen.h"
#include "platform/ui/Shapes.h"

// The background in the windows of a special battle (weapon or boss), found by the battle's background name. The fight
// itself has its scenery in battle/scenery/. Each background is registered in a file of its own:
//
//     static const Scenery storm("battleBg144", {.fire = Color::Bytes(168, 120, 240), .background = PaintSky, ...});
struct Scenery {
    // The area to paint: centred at the origin and as high as the screen.
    struct View {
        float width;
        float horizonY;
        float time;
        float Left() const { return -width / 2; }
        float Right() const { return width / 2; }
        float Top() const { return Screen::HalfSize().y; }
    };
    using DrawFunction = void (*)(Painter&, const View&);
    struct Parts {
        Color fire;                         // colour of the rim of the eclipsed sun that represents the enemy
        DrawFunction background = nullptr;  // painted behind the enemy
        DrawFunction foreground = nullptr;  // painted in front of the enemy
        DrawFunction reward =
            nullptr;           // the reward that the enemy guards; null for bosses, who are drawn as an eclipse
        float guardSide = -1;  // position of the guard beside the reward: -1 left, 1 right
    };

    static constexpr Color Sign = Color::Bytes(236, 184, 84);  // colour of the Chinese character that marks an enemy

    Scenery(std::string_view name, const Parts& parts);
    static const Parts& FindScenery(std::string_view name);  // returns a default scenery for unknown names

    // A boss as a total eclipse of the sun.
    static void DrawEclipse(Painter& painter, glm::vec2 position, float radius, std::string_view sign, Color fire,
                            float time);
    // A partial eclipse; isOpen adds a glow.
    static void DrawPartialEclipse(Painter& painter, float radius, float coveredFraction, bool isOpen);

    static void DrawSky(Painter& painter, const View& view, Color topColor, Color horizonColor, Color farGroundColor,
                        Color nearGroundColor);
    // A mountain at the horizon by night, with the colours of the sky that it stands in front of.
    static Mesh PaintMountain(glm::vec2 size, int seed, Color topColor, Color horizonColor);
};
