#pragma once

#include <SDL_render.h>

#include <vector>

#include "platform/sdl/Canvas.h"

// Collects the triangles and cached pictures of a frame, and submits them to the canvas in few draw calls.
class DrawList {
public:
    static constexpr size_t Portion = 6000;  // vertices per draw call: few enough for the CPU cache

    DrawList(Canvas& canvas, const SDL_Rect& clip);
    ~DrawList();
    DrawList(const DrawList&) = delete;
    DrawList& operator=(const DrawList&) = delete;

    std::vector<SDL_Vertex> corners;
    std::vector<int> order;  // three vertices per triangle, as results of Next

    // Index of the next vertex, counted from the start of the current step.
    int Next() const { return static_cast<int>(corners.size() - m_steps.back().corner); }
    void SetClip(const SDL_Rect& clip);  // for everything that is added from now on
    void AddPicture(int id, const SDL_Rect& place);

    // A position in the list, from which everything can be removed again unless it was submitted meanwhile.
    struct Mark {
        size_t step, corner, order;
    };
    Mark End() const { return {m_steps.size(), corners.size(), order.size()}; }
    void RemoveFrom(const Mark& mark);
    // Index of a vertex, as in `order`, for the first one after a mark.
    int FirstIndex(const Mark& mark) const { return static_cast<int>(mark.corner - m_steps[mark.step - 1].corner); }

    void Submit();
    void SubmitIfLong() {
        if (corners.size() > Portion) Submit();
    }
    int Submissions() const { return m_submissions; }
    Canvas& canvas;

private:
    void Reset();

    // Triangles with a common clip rectangle, after a cached picture if there is one. Steps are drawn in order.
    struct Step {
        SDL_Rect clip;
        size_t corner, order;  // first element of this step in `corners` and in `order`
        int picture = 0;
        SDL_Rect place{};
    };
    std::vector<Step> m_steps;
    int m_submissions = 0;
};
