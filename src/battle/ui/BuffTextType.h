#pragma once

// Texts above fighters. The values are characters of a font that draws them as pictures.
enum class BuffTextType {
    None = 96,
    CritIncrese = 97,
    PowerIncrese = 98,
    DefenceIncrese = 99,
    SpeedIncrese = 100,
    Immune = 101,
    Dodge = 102,
    Summon = 103,
    Silence = 104,
    DefenceDecrese = 105,
    PowerDecrese = 106,
    Prison = 107,
    SlowDown = 108,
    Stun = 109,
    AbsorbDamage = 110,
};
