/*
 * Opens the game's window with SDL, feeds its events to the game and draws each frame. Open
 * chooses the way of drawing through UpdateInterfaceArea: a software renderer gets a Snapshot that
 * is shown as one texture, other renderers draw through SdlPainter and the Canvas methods here. A
 * frame starts with BeginFrame, which handles events up to the end of one tap, and finishes with
 * EndFrame, which paints and then waits. Input and drawing share m_interfaceArea, so it has to be
 * updated whenever the window's size changes.
 */
#include "platform/sdl/Window.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <glm/common.hpp>
#include <string_view>

#include "platform/base/Log.h"
#include "platform/sdl/Glyphs.h"
#include "platform/services/Clock.h"
#include "platform/services/Device.h"
#include "platform/ui/Fade.h"
#include "platform/ui/ImpatientTaps.h"
#include "platform/ui/Input.h"
#include "platform/ui/Screen.h"
#include "platform/ui/TextInput.h"
#include "platform/ui/UIRoot.h"

namespace {

constexpr int DefaultWidth = 1280;
constexpr int DefaultHeight = 720;

// On Linux, SDL opens addresses with xdg-open, and reports success even if that isn't installed.
bool CanOpenAddresses() {
    return SDL_GetPlatform() != std::string_view("Linux") || std::system("command -v xdg-open >/dev/null") == 0;
}

// The hooks capture nothing, so they don't depend on a Window object, but they do call SDL, which
// is why the destructor removes them.
DeviceHooks MakeDeviceHooks() {
    DeviceHooks hooks;
    hooks.openAddress = [](const std::string& address) {
        return CanOpenAddresses() && SDL_OpenURL(address.c_str()) == 0;
    };
    hooks.setClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
    hooks.clipboard = [] {
        // SDL hands over the ownership of this text, so it is copied before it is freed.
        char* text = SDL_GetClipboardText();
        const std::string clipboardText = text ? text : "";
        SDL_free(text);
        return clipboardText;
    };
    hooks.setKeepScreenOn = [](bool value) { value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); };
    return hooks;
}

SDL_BlendMode MakeBlendMode(SDL_BlendFactor source, SDL_BlendFactor target) {
    // The same factors serve for colour and alpha, so premultiplied pixels stay premultiplied
    // after blending.
    return SDL_ComposeCustomBlendMode(source, target, SDL_BLENDOPERATION_ADD, source, target, SDL_BLENDOPERATION_ADD);
}
SDL_BlendMode PremultipliedBlendMode() {
    // Gives source + target * (1 - source alpha). The source's colour isn't multiplied by its
    // alpha a second time.
    return MakeBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);
}

// Opens the window, maximised if it would be larger than the display.
SDL_Window* OpenWindow(const std::string& title) {
    constexpr int TitleBarHeight = 40;
    // These bounds stay in use if SDL can't report the display's, and count as just large enough.
    SDL_Rect displayBounds{0, 0, DefaultWidth, DefaultHeight + TitleBarHeight};
    SDL_GetDisplayUsableBounds(0, &displayBounds);
    // On a display with 1280 x 740 usable units, 740 is less than 720 + 40, so the window opens
    // maximised although its content alone would fit.
    const bool fitsDisplay = displayBounds.w >= DefaultWidth && displayBounds.h >= DefaultHeight + TitleBarHeight;
    return SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                            std::min(DefaultWidth, displayBounds.w), std::min(DefaultHeight, displayBounds.h),
                            SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                                (fitsDisplay ? 0 : static_cast<Uint32>(SDL_WINDOW_MAXIMIZED)));
}

}  // namespace

std::unique_ptr<Window> Window::Open(const std::string& title) {
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");               // shows the system's candidate list for Chinese input
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");      // the input method shows the pinyin typed so far
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that activates the window is also a tap
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // SDL would only report the first finger as a mouse
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // the game asks the player first
    // The hints above come first so that they already hold when the video subsystem starts.
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return nullptr;
    const std::string driver = SDL_GetCurrentVideoDriver() ? SDL_GetCurrentVideoDriver() : "";
    // These drivers start without a display, so they count as having none.
    if (driver == "dummy" || driver == "offscreen") return nullptr;

    // From here on the destructor cleans up, also after a failure below, so it has to cope with a
    // window that is only partly open.
    std::unique_ptr<Window> window(new Window);
    window->m_window = OpenWindow(title);
    // -1 takes the first driver that supports the flags. If there is no window, the renderer stays
    // null too, so one check covers both failures.
    if (window->m_window) window->m_renderer = SDL_CreateRenderer(window->m_window, -1, SDL_RENDERER_PRESENTVSYNC);
    if (!window->m_renderer) {
        Log::Error(std::string("The window can't be opened: ") + SDL_GetError());
        return nullptr;
    }
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(window->m_renderer, &info);
    window->m_usesSoftwareRenderer = info.flags & SDL_RENDERER_SOFTWARE;
    // Has to come before CreateAtlasTexture: it decides whether there is a snapshot, on which the
    // size and the blend mode of that texture depend.
    window->UpdateInterfaceArea();
    window->CreateAtlasTexture();
    Device::SetHooks(MakeDeviceHooks());
    // BeginFrame uses the speaker without checking it, so it has to exist before the first frame.
    window->m_speaker.emplace();
    // The first frame is measured from here, so its duration leaves out the time spent on opening
    // the window.
    window->m_lastFrameTime = Clock::Uptime();
    return window;
}

Window::~Window() {
    Device::SetHooks({});
    // The cache and the canvas draw through this object, so they go while the renderer still
    // exists. As members they would otherwise outlive it.
    m_pictureCache.reset();
    m_crossFadeCanvas.reset();
    if (m_atlasTexture) SDL_DestroyTexture(m_atlasTexture);
    // Also frees the textures that are still in m_pictureTextures, since SDL destroys a renderer's
    // textures together with it.
    if (m_renderer) SDL_DestroyRenderer(m_renderer);
    if (m_window) SDL_DestroyWindow(m_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// One texture has two uses: with a snapshot it holds the finished image, otherwise the glyph
// atlas. The image replaces what is below it, while glyphs are blended.
void Window::CreateAtlasTexture() {
    if (m_atlasTexture) SDL_DestroyTexture(m_atlasTexture);
    m_atlasTexture = SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC,
                                       m_snapshot ? m_snapshot->Width() : Glyphs::AtlasSize,
                                       m_snapshot ? m_snapshot->Height() : Glyphs::AtlasSize);
    SDL_SetTextureScaleMode(m_atlasTexture, SDL_ScaleModeLinear);
    SDL_SetTextureBlendMode(m_atlasTexture, m_snapshot ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
    // The new texture is empty. UpdateAtlasTexture fills it completely as soon as it sees a glyph
    // version other than 0.
    m_atlasVersion = 0;
}

float Window::BeginFrame() {
    const double now = Clock::Uptime();  // SDL's counters stand still while the phone is asleep
    // Subtracts as double and only then converts, since a float would lose the milliseconds of a
    // long uptime. Times of 10.000 and 10.016 give 0.016.
    const auto seconds = static_cast<float>(now - std::exchange(m_lastFrameTime, now));
    // The back key stays pressed for at least one frame, however short the press was.
    if (std::exchange(m_wasBackKeyReleased, false)) Device::SetBackKeyHeld(false);
    // One tap per frame, so that the next one hits the interface as this one has changed it.
    m_hasTapEnded = false;
    SDL_Event event;
    // The postponed press is older than the events still in SDL's queue, so it goes first. Events
    // after the end of a tap stay in that queue until the next frame.
    if (const auto press = std::exchange(m_postponedPress, std::nullopt)) HandleFinger(*press);
    while (!m_hasTapEnded && SDL_PollEvent(&event)) HandleEvent(event);
    UpdateTextInput();
    m_speaker->StartOpenedDevice();
    return seconds;
}

// Starts or stops text input when the focus has changed, which also opens and closes a phone's keyboard, and tells SDL
// the focused input's rectangle, beside which an input method shows its candidates.
void Window::UpdateTextInput() {
    const TextInput* focusedInput = TextInput::Focused();
    if (!focusedInput) {
        if (SDL_IsTextInputActive()) SDL_StopTextInput();
        return;
    }
    // Interface coordinates point up and window coordinates down, so the upper left corner is at
    // -x, +y. An input of 200 x 40 at (0, 0) has the corners (-100, 20) and (100, -20); with one
    // window unit per interface unit that gives a size of 200 x 40.
    const glm::vec2 center = Ui::PositionOf(focusedInput->gameObject),
                    upperLeft = ToWindow(center + focusedInput->size * glm::vec2(-0.5f, 0.5f)),
                    size = ToWindow(center + focusedInput->size * glm::vec2(0.5f, -0.5f)) - upperLeft;
    const SDL_Rect inputRect{static_cast<int>(upperLeft.x), static_cast<int>(upperLeft.y), static_cast<int>(size.x),
                             static_cast<int>(size.y)};
    // SDL is told only about changes. This precedes SDL_StartTextInput, so the rectangle is known
    // when the input starts.
    if (!SDL_RectEquals(&inputRect, &m_textInputRect)) SDL_SetTextInputRect(&(m_textInputRect = inputRect));
    if (!SDL_IsTextInputActive()) SDL_StartTextInput();
}

void Window::EndFrame(const std::function<void(Painter&)>& draw) {
    // A hidden window isn't painted. Its cross-fade is cancelled instead of being left half done.
    const bool isHidden = SDL_GetWindowFlags(m_window) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED);
    if (draw) {
        if (!isHidden)
            Paint(draw);
        else if (m_crossFadeCanvas)
            m_crossFadeCanvas->CancelFade();
        // The time is in seconds on the clock of SDL's event timestamps, so it can be compared
        // with the times passed to Input::Press.
        ImpatientTaps::OnDrawn(SDL_GetTicks() / 1000.0, isHidden ? Ui::VisibleWidgets() : Ui::LastDrawnWidgets());
    }

    // Limits the frame rate, which is low while the window is hidden. With vertical sync there is no time left to wait.
    const Uint64 ticksPerSecond = SDL_GetPerformanceFrequency(), now = SDL_GetPerformanceCounter();
    // Counts on from the time the last frame was due, not from now, so that inexact delays don't
    // add up. At 50 frames per second the step is a fiftieth of a second; the lower limit of 1
    // prevents a division by zero.
    m_nextFrameTime += ticksPerSecond / std::max(isHidden ? 10 : Device::FrameRate(), 1);
    // Waits only if more than 2 ms are left. The comparison also keeps the unsigned subtraction
    // below from wrapping around when the frame is late.
    if (m_nextFrameTime > now + ticksPerSecond / 500)
        SDL_Delay(static_cast<Uint32>((m_nextFrameTime - now) * 1000 / ticksPerSecond));
    else
        m_nextFrameTime = std::max(m_nextFrameTime, now);
}

void Window::Paint(const std::function<void(Painter&)>& draw) {
    if (m_pictureCache) m_pictureCache->BeginFrame();
    SDL_SetRenderDrawColor(m_renderer, 24, 21, 19, 255);
    // Clears the whole window, whatever the clip rectangle, and so also paints the bars around the
    // interface.
    SDL_RenderClear(m_renderer);
    if (m_crossFadeCanvas) m_crossFadeCanvas->BeginFrame(Fade::Advance());
    if (m_snapshot) {
        m_snapshot->Paint(draw);
        // The row length is in bytes, four for each pixel. The copy below then scales the image
        // from interface units to the pixels of m_interfaceArea.
        SDL_UpdateTexture(m_atlasTexture, nullptr, m_snapshot->Bytes().data(), m_snapshot->Width() * 4);
        SDL_RenderCopy(m_renderer, m_atlasTexture, nullptr, &m_interfaceArea);
    } else {
        // With a cross-fade canvas the painter draws on that, and the canvas was itself given this
        // window to draw on. Without one it draws here directly.
        SdlPainter painter(m_crossFadeCanvas ? static_cast<Canvas&>(*m_crossFadeCanvas) : *this, m_interfaceArea,
                           m_pictureCache ? &*m_pictureCache : nullptr);
        draw(painter);
    }
    // Has to come before the frame is presented, or whatever the canvas still draws would miss it.
    if (m_crossFadeCanvas) m_crossFadeCanvas->EndFrame();
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SDL_RenderPresent(m_renderer);
}

// Fills opaquely: the alpha of the colour is ignored, and the clip rectangle of an earlier call is
// removed.
void Window::Fill(const SDL_Rect& rect, SDL_Color color) {
    SDL_SetRenderDrawColor(m_renderer, color.r, color.g, color.b, 255);
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SDL_RenderFillRect(m_renderer, &rect);
}

void Window::Draw(std::span<const SDL_Vertex> vertices, std::span<const int> indices, const SDL_Rect& clip) {
    // Glyphs may have been added since the last call, and these vertices may already use them, so
    // the texture is brought up to date first.
    UpdateAtlasTexture();
    SDL_RenderSetClipRect(m_renderer, &clip);
    SDL_RenderGeometry(m_renderer, m_atlasTexture, vertices.data(), static_cast<int>(vertices.size()), indices.data(),
                       static_cast<int>(indices.size()));
}

// The texture starts transparent, so its colours end up premultiplied with alpha; it is drawn with a matching blend
// mode.
bool Window::BeginPicture(int id, SDL_Point size) {
    // A new id gets a null entry here, which the reference fills below. If that fails, FreePicture
    // removes the entry again.
    SDL_Texture*& texture = m_pictureTextures[id];
    if (!texture) {
        constexpr int SizeStep =
            64;  // rounds the size up, since SDL keeps data for each texture size that was ever used
        // 64 stays 64, while 65 and 100 both become 128.
        const auto roundUp = [](int length) { return (length + SizeStep - 1) / SizeStep * SizeStep; };
        texture = SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_TARGET, roundUp(size.x),
                                    roundUp(size.y));
        if (texture) SDL_SetTextureScaleMode(texture, SDL_ScaleModeNearest);
    }
    // The blend mode is set on each call because MixPictures can leave a texture with another one.
    // After true, the caller has to call EndPicture; after false, the picture no longer exists and
    // drawing still goes to the previous target.
    if (!texture || SDL_SetTextureBlendMode(texture, PremultipliedBlendMode()) != 0 ||
        SDL_SetRenderTarget(m_renderer, texture) != 0) {
        FreePicture(id);
        return false;
    }
    SDL_SetRenderDrawColor(m_renderer, 0, 0, 0, 0);
    // A texture that is used again still holds its old picture, which this removes.
    SDL_RenderClear(m_renderer);
    return true;
}

// Directs drawing back to the window, which is what a null target means.
void Window::EndPicture() {
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SDL_SetRenderTarget(m_renderer, nullptr);
}

void Window::ShowPicture(int id, const SDL_Rect& rect, const SDL_Rect& clip) {
    SDL_RenderSetClipRect(m_renderer, &clip);
    // The texture may be larger than the picture because its size was rounded up. A picture of 100
    // x 50 fills only the upper left of a 128 x 64 texture, and is copied from there without
    // scaling.
    const SDL_Rect sourceRect{0, 0, rect.w, rect.h};
    SDL_RenderCopy(m_renderer, m_pictureTextures[id], &sourceRect, &rect);
}

// Darkens the first picture, and adds the second one to it.
void Window::MixPictures(int id, int other, float otherFraction) {
    // The fraction has to be from 0 to 1, or the weight doesn't fit into a byte. 0.25 gives 64, so
    // the first picture keeps 191/255 of its strength and the second adds 64/255 of its own.
    const Uint8 otherWeight = static_cast<Uint8>(std::lround(otherFraction * 255));
    SDL_SetRenderTarget(m_renderer, m_pictureTextures[id]);
    // Ignores the colour drawn and multiplies the target, including its alpha, by the alpha drawn.
    SDL_SetRenderDrawBlendMode(m_renderer, MakeBlendMode(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA));
    SDL_SetRenderDrawColor(m_renderer, 0, 0, 0, 255 - otherWeight);
    SDL_RenderFillRect(m_renderer, nullptr);
    // Blending is switched off again, as Fill and later rectangles should replace what is below
    // them.
    SDL_SetRenderDrawBlendMode(m_renderer, SDL_BLENDMODE_NONE);
    SDL_Texture* otherTexture = m_pictureTextures[other];
    SDL_SetTextureBlendMode(otherTexture, MakeBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE));
    // The colours are premultiplied, so they need the same weight as the alpha.
    SDL_SetTextureColorMod(otherTexture, otherWeight, otherWeight, otherWeight);
    SDL_SetTextureAlphaMod(otherTexture, otherWeight);
    // Stretches one whole texture over the other, so both need the same rounded size to line up.
    SDL_RenderCopy(m_renderer, otherTexture, nullptr, nullptr);
    SDL_SetRenderTarget(m_renderer, nullptr);
}

// An unknown id does no harm: the lookup adds a null entry, and the next line erases it. Erasing
// also invalidates the reference in BeginPicture, which therefore returns right after this call.
void Window::FreePicture(int id) {
    if (SDL_Texture* texture = m_pictureTextures[id]) SDL_DestroyTexture(texture);
    m_pictureTextures.erase(id);
}

// Copies the whole atlas if its version has changed, otherwise only the rectangles added since the
// last copy.
void Window::UpdateAtlasTexture() {
    const Glyphs& glyphs = Glyphs::Shared();
    std::vector<uint32_t> pixels;
    const auto copyRect = [&](const SDL_Rect& rect) {
        pixels.clear();
        for (int y = 0; y < rect.h; ++y) {
            const uint8_t* row = &glyphs.Atlas()[static_cast<size_t>(rect.y + y) * Glyphs::AtlasSize + rect.x];
            // The atlas has one byte per pixel, which becomes the alpha of a white pixel: 0x80
            // turns into 0x80ffffff. The colour of the vertices can then tint it.
            for (int x = 0; x < rect.w; ++x) pixels.push_back(static_cast<uint32_t>(row[x]) << 24 | 0xffffff);
        }
        SDL_UpdateTexture(m_atlasTexture, &rect, pixels.data(), rect.w * 4);
    };
    if (m_atlasVersion != glyphs.Version()) {
        copyRect({0, 0, Glyphs::AtlasSize, Glyphs::AtlasSize});
        m_atlasVersion = glyphs.Version();
    } else {
        // If 3 rectangles were copied before and there are 5 now, this copies those with the
        // indices 3 and 4.
        for (size_t i = m_copiedGlyphCount; i < glyphs.AddedAtlasRects().size(); ++i)
            copyRect(glyphs.AddedAtlasRects()[i]);
    }
    // Applies after a full copy too, which already contains the rectangles listed so far.
    m_copiedGlyphCount = glyphs.AddedAtlasRects().size();
}

void Window::UpdateInterfaceArea() {
    int width = DefaultWidth, height = DefaultHeight;
    SDL_GetRendererOutputSize(m_renderer, &width, &height);
    Device::SetScreenSize(width, height);
    const glm::ivec2 interfaceSize(glm::round(Screen::Size() / Screen::UnitsPerPixel()));
    // Centres the interface. If 2000 x 1000 pixels hold an interface of 1600 x 1000, x is 200 and
    // a bar of 200 pixels remains on either side.
    m_interfaceArea = {(width - interfaceSize.x) / 2, (height - interfaceSize.y) / 2, interfaceSize.x, interfaceSize.y};
    // Creates the textures again for the window's new size. The picture cache may use the memory of eight full screens.
    m_pictureCache.reset();
    m_crossFadeCanvas.reset();
    if (m_usesSoftwareRenderer) {
        const glm::ivec2 size(glm::round(Screen::Size()));
        // Eight screens of four bytes per pixel make 32 bytes per pixel, or 29,491,200 for 1280 x
        // 720. Starting with size_t keeps the product out of int.
        m_snapshot.emplace(size.x, size.y).EnablePictureCache(size_t{32} * size.x * size.y);
        // The texture has to match the new snapshot. During Open there is none yet, and Open
        // creates it afterwards.
        if (m_atlasTexture) CreateAtlasTexture();
    } else if (SDL_RenderTargetSupported(m_renderer)) {
        m_crossFadeCanvas.emplace(static_cast<Canvas&>(*this), SDL_Point{width, height});
        m_pictureCache.emplace(static_cast<Canvas&>(*this), size_t{32} * width * height);
    }
}

// Positions of the mouse, of fingers and of the text input are in window coordinates, which differ from pixels on
// high-density displays.
float Window::PixelsPerPoint() const {
    // A window 1280 units wide with an output of 2560 pixels gives 2. The ratio of the widths is
    // used for both axes.
    int windowWidth = DefaultWidth, pixelWidth = DefaultWidth;
    SDL_GetWindowSize(m_window, &windowWidth, nullptr);
    SDL_GetRendererOutputSize(m_renderer, &pixelWidth, nullptr);
    return static_cast<float>(pixelWidth) / static_cast<float>(std::max(windowWidth, 1));
}

glm::vec2 Window::InterfaceCenter() const {
    return glm::vec2(m_interfaceArea.x, m_interfaceArea.y) + glm::vec2(m_interfaceArea.w, m_interfaceArea.h) / 2.0f;
}

glm::vec2 Window::ToInterface(glm::vec2 position) const {
    // Goes from window units to pixels, then to the distance from the interface's centre, flips y
    // and scales. With 2 pixels per point, the centre at (1280, 720) and 0.5 units per pixel,
    // (700, 300) becomes (1400, 600), then (120, -120), and finally (60, 60).
    return (position * PixelsPerPoint() - InterfaceCenter()) * glm::vec2(1, -1) * Screen::UnitsPerPixel();
}

glm::vec2 Window::ToWindow(glm::vec2 position) const {
    // The steps of ToInterface backwards: (60, 60) leads back to (700, 300) with the same numbers.
    return (position * glm::vec2(1, -1) / Screen::UnitsPerPixel() + InterfaceCenter()) / PixelsPerPoint();
}

void Window::HandleEvent(const SDL_Event& event) {
    switch (event.type) {
        // The system ends the game. The window's close button only requests it, so that the game can ask first.
        case SDL_QUIT: Device::Quit(); break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: HandleFinger(event.tfinger); break;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                Input::Press(ToInterface({event.button.x, event.button.y}), event.button.timestamp / 1000.0);
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                Input::Release(ToInterface({event.button.x, event.button.y}), event.button.timestamp / 1000.0);
            // The release of any mouse button ends the input of this frame, though only the left
            // one reaches the game.
            m_hasTapEnded = true;
            break;
        case SDL_MOUSEMOTION: Input::Move(ToInterface({event.motion.x, event.motion.y})); break;
        case SDL_MOUSEWHEEL: {
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            // The wheel turns whatever is below the pointer. preciseY keeps the fractions of a
            // notch that smooth wheels and touchpads report.
            Input::TurnMouseWheel(ToInterface({x, y}), event.wheel.preciseY);
            break;
        }
        case SDL_TEXTINPUT: Input::Type(event.text.text); break;
        case SDL_KEYDOWN:
        case SDL_KEYUP: HandleKey(event.key); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_CLOSE) Device::RequestClose();
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) UpdateInterfaceArea();
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Device::SetFocus(true);
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                Device::SetFocus(false);
                Device::SetBackKeyHeld(false);
                // A call or a gesture of the phone takes the finger over: its end is never reported.
                Input::CancelPress();
                // Otherwise the next touch would count as a second finger and be postponed.
                m_finger.reset();
            }
            break;
        // A device reset loses all textures, so the atlas is created again. A reset of the targets
        // loses only what was drawn into textures; both therefore go on to drop the cached
        // pictures and the fade.
        case SDL_RENDER_DEVICE_RESET: CreateAtlasTexture(); [[fallthrough]];
        case SDL_RENDER_TARGETS_RESET:
            if (m_pictureCache) m_pictureCache->Clear();
            if (m_crossFadeCanvas) m_crossFadeCanvas->CancelFade();
            break;
        default: break;
    }
}

// The game follows one finger, the one that has touched the screen last.
void Window::HandleFinger(const SDL_TouchFingerEvent& touch) {
    // The touchpad of a computer already moves the mouse.
    const SDL_TouchDeviceType device = SDL_GetTouchDeviceType(touch.touchId);
    if (device == SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE || device == SDL_TOUCH_DEVICE_INDIRECT_RELATIVE) return;
    int width = DefaultWidth, height = DefaultHeight;
    SDL_GetWindowSize(m_window, &width, &height);
    // SDL gives finger positions as fractions of the window: 0.5 in a window 1280 wide is 640.
    const glm::vec2 position = ToInterface({touch.x * static_cast<float>(width), touch.y * static_cast<float>(height)});
    const double time = touch.timestamp / 1000.0;
    if (touch.type == SDL_FINGERDOWN) {
        // A new finger ends the press of the previous one. Its own press waits for the next frame,
        // so the game can react to the first before the second begins.
        if (m_finger) {
            Input::YieldToNextFinger(time);
            m_finger.reset();
            m_postponedPress = touch;
            // Stops the event loop, so that the new finger's release can't be handled before its
            // postponed press.
            m_hasTapEnded = true;
            return;
        }
        m_finger = touch.fingerId;
        Input::Press(position, time);
    } else if (m_finger != touch.fingerId) {
        return;
    } else if (touch.type == SDL_FINGERMOTION) {
        Input::Move(position);
    } else {
        Input::Release(position, time);
        m_finger.reset();
        m_hasTapEnded = true;
    }
}

void Window::HandleKey(const SDL_KeyboardEvent& key) {
    const SDL_Keycode keyCode = key.keysym.sym;
    const bool isPressed = key.type == SDL_KEYDOWN;
    if (keyCode == SDLK_ESCAPE || keyCode == SDLK_AC_BACK) {
        if (isPressed) Device::SetBackKeyHeld(true);
        // A release is only noted here, and BeginFrame passes it on in the next frame. Pressing
        // the key again before that withdraws the noted release.
        m_wasBackKeyReleased = !isPressed;
    }
    // The keys below act when pressed, including the repeated presses SDL sends while a key is
    // held, so holding Backspace goes on erasing.
    if (!isPressed) return;
    if (keyCode == SDLK_BACKSPACE) Input::Press(Input::Key::Erase);
    if (keyCode == SDLK_TAB) Input::Press(Input::Key::Next);
    if (keyCode == SDLK_RETURN || keyCode == SDLK_KP_ENTER) Input::Press(Input::Key::Enter);
    // Pastes with Ctrl or, as on a Mac, with the Command key. The text arrives as if it had been
    // typed.
    if (keyCode == SDLK_v && (key.keysym.mod & (KMOD_CTRL | KMOD_GUI))) Input::Type(Device::Clipboard());
}
