#include "platform/sdl/StaticContent.h"

#include <algorithm>
#include <glm/common.hpp>
#include <utility>

// Draw calls are cached as a picture if they were unchanged for this many frames and have this many vertices. With
// fewer vertices, the texture would cost more than it saves.
constexpr int FramesStill = 3;
constexpr size_t LeastCorners = 60;
constexpr int PixelsACorner = 4000;
constexpr int FramesRestless = 30, FramesSkipped = 20, FramesToJoin = 60;

void StaticContent::Draw(const void* owner, const Place& place, const std::function<void()>& draw) {
    if (m_content) return draw();
    PictureCache::Content& content = m_cache.ContentOf(owner);
    if (content.skipped > 0) {
        --content.skipped;
        return draw();
    }
    if (content.x != place.x || content.y != place.y || content.alpha != place.alpha) {
        content = {.x = place.x, .y = place.y, .alpha = place.alpha, .seen = content.seen};
    }
    content.still = content.origin == place.origin ? content.still + 1 : 0;
    content.origin = place.origin;

    m_content = &content;
    m_isInList = place.isClipped;
    FindPictures();
    const DrawList::Mark start = m_list.End();
    const auto pass = [&] {
        m_pushed.assign(1, HashSeed);
        m_marks.clear();
        m_run = 0;
        m_clipped = 0;
        m_isStale = false;
        m_submissions = m_list.Submissions();
        draw();
        if (m_run < content.runs.size()) m_isStale = true;
    };
    pass();
    if (m_isStale) {
        if (m_list.Submissions() == m_submissions) m_list.RemoveFrom(start);
        for (const PictureCache::Run& run : content.runs) {
            // A call's frames aren't counted while a picture replaces it.
            for (size_t i = run.first; i < run.end; ++i) content.calls[i].same += run.frames;
        }
        content.runs.clear();
        pass();
    }
    End();
    m_content = nullptr;
}

// Checks which cached pictures can still replace draw calls of the widget that is being drawn. Removes those that were
// freed, or that don't fit the widget's new position.
void StaticContent::FindPictures() {
    std::erase_if(m_content->runs, [&](const PictureCache::Run& run) {
        const PictureCache::Picture* picture = m_cache.Find(run.picture);
        if (!picture) return true;
        const glm::vec2 way = m_content->origin - picture->origin, off = glm::abs(way - glm::round(way));
        // Pictures are placed at whole pixels, so they can be up to half a pixel off. This is only visible once the
        // content has stopped moving.
        const bool fits = m_content->still < FramesStill || std::max(off.x, off.y) < 0.04f;
        return !fits || (picture->isCut && glm::round(way) != glm::vec2(0));
    });
}

bool StaticContent::Compare(uint64_t hash) {
    PictureCache::Content& content = *m_content;
    const size_t index = m_marks.size();
    m_marks.push_back(m_list.End());
    const bool isNew = index >= content.calls.size();
    if (isNew) content.calls.push_back({});
    PictureCache::Call& call = content.calls[index];
    const bool isSame = !isNew && call.hash == hash && m_clipped == 0;
    if (m_run < content.runs.size() && index >= content.runs[m_run].first) {
        PictureCache::Run& run = content.runs[m_run];
        m_isStale = !isSame;
        if (m_isStale || index + 1 < run.end) return true;
        ++m_run;
        ++run.frames;
        const PictureCache::Picture& picture = *m_cache.Find(run.picture);
        if (picture.id == 0) return true;
        const glm::vec2 way = glm::round(content.origin - picture.origin);
        m_list.AddPicture(picture.id, {picture.place.x + static_cast<int>(way.x),
                                       picture.place.y + static_cast<int>(way.y), picture.place.w, picture.place.h});
        return true;
    }
    // A call that changes every few frames, such as a flag with a few phases, must stay the same for longer.
    const bool isRestless = call.same < 0 || (call.same >= FramesStill && call.same < FramesRestless);
    call = {hash, isSame ? call.same + 1 : isRestless ? -FramesRestless : 0};
    return false;
}

// Finds ranges of draw calls that haven't changed for some frames, and requests pictures for them.
void StaticContent::End() {
    PictureCache::Content& content = *m_content;
    const size_t count = m_marks.size();
    content.calls.resize(count);
    if (m_list.Submissions() != m_submissions) return;
    m_marks.push_back(m_list.End());
    std::vector<PictureCache::Run> runs;
    auto old = content.runs.begin();
    bool isStill = false;
    for (size_t first = 0; first < count;) {
        if (old != content.runs.end() && old->first == first) {
            first = old->end;
            runs.push_back(*old++);
            continue;
        }
        const size_t limit = old != content.runs.end() ? old->first : count;
        const auto isStillAt = [&](size_t call) {
            return content.calls[call].same >= FramesStill && m_marks[call].step == m_marks[first].step;
        };
        size_t end = first;
        while (end < limit && isStillAt(end)) ++end;
        isStill = isStill || end > first;
        if (m_marks[end].corner - m_marks[first].corner >= LeastCorners) AskFor(first, end, runs);
        first = std::max(end, first + 1);
    }
    content.runs = std::move(runs);

    // Content that isn't worth caching (it changes in every frame, or has few vertices) is drawn without the cache for
    // some frames.
    const bool isSmall = m_marks.back().corner - m_marks.front().corner < LeastCorners;
    if (++content.looked > FramesStill + 1 && content.runs.empty() && (isSmall || !isStill)) {
        content.looked = 0;
        content.skipped = FramesSkipped;
    }
    // Merges neighbouring pictures whose draw calls have been static for a long time, unless the merged picture takes
    // more memory.
    for (size_t i = 0; i + 1 < content.runs.size(); ++i) {
        const auto &one = content.runs[i], &two = content.runs[i + 1];
        const PictureCache::Picture *first = m_cache.Find(one.picture), *second = m_cache.Find(two.picture);
        if (one.frames < FramesToJoin || two.frames < FramesToJoin || !first || !second) continue;
        SDL_Rect both{};
        SDL_UnionRect(&first->place, &second->place, &both);
        const auto pixels = [](const SDL_Rect& place) { return place.w * place.h; };
        bool belong = pixels(both) <= pixels(first->place) + pixels(second->place);
        for (size_t call = one.end; call < two.first; ++call)
            belong = belong && content.calls[call].same > FramesToJoin;
        if (!belong) continue;
        const auto at = content.runs.begin() + static_cast<std::ptrdiff_t>(i);
        content.runs.erase(at, at + 2);
        break;
    }
}

void StaticContent::AskFor(size_t first, size_t end, std::vector<PictureCache::Run>& runs) {
    const PictureCache::Content& content = *m_content;
    // Rows that scroll into view are cached at once. Other moving content isn't, since pictures move by whole pixels.
    const bool isMoving = content.still < FramesStill;
    const glm::vec2 offset = content.origin - glm::floor(content.origin);
    const glm::vec2 phase = isMoving ? glm::vec2(-1) : glm::round(offset * 32.0f);
    uint64_t key = Mix(Mix(Mix(Mix(HashSeed, content.x), content.y), phase), content.alpha);
    for (size_t i = first; i < end; ++i) key = MixBits(key, content.calls[i].hash);
    const PictureCache::Picture* known = m_cache.Find(key);
    if (known && (!known->isCut || known->origin == content.origin)) {
        runs.push_back({first, end, key});
        return;
    }
    if (known || (isMoving && !m_isInList)) return;

    const DrawList::Mark &from = m_marks[first], &to = m_marks[end];
    const std::span corners(&m_list.corners[from.corner], to.corner - from.corner);
    glm::vec2 least(1e6f), most(-1e6f);
    for (const SDL_Vertex& corner : corners) {
        const glm::vec2 place(corner.position.x, corner.position.y);
        least = glm::min(least, place), most = glm::max(most, place);
    }
    const glm::vec2 begin(m_screen.x, m_screen.y), finish = begin + glm::vec2(m_screen.w, m_screen.h);
    glm::vec2 upper = glm::floor(least), lower = glm::ceil(most);
    const glm::vec2 size = (lower - upper) * 2.0f;
    const bool isLarge = size.x > finish.x - begin.x || size.y > finish.y - begin.y;
    if (isLarge && isMoving) return;
    if (isLarge) upper = glm::clamp(upper, begin, finish), lower = glm::clamp(lower, begin, finish);
    PictureCache::Picture picture;
    picture.place = {static_cast<int>(upper.x), static_cast<int>(upper.y), static_cast<int>(lower.x - upper.x),
                     static_cast<int>(lower.y - upper.y)};
    picture.origin = content.origin;
    picture.isCut = upper != glm::floor(least) || lower != glm::ceil(most);
    if (static_cast<size_t>(picture.place.w) * picture.place.h / PixelsACorner > corners.size()) return;
    const std::span order(&m_list.order[from.order], to.order - from.order);
    m_cache.Ask(key, picture, corners, order, m_list.FirstIndex(from));
}
