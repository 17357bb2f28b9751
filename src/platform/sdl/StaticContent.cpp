#include "platform/sdl/StaticContent.h"

#include <algorithm>
#include <glm/common.hpp>
#include <utility>

// Draw calls are cached as a picture if they were unchanged for this many frames and have this many vertices. With
// fewer vertices, the texture would cost more than it saves.
constexpr int MinUnchangedFrames = 3;
constexpr size_t MinVertices = 60;
constexpr int MaxPixelsPerVertex = 4000;
constexpr int MinUnchangedFramesAfterChange = 30, FramesWithoutComparison = 20, MinFramesToMerge = 60;

void StaticContent::Draw(const void* owner, const Transform& transform, const std::function<void()>& draw) {
    if (m_content) return draw();
    PictureCache::Content& content = m_cache.GetOrAddContent(owner);
    if (content.framesToSkip > 0) {
        --content.framesToSkip;
        return draw();
    }
    if (content.x != transform.x || content.y != transform.y || content.alpha != transform.alpha) {
        content = {
            .x = transform.x, .y = transform.y, .alpha = transform.alpha, .lastDrawnFrame = content.lastDrawnFrame};
    }
    content.framesSinceMove = content.origin == transform.origin ? content.framesSinceMove + 1 : 0;
    content.origin = transform.origin;

    m_content = &content;
    m_isClipped = transform.isClipped;
    RemoveOutdatedPictures();
    const DrawList::Mark startMark = m_drawList.EndMark();
    const auto drawOnce = [&] {
        m_transformHashes.assign(1, HashSeed);
        m_drawCallMarks.clear();
        m_nextRangeIndex = 0;
        m_clipCount = 0;
        m_isStale = false;
        m_submitCountAtStart = m_drawList.SubmitCount();
        draw();
        if (m_nextRangeIndex < content.cachedRanges.size()) m_isStale = true;
    };
    drawOnce();
    if (m_isStale) {
        if (m_drawList.SubmitCount() == m_submitCountAtStart) m_drawList.RemoveFrom(startMark);
        for (const PictureCache::CachedRange& range : content.cachedRanges) {
            // A call isn't compared while a picture replaces it, so these frames are added to its score now.
            for (size_t i = range.firstCall; i < range.endCall; ++i)
                content.drawCalls[i].stabilityScore += range.usedFrameCount;
        }
        content.cachedRanges.clear();
        drawOnce();
    }
    RequestPictures();
    m_content = nullptr;
}

// Checks which cached pictures can still replace draw calls of the widget that is being drawn. Removes those that were
// freed, or that don't fit the widget's new position.
void StaticContent::RemoveOutdatedPictures() {
    std::erase_if(m_content->cachedRanges, [&](const PictureCache::CachedRange& range) {
        const PictureCache::Picture* picture = m_cache.FindPicture(range.pictureKey);
        if (!picture) return true;
        const glm::vec2 movement = m_content->origin - picture->origin,
                        subpixelOffset = glm::abs(movement - glm::round(movement));
        // Pictures are placed at whole pixels, so they can be up to half a pixel off. This is only visible once the
        // content has stopped moving.
        const bool fitsPosition =
            m_content->framesSinceMove < MinUnchangedFrames || std::max(subpixelOffset.x, subpixelOffset.y) < 0.04f;
        return !fitsPosition || (picture->isIncomplete && glm::round(movement) != glm::vec2(0));
    });
}

bool StaticContent::CompareDrawCall(uint64_t hash) {
    PictureCache::Content& content = *m_content;
    const size_t index = m_drawCallMarks.size();
    m_drawCallMarks.push_back(m_drawList.EndMark());
    const bool isNewCall = index >= content.drawCalls.size();
    if (isNewCall) content.drawCalls.push_back({});
    PictureCache::DrawCall& call = content.drawCalls[index];
    const bool isUnchanged = !isNewCall && call.hash == hash && m_clipCount == 0;
    if (m_nextRangeIndex < content.cachedRanges.size() && index >= content.cachedRanges[m_nextRangeIndex].firstCall) {
        PictureCache::CachedRange& range = content.cachedRanges[m_nextRangeIndex];
        m_isStale = !isUnchanged;
        if (m_isStale || index + 1 < range.endCall) return true;
        ++m_nextRangeIndex;
        ++range.usedFrameCount;
        const PictureCache::Picture& picture = *m_cache.FindPicture(range.pictureKey);
        if (picture.id == 0) return true;
        const glm::vec2 movement = glm::round(content.origin - picture.origin);
        m_drawList.AddPicture(picture.id, {picture.canvasRect.x + static_cast<int>(movement.x),
                                           picture.canvasRect.y + static_cast<int>(movement.y), picture.canvasRect.w,
                                           picture.canvasRect.h});
        return true;
    }
    // A call that changes every few frames, such as a flag with a few phases, must stay the same for longer.
    const bool changesOften = call.stabilityScore < 0 || (call.stabilityScore >= MinUnchangedFrames &&
                                                          call.stabilityScore < MinUnchangedFramesAfterChange);
    call = {hash, isUnchanged ? call.stabilityScore + 1 : changesOften ? -MinUnchangedFramesAfterChange : 0};
    return false;
}

// Finds ranges of draw calls that haven't changed for some frames, and requests pictures for them.
void StaticContent::RequestPictures() {
    PictureCache::Content& content = *m_content;
    const size_t count = m_drawCallMarks.size();
    content.drawCalls.resize(count);
    if (m_drawList.SubmitCount() != m_submitCountAtStart) return;
    m_drawCallMarks.push_back(m_drawList.EndMark());
    std::vector<PictureCache::CachedRange> cachedRanges;
    auto oldRange = content.cachedRanges.begin();
    bool hasUnchangedCalls = false;
    for (size_t firstCall = 0; firstCall < count;) {
        if (oldRange != content.cachedRanges.end() && oldRange->firstCall == firstCall) {
            firstCall = oldRange->endCall;
            cachedRanges.push_back(*oldRange++);
            continue;
        }
        const size_t endLimit = oldRange != content.cachedRanges.end() ? oldRange->firstCall : count;
        const auto isUnchangedAt = [&](size_t call) {
            return content.drawCalls[call].stabilityScore >= MinUnchangedFrames &&
                   m_drawCallMarks[call].batch == m_drawCallMarks[firstCall].batch;
        };
        size_t endCall = firstCall;
        while (endCall < endLimit && isUnchangedAt(endCall)) ++endCall;
        hasUnchangedCalls = hasUnchangedCalls || endCall > firstCall;
        if (m_drawCallMarks[endCall].vertex - m_drawCallMarks[firstCall].vertex >= MinVertices)
            RequestPicture(firstCall, endCall, cachedRanges);
        firstCall = std::max(endCall, firstCall + 1);
    }
    content.cachedRanges = std::move(cachedRanges);

    // Content that isn't worth caching (it changes in every frame, or has few vertices) is drawn without the cache for
    // some frames.
    const bool hasFewVertices = m_drawCallMarks.back().vertex - m_drawCallMarks.front().vertex < MinVertices;
    if (++content.comparedFrameCount > MinUnchangedFrames + 1 && content.cachedRanges.empty() &&
        (hasFewVertices || !hasUnchangedCalls)) {
        content.comparedFrameCount = 0;
        content.framesToSkip = FramesWithoutComparison;
    }
    // Merges neighbouring pictures whose draw calls have been static for a long time, unless the merged picture takes
    // more memory.
    for (size_t i = 0; i + 1 < content.cachedRanges.size(); ++i) {
        const auto &firstRange = content.cachedRanges[i], &secondRange = content.cachedRanges[i + 1];
        const PictureCache::Picture *firstPicture = m_cache.FindPicture(firstRange.pictureKey),
                                    *secondPicture = m_cache.FindPicture(secondRange.pictureKey);
        if (firstRange.usedFrameCount < MinFramesToMerge || secondRange.usedFrameCount < MinFramesToMerge ||
            !firstPicture || !secondPicture)
            continue;
        SDL_Rect mergedRect{};
        SDL_UnionRect(&firstPicture->canvasRect, &secondPicture->canvasRect, &mergedRect);
        const auto areaOf = [](const SDL_Rect& rect) { return rect.w * rect.h; };
        bool canMerge = areaOf(mergedRect) <= areaOf(firstPicture->canvasRect) + areaOf(secondPicture->canvasRect);
        for (size_t call = firstRange.endCall; call < secondRange.firstCall; ++call)
            canMerge = canMerge && content.drawCalls[call].stabilityScore > MinFramesToMerge;
        if (!canMerge) continue;
        const auto at = content.cachedRanges.begin() + static_cast<std::ptrdiff_t>(i);
        content.cachedRanges.erase(at, at + 2);
        break;
    }
}

void StaticContent::RequestPicture(size_t firstCall, size_t endCall,
                                   std::vector<PictureCache::CachedRange>& cachedRanges) {
    const PictureCache::Content& content = *m_content;
    // Rows that scroll into view are cached at once. Other moving content isn't, since pictures move by whole pixels.
    const bool isMoving = content.framesSinceMove < MinUnchangedFrames;
    const glm::vec2 offset = content.origin - glm::floor(content.origin);
    const glm::vec2 subpixelPhase = isMoving ? glm::vec2(-1) : glm::round(offset * 32.0f);
    uint64_t key = CombineHash(CombineHash(CombineHash(CombineHash(HashSeed, content.x), content.y), subpixelPhase),
                               content.alpha);
    for (size_t i = firstCall; i < endCall; ++i) key = MixBits(key, content.drawCalls[i].hash);
    const PictureCache::Picture* existingPicture = m_cache.FindPicture(key);
    if (existingPicture && (!existingPicture->isIncomplete || existingPicture->origin == content.origin)) {
        cachedRanges.push_back({firstCall, endCall, key});
        return;
    }
    if (existingPicture || (isMoving && !m_isClipped)) return;

    const DrawList::Mark &startMark = m_drawCallMarks[firstCall], &endMark = m_drawCallMarks[endCall];
    const std::span vertices(&m_drawList.vertices[startMark.vertex], endMark.vertex - startMark.vertex);
    glm::vec2 minPosition(1e6f), maxPosition(-1e6f);
    for (const SDL_Vertex& vertex : vertices) {
        const glm::vec2 position(vertex.position.x, vertex.position.y);
        minPosition = glm::min(minPosition, position), maxPosition = glm::max(maxPosition, position);
    }
    const glm::vec2 screenMin(m_screenRect.x, m_screenRect.y),
        screenMax = screenMin + glm::vec2(m_screenRect.w, m_screenRect.h);
    glm::vec2 upperLeft = glm::floor(minPosition), lowerRight = glm::ceil(maxPosition);
    const glm::vec2 size = (lowerRight - upperLeft) * 2.0f;
    const bool isLarge = size.x > screenMax.x - screenMin.x || size.y > screenMax.y - screenMin.y;
    if (isLarge && isMoving) return;
    if (isLarge)
        upperLeft = glm::clamp(upperLeft, screenMin, screenMax),
        lowerRight = glm::clamp(lowerRight, screenMin, screenMax);
    PictureCache::Picture picture;
    picture.canvasRect = {static_cast<int>(upperLeft.x), static_cast<int>(upperLeft.y),
                          static_cast<int>(lowerRight.x - upperLeft.x), static_cast<int>(lowerRight.y - upperLeft.y)};
    picture.origin = content.origin;
    picture.isIncomplete = upperLeft != glm::floor(minPosition) || lowerRight != glm::ceil(maxPosition);
    if (static_cast<size_t>(picture.canvasRect.w) * picture.canvasRect.h / MaxPixelsPerVertex > vertices.size()) return;
    const std::span indices(&m_drawList.indices[startMark.index], endMark.index - startMark.index);
    m_cache.RequestPicture(key, picture, vertices, indices, m_drawList.FirstVertexIndex(startMark));
}
