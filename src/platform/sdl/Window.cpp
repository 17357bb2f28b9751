#include "platform/sdl/Window.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "platform/base/Log.h"
#include "platform/sdl/Glyphs.h"
#include "platform/services/Device.h"
#include "platform/ui/Fade.h"
#include "platform/ui/Input.h"
#include "platform/ui/Screen.h"
#include "platform/ui/TextInput.h"
#include "platform/ui/UIRoot.h"

namespace {

constexpr int Width = 1280;
constexpr int Height = 720;

DeviceHooks Hooks() {
    DeviceHooks hooks;
    hooks.openAddress = [](const std::string& address) { SDL_OpenURL(address.c_str()); };
    hooks.setClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
    hooks.clipboard = [] {
        char* text = SDL_GetClipboardText();
        const std::string copy = text ? text : "";
        SDL_free(text);
        return copy;
    };
    hooks.setNeverSleep = [](bool value) { value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); };
    return hooks;
}

SDL_BlendMode Blend(SDL_BlendFactor source, SDL_BlendFactor target) {
    return SDL_ComposeCustomBlendMode(source, target, SDL_BLENDOPERATION_ADD, source, target, SDL_BLENDOPERATION_ADD);
}
SDL_BlendMode Premultiplied() {
    return Blend(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);
}

// Opens the window, maximised if it would be larger than the display.
SDL_Window* OpenWindow(const std::string& title) {
    constexpr int Border = 40;
    SDL_Rect room{0, 0, Width, Height + Border};
    SDL_GetDisplayUsableBounds(0, &room);
    const bool fits = room.w >= Width && room.h >= Height + Border;
    return SDL_CreateWindow(
        title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, std::min(Width, room.w),
        std::min(Height, room.h),
        SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (fits ? 0 : static_cast<Uint32>(SDL_WINDOW_MAXIMIZED)));
}

}  // namespace

std::unique_ptr<Window> Window::Open(const std::string& title) {
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");               // shows the system's candidate list for Chinese input
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that activates the window is also a tap
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return nullptr;
    const std::string driver = SDL_GetCurrentVideoDriver() ? SDL_GetCurrentVideoDriver() : "";
    if (driver == "dummy" || driver == "offscreen") return nullptr;

    std::unique_ptr<Window> window(new Window);
    window->m_window = OpenWindow(title);
    if (window->m_window) window->m_renderer = SDL_CreateRenderer(window->m_window, -1, SDL_RENDERER_PRESENTVSYNC);
    if (!window->m_renderer) {
        Log::Error(std::string("The window can't be opened: ") + SDL_GetError());
        return nullptr;
    }
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(window->m_renderer, &info);
    window->m_isSoftware = info.flags & SDL_RENDERER_SOFTWARE;
    window->UpdateArea();
    window->MakeSheet();
    Device::SetHooks(Hooks());
    window->m_lastFrame = SDL_GetPerformanceCounter();
    return window;
}

Window::~Window() {
    Device::SetHooks({});
    m_cache.reset();
    m_fading.reset();
    if (m_sheet) SDL_DestroyTexture(m_sheet);
    if (m_renderer) SDL_DestroyRenderer(m_renderer);
    if (m_window) SDL_DestroyWindow(m_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::MakeSheet() {
    if (m_sheet) SDL_DestroyTexture(m_sheet);
    m_sheet = SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC,
                                m_snapshot ? m_snapshot->Width() : Glyphs::SheetSize,
                                m_snapshot ? m_snapshot->Height() : Glyphs::SheetSize);
    SDL_SetTextureScaleMode(m_sheet, SDL_ScaleModeLinear);
    SDL_SetTextureBlendMode(m_sheet, m_snapshot ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
    m_edition = 0;
}

float Window::BeginFrame() {
    const Uint64 now = SDL_GetPerformanceCounter();
    const float seconds = static_cast<float>(now - m_lastFrame) / SDL_GetPerformanceFrequency();
    m_lastFrame = now;
    // The back key stays pressed for at least one frame, however short the press was.
    if (std::exchange(m_backReleased, false)) Device::SetBackKeyHeld(false);
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        Handle(event);
        if (event.type == SDL_MOUSEBUTTONUP)
            break;  // one tap per frame, so that the next one hits the interface as this one has changed it
    }
    UpdateTyping();
    return seconds;
}

// Starts or stops text input when the focus has changed. On a phone this also opens and closes the keyboard.
void Window::UpdateTyping() {
    const TextInput* focused = TextInput::Focused();
    if (focused && !SDL_IsTextInputActive()) {
        const glm::vec2 unit = glm::vec2(1, -1) / Screen::UnitsPerPixel();
        const glm::vec2 middle = Ui::PlaceOf(focused->gameObject) * unit, half = focused->size * glm::abs(unit) / 2.0f;
        const glm::vec2 corner = glm::vec2(m_area.x, m_area.y) + glm::vec2(m_area.w, m_area.h) / 2.0f + middle - half;
        const SDL_Rect place{static_cast<int>(corner.x), static_cast<int>(corner.y), static_cast<int>(half.x * 2),
                             static_cast<int>(half.y * 2)};
        SDL_SetTextInputRect(&place);
        SDL_StartTextInput();
    } else if (!focused && SDL_IsTextInputActive()) {
        SDL_StopTextInput();
    }
}

void Window::EndFrame(const std::function<void(Painter&)>& draw) {
    const bool isHidden = SDL_GetWindowFlags(m_window) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED);
    if (draw) {
        if (!isHidden)
            Paint(draw);
        else if (m_fading)
            m_fading->Forget();
        Input::Look(SDL_GetTicks() / 1000.0, isHidden ? Ui::All() : Ui::Drawn());
    }

    // Limits the frame rate, which is low while the window is hidden. With vertical sync there is no time left to wait.
    const Uint64 second = SDL_GetPerformanceFrequency(), now = SDL_GetPerformanceCounter();
    m_nextFrame += second / std::max(isHidden ? 10 : Device::FrameRate(), 1);
    if (m_nextFrame > now + second / 500)
        SDL_Delay(static_cast<Uint32>((m_nextFrame - now) * 1000 / second));
    else
        m_nextFrame = std::max(m_nextFrame, now);
}

void Window::Paint(const std::function<void(Painter&)>& draw) {
    if (m_fading) m_fading->BeginFrame(Fade::Advance());
    if (m_cache) m_cache->BeginFrame();
    SDL_SetRenderDrawColor(m_renderer, 24, 21, 19, 255);
    SDL_RenderClear(m_renderer);
    if (m_snapshot) {
        m_snapshot->Paint(draw);
        SDL_UpdateTexture(m_sheet, nullptr, m_snapshot->Bytes().data(), m_snapshot->Width() * 4);
        SDL_RenderCopy(m_renderer, m_sheet, nullptr, &m_area);
    } else {
        SdlPainter painter(m_fading ? static_cast<Canvas&>(*m_fading) : *this, m_area, m_cache ? &*m_cache : nullptr);
        draw(painter);
    }
    if (m_fading) m_fading->EndFrame();
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SDL_RenderPresent(m_renderer);
}

void Window::Fill(const SDL_Rect& place, SDL_Color color) {
    SDL_SetRenderDrawColor(m_renderer, color.r, color.g, color.b, 255);
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SDL_RenderFillRect(m_renderer, &place);
}

void Window::Draw(std::span<const SDL_Vertex> corners, std::span<const int> order, const SDL_Rect& clip) {
    UpdateSheet();
    SDL_RenderSetClipRect(m_renderer, &clip);
    SDL_RenderGeometry(m_renderer, m_sheet, corners.data(), static_cast<int>(corners.size()), order.data(),
                       static_cast<int>(order.size()));
}

// The texture starts transparent, so its colours end up premultiplied with alpha; it is drawn with a matching blend
// mode.
bool Window::BeginPicture(int id, SDL_Point size) {
    SDL_Texture*& texture = m_pictures[id];
    if (!texture) {
        constexpr int Step = 64;  // rounds the size up, since SDL keeps data for each texture size that was ever used
        const auto stepped = [](int length) { return (length + Step - 1) / Step * Step; };
        texture = SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_TARGET, stepped(size.x),
                                    stepped(size.y));
        if (texture) SDL_SetTextureScaleMode(texture, SDL_ScaleModeNearest);
    }
    if (!texture || SDL_SetTextureBlendMode(texture, Premultiplied()) != 0 ||
        SDL_SetRenderTarget(m_renderer, texture) != 0) {
        FreePicture(id);
        return false;
    }
    SDL_SetRenderDrawColor(m_renderer, 0, 0, 0, 0);
    SDL_RenderClear(m_renderer);
    return true;
}

void Window::EndPicture() {
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SDL_SetRenderTarget(m_renderer, nullptr);
}

void Window::ShowPicture(int id, const SDL_Rect& place, const SDL_Rect& clip) {
    SDL_RenderSetClipRect(m_renderer, &clip);
    const SDL_Rect from{0, 0, place.w, place.h};
    SDL_RenderCopy(m_renderer, m_pictures[id], &from, &place);
}

// Darkens the first picture, and adds the second one to it.
void Window::MixPictures(int id, int other, float part) {
    const Uint8 more = static_cast<Uint8>(std::lround(part * 255));
    SDL_SetRenderTarget(m_renderer, m_pictures[id]);
    SDL_SetRenderDrawBlendMode(m_renderer, Blend(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA));
    SDL_SetRenderDrawColor(m_renderer, 0, 0, 0, 255 - more);
    SDL_RenderFillRect(m_renderer, nullptr);
    SDL_SetRenderDrawBlendMode(m_renderer, SDL_BLENDMODE_NONE);
    SDL_Texture* added = m_pictures[other];
    SDL_SetTextureBlendMode(added, Blend(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE));
    SDL_SetTextureColorMod(added, more, more, more);
    SDL_SetTextureAlphaMod(added, more);
    SDL_RenderCopy(m_renderer, added, nullptr, nullptr);
    SDL_SetRenderTarget(m_renderer, nullptr);
}

void Window::FreePicture(int id) {
    if (SDL_Texture* texture = m_pictures[id]) SDL_DestroyTexture(texture);
    m_pictures.erase(id);
}

void Window::UpdateSheet() {
    const Glyphs& glyphs = Glyphs::Shared();
    std::vector<uint32_t> pixels;
    const auto copy = [&](const SDL_Rect& place) {
        pixels.clear();
        for (int y = 0; y < place.h; ++y) {
            const uint8_t* row = &glyphs.Sheet()[static_cast<size_t>(place.y + y) * Glyphs::SheetSize + place.x];
            for (int x = 0; x < place.w; ++x) pixels.push_back(static_cast<uint32_t>(row[x]) << 24 | 0xffffff);
        }
        SDL_UpdateTexture(m_sheet, &place, pixels.data(), place.w * 4);
    };
    if (m_edition != glyphs.Edition()) {
        copy({0, 0, Glyphs::SheetSize, Glyphs::SheetSize});
        m_edition = glyphs.Edition();
    } else {
        for (size_t i = m_copied; i < glyphs.Places().size(); ++i) copy(glyphs.Places()[i]);
    }
    m_copied = glyphs.Places().size();
}

void Window::UpdateArea() {
    int width = Width, height = Height;
    SDL_GetRendererOutputSize(m_renderer, &width, &height);
    Device::SetScreenSize(width, height);
    const glm::ivec2 shown(glm::round(Screen::Size() / Screen::UnitsPerPixel()));
    m_area = {(width - shown.x) / 2, (height - shown.y) / 2, shown.x, shown.y};
    // Creates the textures again for the window's new size. The picture cache may use the memory of eight full screens.
    m_cache.reset();
    m_fading.reset();
    if (m_isSoftware) {
        const glm::ivec2 size(glm::round(Screen::Size()));
        m_snapshot.emplace(size.x, size.y).KeepPictures(size_t{32} * size.x * size.y);
        if (m_sheet) MakeSheet();
    } else if (SDL_RenderTargetSupported(m_renderer)) {
        m_fading.emplace(static_cast<Canvas&>(*this), SDL_Point{width, height});
        m_cache.emplace(static_cast<Canvas&>(*this), size_t{32} * width * height);
    }
}

glm::vec2 Window::ToInterface(int x, int y) const {
    // Mouse positions are in window coordinates, which differ from pixels on high-density displays.
    int points = Width, pixels = Width;
    SDL_GetWindowSize(m_window, &points, nullptr);
    SDL_GetRendererOutputSize(m_renderer, &pixels, nullptr);
    const float dense = static_cast<float>(pixels) / std::max(points, 1);
    const float unit = Screen::UnitsPerPixel();
    return {(x * dense - m_area.x - m_area.w / 2.0f) * unit, (m_area.y + m_area.h / 2.0f - y * dense) * unit};
}

void Window::Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: Device::Quit(); break;
        // Touches are also reported as mouse events.
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                Input::Press(ToInterface(event.button.x, event.button.y), event.button.timestamp / 1000.0);
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) Input::Release(ToInterface(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION: Input::Move(ToInterface(event.motion.x, event.motion.y)); break;
        case SDL_MOUSEWHEEL: {
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            Input::Wheel(ToInterface(x, y), event.wheel.preciseY);
            break;
        }
        case SDL_TEXTINPUT: Input::Type(event.text.text); break;
        case SDL_KEYDOWN:
        case SDL_KEYUP: HandleKey(event.key); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) UpdateArea();
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Device::SetFocus(true);
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                Device::SetFocus(false);
                Device::SetBackKeyHeld(false);
            }
            break;
        case SDL_RENDER_DEVICE_RESET: MakeSheet(); [[fallthrough]];
        case SDL_RENDER_TARGETS_RESET:
            if (m_cache) m_cache->Clear();
            if (m_fading) m_fading->Forget();
            break;
        default: break;
    }
}

void Window::HandleKey(const SDL_KeyboardEvent& key) {
    const SDL_Keycode code = key.keysym.sym;
    const bool pressed = key.type == SDL_KEYDOWN;
    if (code == SDLK_ESCAPE || code == SDLK_AC_BACK) {
        if (pressed) Device::SetBackKeyHeld(true);
        m_backReleased = !pressed;
    }
    if (!pressed) return;
    if (code == SDLK_BACKSPACE) Input::Press(Input::Key::Erase);
    if (code == SDLK_TAB) Input::Press(Input::Key::Next);
    if (code == SDLK_RETURN || code == SDLK_KP_ENTER) Input::Press(Input::Key::Enter);
    if (code == SDLK_v && (key.keysym.mod & (KMOD_CTRL | KMOD_GUI))) Input::Type(Device::Clipboard());
}
