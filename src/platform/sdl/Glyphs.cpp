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
#include "platform/ui/Painter.h"

namespace {

constexpr const char* FontFile = "LXGWWenKai-Regular.ttf";
constexpr int MeasuringSize = 64;

// Returns the file from the setting "font", or searches the usual font folders.
std::string FindFont() {
    namespace fs = std::filesystem;
    if (std::string chosen = Settings::Text("font"); !chosen.empty()) return chosen;
    std::vector<fs::path> folders;
    if (const char* data = std::getenv("XDG_DATA_HOME")) folders.push_back(fs::path(data) / "fonts");
    if (const char* home = std::getenv("HOME")) {
        for (const char* below : {".local/share/fonts", ".fonts", "Library/Fonts"})
            folders.push_back(fs::path(home) / below);
    }
    for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts", "/Library/Fonts", "/system/fonts"})
        folders.push_back(folder);
    for (const fs::path& folder : folders) {
        std::error_code error;
        const auto options = fs::directory_options::skip_permission_denied;
        for (auto entry = fs::recursive_directory_iterator(folder, options, error);
             !error && entry != fs::recursive_directory_iterator(); entry.increment(error)) {
            if (entry->path().filename() == FontFile) return entry->path().string();
        }
    }
    return "";
}

// Memory-maps the font for the whole run, since a font opened from a file is read again for each new character.
std::string_view Map(const std::string& file) {
    const int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0) return {};
    struct stat about {};
    const size_t size = fstat(descriptor, &about) == 0 ? static_cast<size_t>(about.st_size) : 0;
    void* bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, descriptor, 0);
    close(descriptor);
    return bytes == MAP_FAILED ? std::string_view() : std::string_view(static_cast<const char*>(bytes), size);
}

}  // namespace

struct Glyphs::Font {
    TTF_Font* measuring;
    TTF_Font* drawing;
    int drawingSize;
};

Glyphs& Glyphs::Shared() {
    static Glyphs glyphs;
    return glyphs;
}

Glyphs::Glyphs() {
    Clear();
    const std::string_view file = Map(FindFont());
    if (TTF_Init() == 0 && !file.empty()) {
        const auto open = [&] {
            return TTF_OpenFontRW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1, MeasuringSize);
        };
        TTF_Font *measuring = open(), *drawing = open();
        if (measuring && drawing) {
            TTF_SetFontHinting(measuring, TTF_HINTING_NONE);
            TTF_SetFontHinting(drawing, TTF_HINTING_NONE);
            static Font font{measuring, drawing, MeasuringSize};
            m_font = &font;
            return;
        }
    }
    Log::Error(std::string("No font to write with: ") + FontFile + " is missing or can't be read");
}

float Glyphs::Advance(char32_t character) {
    auto [entry, isNew] = m_advances.try_emplace(character, 0.0f);
    if (isNew) {
        int advance = 0;
        if (!m_font || TTF_GlyphMetrics32(m_font->measuring, character, nullptr, nullptr, nullptr, nullptr, &advance))
            advance = character < 0x2000 ? MeasuringSize / 2 : MeasuringSize;
        entry->second = static_cast<float>(advance) / MeasuringSize;
    }
    return entry->second;
}

const Glyph* Glyphs::Find(char32_t character, int pixels) {
    const uint64_t key = static_cast<uint64_t>(pixels) << 32 | character;
    if (auto found = m_glyphs.find(key); found != m_glyphs.end()) return &found->second;

    Glyph glyph;
    SDL_Surface* picture = nullptr;
    if (m_font) {
        if (m_font->drawingSize != pixels) TTF_SetFontSize(m_font->drawing, m_font->drawingSize = pixels);
        picture = TTF_RenderGlyph32_Blended(m_font->drawing, character, SDL_Color{255, 255, 255, 255});
    }
    if (picture) {
        const auto coverage = [&](int x, int y) {
            const uint8_t* row = static_cast<const uint8_t*>(picture->pixels) + y * picture->pitch;
            uint32_t pixel;
            std::memcpy(&pixel, row + x * 4, 4);
            return static_cast<uint8_t>(pixel >> 24);
        };
        // Stores only the bounding box of the visible pixels.
        int left = picture->w, right = -1, top = picture->h, bottom = -1;
        for (int y = 0; y < picture->h; ++y) {
            for (int x = 0; x < picture->w; ++x) {
                if (!coverage(x, y)) continue;
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = std::max(bottom, y);
            }
        }
        if (right >= left) {
            glyph.place = {0, 0, right - left + 1, bottom - top + 1};
            if (!MakeRoom(glyph.place)) {
                SDL_FreeSurface(picture);
                return nullptr;
            }
            int overhang = 0;
            TTF_GlyphMetrics32(m_font->drawing, character, &overhang, nullptr, nullptr, nullptr, nullptr);
            glyph.left = left + std::min(0, overhang);
            glyph.top = top - TTF_FontAscent(m_font->drawing);
            for (int y = 0; y < glyph.place.h; ++y) {
                uint8_t* row = &m_sheet[static_cast<size_t>(glyph.place.y + y) * SheetSize + glyph.place.x];
                for (int x = 0; x < glyph.place.w; ++x) row[x] = coverage(left + x, top + y);
            }
            m_places.push_back(glyph.place);
        }
        SDL_FreeSurface(picture);
    }
    return &m_glyphs.emplace(key, glyph).first->second;
}

bool Glyphs::MakeRoom(SDL_Rect& place) {
    if (m_x + place.w + 1 > SheetSize) {
        m_x = 0;
        m_y += m_rowHeight + 1;
        m_rowHeight = 0;
    }
    if (m_y + place.h + 1 > SheetSize) return false;
    place.x = m_x;
    place.y = m_y;
    m_x += place.w + 1;
    m_rowHeight = std::max(m_rowHeight, place.h);
    return true;
}

void Glyphs::Clear() {
    ++m_edition;
    m_glyphs.clear();
    m_places.clear();
    m_sheet.assign(static_cast<size_t>(SheetSize) * SheetSize, 0);
    for (int y = 0; y < WhiteCorner; ++y) std::memset(&m_sheet[static_cast<size_t>(y) * SheetSize], 255, WhiteCorner);
    m_x = WhiteCorner + 1;
    m_y = 0;
    m_rowHeight = WhiteCorner;
}

glm::vec2 Painter::Measure(std::string_view text, float size) {
    constexpr float LineHeight = 1.25f;
    float width = 0;
    for (char32_t character : Text::Characters(text)) width += Glyphs::Shared().Advance(character);
    return {width * size, LineHeight * size};
}
