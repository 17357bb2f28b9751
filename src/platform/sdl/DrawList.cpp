#include "platform/sdl/DrawList.h"

#include <utility>

// Reuses the memory of the previous list, since a frame can need megabytes.
static struct {
    std::vector<SDL_Vertex> corners;
    std::vector<int> order;
} s_spare;

DrawList::DrawList(Canvas& target, const SDL_Rect& clip)
    : corners(std::move(s_spare.corners)), order(std::move(s_spare.order)), canvas(target) {
    Reset();
    SetClip(clip);
}

DrawList::~DrawList() {
    Submit();
    s_spare = {std::move(corners), std::move(order)};
}

void DrawList::Reset() {
    corners.clear();
    order.clear();
    corners.reserve(Portion + 1000);
    order.reserve(3 * Portion);
}

void DrawList::SetClip(const SDL_Rect& clip) {
    m_steps.push_back({clip, corners.size(), order.size()});
}

void DrawList::AddPicture(int id, const SDL_Rect& place) {
    SetClip(m_steps.back().clip);
    m_steps.back().picture = id;
    m_steps.back().place = place;
}

void DrawList::RemoveFrom(const Mark& mark) {
    corners.resize(mark.corner);
    order.resize(mark.order);
    m_steps.erase(m_steps.begin() + static_cast<std::ptrdiff_t>(mark.step), m_steps.end());
}

void DrawList::Submit() {
    for (size_t i = 0; i < m_steps.size(); ++i) {
        const Step& step = m_steps[i];
        const bool isLast = i + 1 == m_steps.size();
        const size_t cornerCount = (isLast ? corners.size() : m_steps[i + 1].corner) - step.corner;
        const size_t orderCount = (isLast ? order.size() : m_steps[i + 1].order) - step.order;
        if (step.picture) canvas.ShowPicture(step.picture, step.place, step.clip);
        if (orderCount) canvas.Draw({&corners[step.corner], cornerCount}, {&order[step.order], orderCount}, step.clip);
    }
    const SDL_Rect clip = m_steps.back().clip;
    m_steps.clear();
    if (!corners.empty()) canvas.Recycle(corners, order);
    Reset();
    ++m_submissions;
    SetClip(clip);
}
