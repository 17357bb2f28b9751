#pragma once

// A hero's rank, named after its colour.
enum class FighterStage {
    White = 1,
    Green = 2,
    Green_Plus_1 = 3,
    Blue = 4,
    Blue_Plus_1 = 5,
    Blue_Plus_2 = 6,
    Purple = 7,
    Purple_Plus_1 = 8,
    Purple_Plus_2 = 9,
    Purple_Plus_3 = 10,
    Purple_Plus_4 = 11,
    Orange = 12,
};
