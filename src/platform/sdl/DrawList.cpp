/*
 * Gathers triangles in two shared arrays and cuts them into batches, where a new clip rectangle or
 * picture starts the next batch. Submit turns the batches into canvas calls in order, then opens a
 * batch with the last clip for later additions. The destructor submits what is left and keeps the
 * buffers for the next list.
 */
#include "platform/sdl/DrawList.h"

#include <utility>

// Reuses the memory of the previous list, since a frame can need megabytes.
static struct {
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;
} s_reusableBuffers;

DrawList::DrawList(Canvas& target, const SDL_Rect& clip)
    : vertices(std::move(s_reusableBuffers.vertices)), indices(std::move(s_reusableBuffers.indices)), canvas(target) {
    Reset();
    SetClip(clip);
}

DrawList::~DrawList() {
    Submit();
    s_reusableBuffers = {std::move(vertices), std::move(indices)};
}

void DrawList::Reset() {
    vertices.clear();
    indices.clear();
    vertices.reserve(MaxVerticesPerCall + 1000);
    indices.reserve(3 * MaxVerticesPerCall);
}

void DrawList::SetClip(const SDL_Rect& clip) {
    m_batches.push_back({clip, vertices.size(), indices.size()});
}

void DrawList::AddPicture(int id, const SDL_Rect& rect) {
    // Starts a batch, so that triangles added earlier stay below the picture and later ones cover
    // it.
    SetClip(m_batches.back().clip);
    m_batches.back().picture = id;
    m_batches.back().pictureRect = rect;
}

void DrawList::RemoveFrom(const Mark& mark) {
    vertices.resize(mark.vertex);
    indices.resize(mark.index);
    m_batches.erase(m_batches.begin() + static_cast<std::ptrdiff_t>(mark.batch), m_batches.end());
}

void DrawList::Submit() {
    for (size_t i = 0; i < m_batches.size(); ++i) {
        const Batch& batch = m_batches[i];
        const bool isLast = i + 1 == m_batches.size();
        // A batch ends where the next one starts: with starts at 0 and 40 and 100 vertices in all,
        // the counts are 40 and 60.
        const size_t vertexCount = (isLast ? vertices.size() : m_batches[i + 1].firstVertex) - batch.firstVertex;
        const size_t indexCount = (isLast ? indices.size() : m_batches[i + 1].firstIndex) - batch.firstIndex;
        if (batch.picture) canvas.ShowPicture(batch.picture, batch.pictureRect, batch.clip);
        if (indexCount)
            canvas.Draw({&vertices[batch.firstVertex], vertexCount}, {&indices[batch.firstIndex], indexCount},
                        batch.clip);
    }
    const SDL_Rect clip = m_batches.back().clip;
    m_batches.clear();
    if (!vertices.empty()) canvas.BeforeTrianglesAreReused(vertices, indices);
    // The canvas may have exchanged the vectors for others that still hold old triangles.
    Reset();
    ++m_submitCount;
    SetClip(clip);
}
