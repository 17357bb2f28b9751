#pragma once

#include <string_view>

#include "platform/ui/Shapes.h"

// The place where an enemy of the day waits, by the name of its battle's background picture: the weather there is how
// he fights. Each stands in a file of its own:
//
//     static const Scenery storm("battleBg144", {.fire = Color::Bytes(168, 120, 240), .air = PaintAir, .land = ...});
struct Scenery {
    // It is painted around (0, 0), 720 high.
    struct View {
        float width;
        float horizon;
        float time;
        float Left() const { return -width / 2; }
        float Right() const { return width / 2; }
    };
    using Paint = void (*)(Painter&, const View&);
    struct Parts {
        Color fire;             // what burns around him
        Paint air = nullptr;    // behind him
        Paint land = nullptr;   // before him
        Paint prize = nullptr;  // what he guards; a lord of the enemy has none: he covers the sun himself
        float guardSide = -1;   // where he stands beside it: -1 left, 1 right
    };

    static constexpr Color Sign = Color::Bytes(236, 184, 84);  // carved into the enemy's pieces

    Scenery(std::string_view name, const Parts& parts);
    static const Parts& Find(std::string_view name);  // one of them for any name

    // A lord of the enemy before the sun: only its edge still burns.
    static void DrawEclipse(Painter& painter, glm::vec2 place, float radius, std::string_view sign, Color fire,
                            float time);
    // The sun while a piece passes before it, from the first bite to the last thread of light.
    static void DrawPhase(Painter& painter, float radius, float covered, bool isOpen);

    static void DrawSky(Painter& painter, const View& view, Color top, Color low, Color ground, Color near);
};
