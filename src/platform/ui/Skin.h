#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "platform/ui/Painter.h"

// A picture that stands for something: a character or two on a coloured ground, as if stamped.
struct Seal {
    std::string text;
    Color color;
    enum class Shape { Square, Round } shape = Shape::Square;
};

// How a sprite looks that goes by a name. The skin draws a few itself (stars, arrows, tabs, frames of a quality);
// every other name is a seal, whose colour comes from the name and whose text from what it stands for.
struct Skin {
    // The game tells what a name stands for.
    static void SetLookup(std::function<std::optional<Seal>(std::string_view name)> lookup);
    static Seal SealOf(std::string_view name);
    static Color ColorOf(std::string_view name);  // always the same for a name

    // Draws around (0, 0).
    static void Draw(Painter& painter, std::string_view name, glm::vec2 size, Color tint = {});
    static void DrawSeal(Painter& painter, const Seal& seal, glm::vec2 size, Color tint = {});
    static Color StageColor(int stage);         // of its frames and rims
    static bool IsDark(std::string_view name);  // so a text upon it is paper-coloured

    // Names that the skin draws itself.
    static constexpr const char* Star = "star";
    static constexpr const char* NoStar = "starEmpty";
    static constexpr const char* TabOn = "tabOn";
    static constexpr const char* TabOff = "tabOff";
    static constexpr const char* DotOn = "dotOn";
    static constexpr const char* DotOff = "dotOff";
    static constexpr const char* ArrowLeft = "arrowLeft";
    static constexpr const char* ArrowRight = "arrowRight";
    static constexpr const char* ArrowUp = "arrowUp";
    static constexpr const char* ArrowDown = "arrowDown";
    static constexpr const char* Close = "close";
    static constexpr const char* Check = "check";
    static constexpr const char* Lock = "lock";
    static constexpr const char* Black = "black";        // an even ground in the sprite's colour
    static constexpr const char* Paper = "paper";        // the sheet of a window
    static constexpr const char* Card = "card";          // a light card upon it
    static constexpr const char* Slot = "slot";          // an empty place for an item
    static constexpr const char* Field = "field";        // a part of the sheet set apart
    static constexpr const char* Edge = "edge";          // the coloured line of a card
    static constexpr const char* Lacquer = "lacquer";    // a black box, hemmed with gold
    static constexpr const char* Sun = "sun";            // red, or in its own colour
    static constexpr const char* GoldStar = "goldStar";  // a large one that was won
    static constexpr const char* Badge = "badge";
    static constexpr const char* Note = "note";                 // a dark strip behind a passing word
    static constexpr const char* Dot = "dot";                   // something new
    static constexpr const char* Bar = "bar";                   // the filled part of a progress bar
    static constexpr const char* StageBorder = "stageBorder_";  // and a number: the frame of a stage
};
