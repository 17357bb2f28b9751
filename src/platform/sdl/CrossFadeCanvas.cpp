#include "platform/sdl/CrossFadeCanvas.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "platform/sdl/Glyphs.h"

// Ids of pictures. PictureCache uses positive ones.
static constexpr int Mixture = -1, Former = -2, OtherFormer = -3;

void CrossFadeCanvas::BeginFrame(const CrossFade* fade) {
    const bool isNew = fade && std::exchange(m_lastFade, fade->number) != fade->number;
    const bool isRunning = fade && (isNew ? KeepFormerLook(*fade) : m_fade.has_value());
    m_fade = isRunning ? std::optional(*fade) : std::nullopt;
    if (!isRunning) FreeTextures();
    m_calls.clear();
    std::ranges::move(m_drawn, std::back_inserter(m_spare));
    m_drawn.clear();
    m_glyphs = Glyphs::Shared().Edition();
    m_mixing = Mixing::Ahead;
    BeginLayer(CrossFade::Lowest);
}

// Draws the changed layers of the last frame once more. If that frame was itself part of a fade, it contains its
// mixture as a picture. Returns false if they can't be drawn any more.
bool CrossFadeCanvas::KeepFormerLook(const CrossFade& fade) {
    const auto isChanged = [&](const Call& call) { return fade.Includes(call.layer); };
    const bool hasOldGlyphs =
        m_glyphs != Glyphs::Shared().Edition() &&
        std::ranges::any_of(m_calls, [&](const Call& call) { return isChanged(call) && !call.order.empty(); });
    const int next = m_former == Former ? OtherFormer : Former;
    if (m_calls.empty() || hasOldGlyphs || !m_screen.BeginPicture(next, m_size)) return false;
    for (const Call& call : m_calls) {
        if (!isChanged(call)) continue;
        if (call.picture)
            m_screen.ShowPicture(call.picture, call.place, call.clip);
        else if (!call.order.empty())
            m_screen.Draw(call.corners, call.order, call.clip);
        else
            m_screen.Fill(call.place, call.color);
    }
    m_screen.EndPicture();
    if (m_former) m_screen.FreePicture(m_former);
    m_former = next;
    return true;
}

void CrossFadeCanvas::BeginLayer(int depth) {
    m_layer = depth;
    if (!m_fade) return;
    if (m_mixing == Mixing::Ahead && depth >= m_fade->from) BeginMixing();
    if (m_mixing == Mixing::Now && depth > m_fade->to) EndMixing();
}

void CrossFadeCanvas::EndFrame() {
    if (m_fade) BeginLayer(CrossFade::Highest);
    if (m_fade && m_mixing == Mixing::Now) EndMixing();
}

void CrossFadeCanvas::BeginMixing() {
    if (m_screen.BeginPicture(Mixture, m_size))
        m_mixing = Mixing::Now;
    else
        m_fade.reset();
}

void CrossFadeCanvas::EndMixing() {
    m_screen.EndPicture();
    m_screen.MixPictures(Mixture, m_former, m_fade->former);
    m_mixing = Mixing::Done;
    const SDL_Rect all{0, 0, m_size.x, m_size.y};
    const int layer = std::exchange(m_layer, m_fade->from);
    ShowPicture(Mixture, all, all);
    m_layer = layer;
}

void CrossFadeCanvas::FreeTextures() {
    if (m_former == 0) return;
    m_screen.FreePicture(m_former);
    m_screen.FreePicture(Mixture);
    m_former = 0;
}

void CrossFadeCanvas::Forget() {
    m_fade.reset();
    m_calls.clear();
    m_drawn.clear();
    m_spare.clear();
    FreeTextures();
}

void CrossFadeCanvas::Fill(const SDL_Rect& place, SDL_Color color) {
    m_screen.Fill(place, color);
    if (m_mixing != Mixing::Now) m_calls.push_back({.layer = m_layer, .place = place, .color = color});
}

void CrossFadeCanvas::Draw(std::span<const SDL_Vertex> corners, std::span<const int> order, const SDL_Rect& clip) {
    m_screen.Draw(corners, order, clip);
    if (m_mixing != Mixing::Now)
        m_calls.push_back({.layer = m_layer, .clip = clip, .corners = corners, .order = order});
}

void CrossFadeCanvas::Recycle(std::vector<SDL_Vertex>& corners, std::vector<int>& order) {
    if (m_mixing == Mixing::Now) return;
    m_drawn.push_back({std::move(corners), std::move(order)});
    if (m_spare.empty()) {
        corners = {};
        order = {};
    } else {
        corners = std::move(m_spare.back().corners);
        order = std::move(m_spare.back().order);
        m_spare.pop_back();
    }
}

void CrossFadeCanvas::ShowPicture(int id, const SDL_Rect& place, const SDL_Rect& clip) {
    m_screen.ShowPicture(id, place, clip);
    if (m_mixing != Mixing::Now) m_calls.push_back({.layer = m_layer, .place = place, .clip = clip, .picture = id});
}
