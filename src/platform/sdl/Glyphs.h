#pragma once

#include <SDL_rect.h>

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

// The position of a glyph in the atlas, and its offset from the pen position in pixels, y downwards.
struct Glyph {
    SDL_Rect place{};
    int left = 0;
    int top = 0;
};

// The font and a glyph atlas: one texture with the characters in use, at the sizes in use. Works without a display.
class Glyphs {
public:
    static constexpr int SheetSize = 2048;
    static constexpr int WhiteCorner = 4;  // size of a solid white area in pixels, used as texture for plain shapes

    static Glyphs& Shared();

    // Advance widths scale linearly with the font size, so that texts have the same width on every screen.
    float Advance(char32_t character);  // width of the character, relative to the font size
    // Returns null if the atlas is full: call Clear, which invalidates all glyphs.
    const Glyph* Find(char32_t character, int pixels);
    void Clear();

    const std::vector<uint8_t>& Sheet() const { return m_sheet; }  // the atlas as alpha values, row by row
    // For keeping a copy of the atlas up to date: if Edition has changed, copy everything; otherwise only the
    // rectangles that were added to Places.
    int Edition() const { return m_edition; }
    const std::vector<SDL_Rect>& Places() const { return m_places; }

private:
    Glyphs();
    bool MakeRoom(SDL_Rect& place);

    struct Font;
    Font* m_font = nullptr;  // null if no font was found: texts are invisible, but keep their widths
    std::unordered_map<char32_t, float> m_advances;
    std::unordered_map<uint64_t, Glyph> m_glyphs;
    std::vector<uint8_t> m_sheet;
    std::vector<SDL_Rect> m_places;
    int m_edition = 0;
    int m_x = 0, m_y = 0, m_rowHeight = 0;
};
