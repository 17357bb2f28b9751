#pragma once

#include <SDL_render.h>

#include <vector>

#include "platform/sdl/Canvas.h"

// Collects the triangles and cached pictures of a frame, and submits them to the canvas in few draw calls.
class DrawList {
public:
    static constexpr size_t MaxVerticesPerCall = 6000;  // vertices per draw call: few enough for the CPU cache

    DrawList(Canvas& canvas, const SDL_Rect& clip);
    ~DrawList();
    DrawList(const DrawList&) = delete;
    DrawList& operator=(const DrawList&) = delete;

    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;  // three vertices per triangle, as results of NextVertexIndex

    // Index of the next vertex, counted from the start of the current batch.
    int NextVertexIndex() const { return static_cast<int>(vertices.size() - m_batches.back().firstVertex); }
    void SetClip(const SDL_Rect& clip);  // for everything that is added from now on
    void AddPicture(int id, const SDL_Rect& rect);

    // A position in the list, from which everything can be removed again unless it was submitted meanwhile.
    struct Mark {
        size_t batch, vertex, index;
    };
    Mark EndMark() const { return {m_batches.size(), vertices.size(), indices.size()}; }
    void RemoveFrom(const Mark& mark);
    // Index of the first vertex after a mark, as in `indices`.
    int FirstVertexIndex(const Mark& mark) const {
        return static_cast<int>(mark.vertex - m_batches[mark.batch - 1].firstVertex);
    }

    void Submit();
    void SubmitIfLong() {
        if (vertices.size() > MaxVerticesPerCall) Submit();
    }
    int SubmitCount() const { return m_submitCount; }
    Canvas& canvas;

private:
    void Reset();

    // Triangles with a common clip rectangle. If picture isn't 0, that cached picture is drawn before them.
    struct Batch {
        SDL_Rect clip;
        size_t firstVertex, firstIndex;  // positions in `vertices` and `indices`
        int picture = 0;
        SDL_Rect pictureRect{};
    };
    std::vector<Batch> m_batches;
    int m_submitCount = 0;
};
