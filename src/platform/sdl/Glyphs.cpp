/*
 * Maps one font file into memory and opens it twice: at a fixed size for measuring, and for
 * drawing at changing sizes. FindOrRender renders a glyph when it is first needed, crops it and
 * copies its alpha values into the atlas, which fills row by row. When it returns null, the caller
 * has to call Clear, which starts an empty atlas with a new version. Without a font, widths are
 * estimated and glyphs stay empty.
 */
#include "platform/sdl/Glyphs.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/services/Settings.h"
#include "platform/ui/Characters.h"
#include "platform/ui/Painter.h"

namespace {

constexpr const char* FontFile = "LXGWWenKai-Regular.ttf";
constexpr int MeasuringSize = 64;

// Returns the file from the setting "font", or searches the usual font folders.
std::string FindFontFile() {
    namespace fs = std::filesystem;
    // The setting isn't checked here: a wrong path leads to no font, not to a search.
    if (std::string fontSetting = Settings::Text("font"); !fontSetting.empty()) return fontSetting;
    std::vector<fs::path> folders;
    if (const char* dataFolder = std::getenv("XDG_DATA_HOME")) folders.push_back(fs::path(dataFolder) / "fonts");
    if (const char* homeFolder = std::getenv("HOME")) {
        for (const char* subfolder : {".local/share/fonts", ".fonts", "Library/Fonts"})
            folders.push_back(fs::path(homeFolder) / subfolder);
    }
    for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts", "/Library/Fonts", "/system/fonts"})
        folders.push_back(folder);
    // Folders of the user come first, and the first match wins. A folder that can't be read only
    // sets `error`, and the search goes on with the next one.
    for (const fs::path& folder : folders) {
        std::error_code error;
        const auto searchOptions = fs::directory_options::skip_permission_denied;
        for (auto entry = fs::recursive_directory_iterator(folder, searchOptions, error);
             !error && entry != fs::recursive_directory_iterator(); entry.increment(error)) {
            if (entry->path().filename() == FontFile) return entry->path().string();
        }
    }
    return "";
}

// Memory-maps the font for the whole run, since a font opened from a file is read again for each new character.
std::string_view MapFile(const std::string& file) {
    const int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0) return {};
    struct stat fileInfo {};
    const size_t size = fstat(descriptor, &fileInfo) == 0 ? static_cast<size_t>(fileInfo.st_size) : 0;
    // If fstat failed, size is 0, and mmap fails for that, so the result is empty as well. The
    // mapping outlasts the descriptor, which can be closed at once.
    void* bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, descriptor, 0);
    close(descriptor);
    return bytes == MAP_FAILED ? std::string_view() : std::string_view(static_cast<const char*>(bytes), size);
}

}  // namespace

struct Glyphs::Fonts {
    TTF_Font* measuringFont;
    TTF_Font* drawingFont;
    int drawingFontPixels;
};

Glyphs& Glyphs::Shared() {
    static Glyphs glyphs;
    return glyphs;
}

Glyphs::Glyphs() {
    Clear();
    const std::string_view fontData = MapFile(FindFontFile());
    if (TTF_Init() == 0 && !fontData.empty()) {
        const auto openFont = [&] {
            return TTF_OpenFontRW(SDL_RWFromConstMem(fontData.data(), static_cast<int>(fontData.size())), 1,
                                  MeasuringSize);
        };
        TTF_Font *measuringFont = openFont(), *drawingFont = openFont();
        if (measuringFont && drawingFont) {
            TTF_SetFontHinting(measuringFont, TTF_HINTING_NONE);
            TTF_SetFontHinting(drawingFont, TTF_HINTING_NONE);
            static Fonts fonts{measuringFont, drawingFont, MeasuringSize};
            m_fonts = &fonts;
            return;
        }
    }
    Log::Error(std::string("No font to write with: ") + FontFile + " is missing or can't be read");
}

float Glyphs::AdvanceWidth(char32_t character) {
    auto [entry, isNew] = m_advanceWidths.try_emplace(character, 0.0f);
    if (isNew) {
        int advance = 0;
        // TTF_GlyphMetrics32 returns 0 on success. Otherwise a character below 0x2000 counts as
        // half as wide as the font size, 32 / 64 = 0.5, and others as 1.
        if (!m_fonts ||
            TTF_GlyphMetrics32(m_fonts->measuringFont, character, nullptr, nullptr, nullptr, nullptr, &advance))
            advance = character < 0x2000 ? MeasuringSize / 2 : MeasuringSize;
        entry->second = static_cast<float>(advance) / MeasuringSize;
    }
    return entry->second;
}

bool Glyphs::Contains(char32_t character) const {
    return !m_fonts || TTF_GlyphIsProvided32(m_fonts->measuringFont, character);
}

const Glyph* Glyphs::FindOrRender(char32_t character, int pixels) {
    // Size in the upper 32 bits, character in the lower: the same character at 20 and 30 pixels
    // has two entries.
    const uint64_t key = static_cast<uint64_t>(pixels) << 32 | character;
    if (auto found = m_glyphs.find(key); found != m_glyphs.end()) return &found->second;

    Glyph glyph;
    SDL_Surface* renderedGlyph = nullptr;
    if (m_fonts) {
        if (m_fonts->drawingFontPixels != pixels)
            TTF_SetFontSize(m_fonts->drawingFont, m_fonts->drawingFontPixels = pixels);
        renderedGlyph = TTF_RenderGlyph32_Blended(m_fonts->drawingFont, character, SDL_Color{255, 255, 255, 255});
    }
    if (renderedGlyph) {
        const auto alphaAt = [&](int x, int y) {
            const uint8_t* sourceRow = static_cast<const uint8_t*>(renderedGlyph->pixels) + y * renderedGlyph->pitch;
            uint32_t pixelValue;
            std::memcpy(&pixelValue, sourceRow + x * 4, 4);
            return static_cast<uint8_t>(pixelValue >> 24);
        };
        // Stores only the bounding box of the visible pixels.
        int left = renderedGlyph->w, right = -1, top = renderedGlyph->h, bottom = -1;
        for (int y = 0; y < renderedGlyph->h; ++y) {
            for (int x = 0; x < renderedGlyph->w; ++x) {
                if (!alphaAt(x, y)) continue;
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = std::max(bottom, y);
            }
        }
        // Without visible pixels, as for a space, right is still -1. The glyph then keeps its
        // empty rectangle but is stored below, so it isn't rendered again.
        if (right >= left) {
            glyph.atlasRect = {0, 0, right - left + 1, bottom - top + 1};
            if (!AllocateAtlasRect(glyph.atlasRect)) {
                SDL_FreeSurface(renderedGlyph);
                // Nothing is stored, so the same call can succeed after Clear.
                return nullptr;
            }
            int leftOverhang = 0;
            TTF_GlyphMetrics32(m_fonts->drawingFont, character, &leftOverhang, nullptr, nullptr, nullptr, nullptr);
            // The rendered image starts at the pen position, or left of it if the glyph has a
            // negative overhang. With left 0 and overhang -2, the result is -2.
            glyph.left = left + std::min(0, leftOverhang);
            // Row 0 of the image lies one ascent above the baseline: top 10 and ascent 40 give
            // -30.
            glyph.top = top - TTF_FontAscent(m_fonts->drawingFont);
            for (int y = 0; y < glyph.atlasRect.h; ++y) {
                uint8_t* atlasRow =
                    &m_atlas[static_cast<size_t>(glyph.atlasRect.y + y) * AtlasSize + glyph.atlasRect.x];
                for (int x = 0; x < glyph.atlasRect.w; ++x) atlasRow[x] = alphaAt(left + x, top + y);
            }
            m_addedAtlasRects.push_back(glyph.atlasRect);
        }
        SDL_FreeSurface(renderedGlyph);
    }
    // Pointers into an unordered_map survive later insertions, so the result is valid until Clear.
    return &m_glyphs.emplace(key, glyph).first->second;
}

bool Glyphs::AllocateAtlasRect(SDL_Rect& rect) {
    // Leaves one empty pixel after each glyph. At x 2030, a width of 17 still fits (2048), but 18
    // starts a new row below the tallest glyph of this one.
    if (m_nextAtlasX + rect.w + 1 > AtlasSize) {
        m_nextAtlasX = 0;
        m_nextAtlasY += m_atlasRowHeight + 1;
        m_atlasRowHeight = 0;
    }
    if (m_nextAtlasY + rect.h + 1 > AtlasSize) return false;
    rect.x = m_nextAtlasX;
    rect.y = m_nextAtlasY;
    m_nextAtlasX += rect.w + 1;
    m_atlasRowHeight = std::max(m_atlasRowHeight, rect.h);
    return true;
}

void Glyphs::Clear() {
    ++m_atlasVersion;
    m_glyphs.clear();
    m_addedAtlasRects.clear();
    m_atlas.assign(static_cast<size_t>(AtlasSize) * AtlasSize, 0);
    for (int y = 0; y < WhiteAreaSize; ++y)
        std::memset(&m_atlas[static_cast<size_t>(y) * AtlasSize], 255, WhiteAreaSize);
    // The first glyph starts at x 5, and the next row at y 5 or more, clear of the white area.
    m_nextAtlasX = WhiteAreaSize + 1;
    m_nextAtlasY = 0;
    m_atlasRowHeight = WhiteAreaSize;
}

bool IsInFont(char32_t character) {
    return Glyphs::Shared().Contains(character);
}

glm::vec2 Painter::Measure(std::string_view text, float size) {
    constexpr float LineHeight = 1.25f;
    float width = 0;
    // The widths are relative to the size: two characters of width 1 at size 20 give 40 by 25.
    // Empty text has width 0 but keeps the height.
    for (char32_t character : Text::Characters(text)) width += Glyphs::Shared().AdvanceWidth(character);
    return {width * size, LineHeight * size};
}
