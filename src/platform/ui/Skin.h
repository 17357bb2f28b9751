#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "platform/ui/Painter.h"

// A picture for an icon: one or two characters on a coloured background, like a stamp.
struct Seal {
    std::string text;
    Color color;
    enum class Shape {
        Square,
        Round,
        Octagon,
        Scroll,  // a hanging scroll between two rods
        Stone,   // an ivory octagon with the character in the seal's colour, like a hero's piece
    } shape = Shape::Square;
    int dotCount = 0;  // small dots above the character, which rank seals that are otherwise alike

    // Corner radius of a shadow or glow around the seal.
    float CornerRadius(float side) const;
};

// Draws sprites by name. A few names have a drawing of their own (stars, arrows, tabs, frames); every other name is
// drawn as a seal, whose colour is derived from the name and whose text from the lookup.
struct Skin {
    // Sets the function that finds the seal for a sprite name; the game provides it.
    static void SetSealLookup(std::function<std::optional<Seal>(std::string_view name)> lookup);
    static Seal SealOf(std::string_view name);
    static Color ColorOf(std::string_view name);  // background colour of a seal, derived from the sprite's name

    // Draws around the origin.
    static void Draw(Painter& painter, std::string_view name, glm::vec2 size, Color tint = {});
    static void DrawSeal(Painter& painter, const Seal& seal, glm::vec2 size, Color tint = {});
    static Color StageColor(int stage);         // colour of a hero's stage (0 to 12), for frames and rims
    static bool IsDark(std::string_view name);  // true if texts on this sprite must be light

    // Names of the sprites that have a drawing of their own.
    static constexpr const char* Star = "star";
    static constexpr const char* EmptyStar = "starEmpty";
    static constexpr const char* SelectedTab = "tabOn";
    static constexpr const char* UnselectedTab = "tabOff";
    static constexpr const char* SelectedPageDot = "dotOn";
    static constexpr const char* UnselectedPageDot = "dotOff";
    static constexpr const char* ArrowLeft = "arrowLeft";
    static constexpr const char* ArrowRight = "arrowRight";
    static constexpr const char* ArrowUp = "arrowUp";
    static constexpr const char* ArrowDown = "arrowDown";
    static constexpr const char* Close = "close";
    static constexpr const char* Check = "check";
    static constexpr const char* Lock = "lock";
    static constexpr const char* Black = "black";        // plain area in the widget's colour, by default dark ink
    static constexpr const char* Paper = "paper";        // background of a window
    static constexpr const char* Card = "card";          // light background of an item
    static constexpr const char* Slot = "slot";          // empty slot for an item
    static constexpr const char* Field = "field";        // background of a section in a window
    static constexpr const char* Edge = "edge";          // coloured line on the edge of a card
    static constexpr const char* Lacquer = "lacquer";    // black area with a golden border
    static constexpr const char* Sun = "sun";            // a round sun, red by default
    static constexpr const char* GoldStar = "goldStar";  // large star, filled
    static constexpr const char* Badge = "badge";
    static constexpr const char* Note = "note";                 // dark strip behind a short message
    static constexpr const char* RedDot = "dot";                // small red dot on a button that has something new
    static constexpr const char* Bar = "bar";                   // filled part of a progress bar
    static constexpr const char* StageBorder = "stageBorder_";  // "stageBorder_3": frame in the colour of hero stage 3
};
