#pragma once

#include <SDL_events.h>
#include <SDL_render.h>

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "platform/sdl/CrossFadeCanvas.h"
#include "platform/sdl/SdlPainter.h"
#include "platform/sdl/Snapshot.h"
#include "platform/sdl/Speaker.h"

// The game's window. It scales the interface to its size, with black bars if it is longer or higher than
// Screen::MaxSize allows, and forwards the input.
class Window : private Canvas {
public:
    // Returns null if there is no display.
    static std::unique_ptr<Window> Open(const std::string& title);
    ~Window() override;

    float BeginFrame();  // processes the input; returns the seconds since the last frame
    // Draws the frame and waits until the next one is due. Without draw, the last picture stays visible.
    void EndFrame(const std::function<void(Painter&)>& draw);

private:
    Window() = default;
    void Fill(const SDL_Rect& rect, SDL_Color color) override;
    void Draw(std::span<const SDL_Vertex> vertices, std::span<const int> indices, const SDL_Rect& clip) override;
    bool BeginPicture(int id, SDL_Point size) override;
    void EndPicture() override;
    void ShowPicture(int id, const SDL_Rect& rect, const SDL_Rect& clip) override;
    void MixPictures(int id, int other, float otherFraction) override;
    void FreePicture(int id) override;
    void CreateAtlasTexture();
    void Paint(const std::function<void(Painter&)>& draw);
    void UpdateAtlasTexture();
    void UpdateInterfaceArea();
    void UpdateTextInput();
    void HandleEvent(const SDL_Event& event);
    void HandleKey(const SDL_KeyboardEvent& key);
    void HandleFinger(const SDL_TouchFingerEvent& touch);
    float PixelsPerPoint() const;
    glm::vec2 InterfaceCenter() const;                // in pixels
    glm::vec2 ToInterface(glm::vec2 position) const;  // from window coordinates to interface units
    glm::vec2 ToWindow(glm::vec2 position) const;

    SDL_Window* m_window = nullptr;
    SDL_Renderer* m_renderer = nullptr;
    SDL_Texture* m_atlasTexture = nullptr;
    int m_atlasVersion = 0;
    size_t m_copiedGlyphCount = 0;
    std::unordered_map<int, SDL_Texture*> m_pictureTextures;
    std::optional<CrossFadeCanvas> m_crossFadeCanvas;
    std::optional<PictureCache> m_pictureCache;
    // Without hardware acceleration the image is drawn by Snapshot, which is better than SDL's software renderer. It
    // has one pixel per interface unit.
    std::optional<Snapshot> m_snapshot;
    bool m_usesSoftwareRenderer = false;
    SDL_Rect m_interfaceArea{};  // part of the window that shows the interface, without the black bars
    double m_lastFrameTime = 0;  // as Clock::Uptime
    Uint64 m_nextFrameTime = 0;
    bool m_wasBackKeyReleased = false;
    std::optional<SDL_FingerID> m_finger;                  // the finger that is pressing
    std::optional<SDL_TouchFingerEvent> m_postponedPress;  // handled in the next frame
    bool m_hasTapEnded = false;                            // the rest of the input waits for the next frame
    std::optional<Speaker> m_speaker;
    SDL_Rect m_textInputRect{};
};
