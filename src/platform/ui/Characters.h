#pragma once

// False for control characters, invisible and combining ones, unusual blanks, and variants that look like an ordinary
// character.
bool IsPrintable(char32_t character);

// False if the character would be drawn as an empty box, as emoji are.
bool IsInFont(char32_t character);
