#pragma once

#include <SDL_events.h>
#include <SDL_render.h>

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "platform/sdl/SdlPainter.h"
#include "platform/sdl/Snapshot.h"
#include "platform/sdl/Speaker.h"

// The game's window: shows it at any size, with bars where the shape differs, and hands over what the player does.
class Window : private Canvas {
public:
    // Null where there is no display.
    static std::unique_ptr<Window> Open(const std::string& title);
    ~Window() override;

    float BeginFrame();  // hands over the input; answers the seconds since the last frame
    void EndFrame(const std::function<void(Painter&)>& draw);  // shows it and waits until the next frame is due

private:
    Window() = default;
    void Draw(std::span<const SDL_Vertex> corners, std::span<const int> order, const SDL_Rect& clip) override;
    bool MakePicture(int id, SDL_Point size, std::span<const SDL_Vertex> corners, std::span<const int> order) override;
    void ShowPicture(int id, const SDL_Rect& place, const SDL_Rect& clip) override;
    void FreePicture(int id) override;
    void MakeSheet();
    void Paint(const std::function<void(Painter&)>& draw);
    void UpdateSheet();
    void UpdateArea();
    void UpdateTyping();
    void Handle(const SDL_Event& event);
    void HandleKey(const SDL_KeyboardEvent& key);
    glm::vec2 ToInterface(int x, int y) const;

    SDL_Window* m_window = nullptr;
    SDL_Renderer* m_renderer = nullptr;
    SDL_Texture* m_sheet = nullptr;  // a copy of the sheet of Glyphs
    int m_edition = 0;
    size_t m_copied = 0;  // places of the sheet
    std::unordered_map<int, SDL_Texture*> m_pictures;
    std::optional<PictureCache> m_cache;
    // Where the machine draws without help, the picture is made as for a file, which looks better than SDL's own way.
    std::optional<Snapshot> m_snapshot;
    SDL_Rect m_area{};  // of the window, without the bars
    Uint64 m_lastFrame = 0;
    Uint64 m_nextFrame = 0;  // when it is due
    bool m_backReleased = false;
    Speaker m_speaker;
};
