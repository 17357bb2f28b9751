#pragma once

#include <SDL_rect.h>

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

// The position of a glyph in the atlas, and its offset from the pen position in pixels, y downwards.
struct Glyph {
    SDL_Rect atlasRect{};
    int left = 0;
    int top = 0;
};

// The font and a glyph atlas: one texture with the characters in use, at the sizes in use. Works without a display.
class Glyphs {
public:
    static constexpr int AtlasSize = 2048;
    static constexpr int WhiteAreaSize = 4;  // size of a solid white area in pixels, used as texture for plain shapes

    static Glyphs& Shared();

    // Advance widths scale linearly with the font size, so that texts have the same width on every screen.
    float AdvanceWidth(char32_t character);   // width of the character, relative to the font size
    bool Contains(char32_t character) const;  // true for all characters if no font was found
    // Returns null if the atlas is full: call Clear, which invalidates all glyphs.
    const Glyph* FindOrRender(char32_t character, int pixels);
    void Clear();

    const std::vector<uint8_t>& Atlas() const { return m_atlas; }  // the atlas as alpha values, row by row
    // For keeping a copy of the atlas up to date: if Version has changed, copy everything; otherwise only the
    // rectangles that were added to AddedAtlasRects.
    int Version() const { return m_atlasVersion; }
    const std::vector<SDL_Rect>& AddedAtlasRects() const { return m_addedAtlasRects; }

private:
    Glyphs();
    bool AllocateAtlasRect(SDL_Rect& rect);

    struct Fonts;
    Fonts* m_fonts = nullptr;  // null if no font was found: texts are invisible, but keep their widths
    std::unordered_map<char32_t, float> m_advanceWidths;
    std::unordered_map<uint64_t, Glyph> m_glyphs;
    std::vector<uint8_t> m_atlas;
    std::vector<SDL_Rect> m_addedAtlasRects;
    int m_atlasVersion = 0;
    int m_nextAtlasX = 0, m_nextAtlasY = 0, m_atlasRowHeight = 0;
};
