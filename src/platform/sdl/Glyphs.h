#pragma once

#include <SDL_rect.h>

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

// Where a character's picture lies in the atlas, and where it goes: in pixels from the pen, y downward.
struct Glyph {
    SDL_Rect place{};
    int left = 0;
    int top = 0;
};

// The font, and a glyph atlas: one sheet with the characters in use at the sizes in use. Works without any display.
class Glyphs {
public:
    static constexpr int SheetSize = 2048;
    static constexpr int WhiteCorner = 4;  // this many pixels each way are solid: plain shapes are drawn with them

    static Glyphs& Shared();

    // Widths grow evenly with the size, so a text takes the same room on every screen.
    float Advance(char32_t character);  // as a part of the font's size
    // Null when the sheet is full; it must then be cleared, and what was found before is void.
    const Glyph* Find(char32_t character, int pixels);
    void Clear();

    const std::vector<uint8_t>& Sheet() const { return m_sheet; }  // coverage, row by row
    // What a copy of the sheet must follow: all of it with a new edition, each new place within one.
    int Edition() const { return m_edition; }
    const std::vector<SDL_Rect>& Places() const { return m_places; }

private:
    Glyphs();
    bool MakeRoom(SDL_Rect& place);

    struct Font;
    Font* m_font = nullptr;  // null when the machine has none: texts then stay empty but keep their widths
    std::unordered_map<char32_t, float> m_advances;
    std::unordered_map<uint64_t, Glyph> m_glyphs;
    std::vector<uint8_t> m_sheet;
    std::vector<SDL_Rect> m_places;
    int m_edition = 0;
    int m_x = 0, m_y = 0, m_rowHeight = 0;
};
