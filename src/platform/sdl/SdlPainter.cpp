#include "platform/sdl/SdlPainter.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>
#include <utility>

#include "platform/base/Hash.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/sdl/Glyphs.h"
#include "platform/ui/Screen.h"

namespace {

constexpr glm::vec2 White(Glyphs::WhiteCorner / 2.0f / Glyphs::SheetSize);  // texture coordinates for plain shapes
constexpr size_t Portion = 6000;  // vertices per draw call: few enough for the CPU cache

// Draw calls are cached as a picture if they were unchanged for this many frames and have this many vertices. With
// fewer vertices, the texture would cost more than it saves.
constexpr int FramesStill = 3;
constexpr size_t LeastCorners = 60;
constexpr int PixelsACorner = 4000;
constexpr int FramesRestless = 30, FramesSkipped = 20, FramesToJoin = 60;

enum class Call : uint64_t { Box, Frame, Shadow, Ellipse, Ring, Line, Fan, Mesh, Text };

uint64_t Mix(uint64_t hash, Call call) {
    return MixBits(hash, static_cast<uint64_t>(call));
}
uint64_t Mix(uint64_t hash, float value) {
    return MixBits(hash, std::bit_cast<uint32_t>(value));
}
uint64_t Mix(uint64_t hash, glm::vec2 value) {
    return MixBits(hash, std::bit_cast<uint64_t>(std::array{value.x, value.y}));
}
uint64_t Mix(uint64_t hash, const Color& color) {
    return Mix(Mix(hash, glm::vec2(color.r, color.g)), glm::vec2(color.b, color.a));
}
uint64_t Mix(uint64_t hash, std::string_view text) {
    return MixBytes(hash, text.data(), text.size());
}
template <class T>
uint64_t Mix(uint64_t hash, std::span<const T> all) {
    return MixBytes(hash, all.data(), all.size_bytes());
}
uint64_t Mix(uint64_t hash, const Mesh& mesh) {
    return MixBits(hash, mesh.Hash());
}

Color Clear(const Color& color) {
    return color.WithAlpha(0);
}

inline SDL_Color Bytes(const Color& color) {
    const auto byte = [](float value) {
        const float nearest = std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f;
        return static_cast<uint8_t>(nearest);
    };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

// Reuses the memory of the previous painter, since a frame can need megabytes.
struct {
    std::vector<SDL_Vertex> corners;
    std::vector<int> order;
} spare;

}  // namespace

SdlPainter::SdlPainter(Canvas& canvas, const SDL_Rect& area, PictureCache* cache)
    : m_canvas(canvas), m_corners(std::move(spare.corners)), m_order(std::move(spare.order)), m_cache(cache) {
    const glm::vec2 pixels(area.w, area.h), middle = glm::vec2(area.x, area.y) + pixels / 2.0f;
    const float scale = std::min(pixels.x / Screen::Smallest.x, pixels.y / Screen::Smallest.y);
    m_transforms.push_back({{scale, 0}, {0, -scale}, middle, 1, 1 / scale, 1});
    m_clips.push_back(area);
    m_corners.reserve(Portion + 1000);
    m_order.reserve(3 * Portion);
    BeginStep();
}

SdlPainter::~SdlPainter() {
    Submit();
    spare = {std::move(m_corners), std::move(m_order)};
}

void SdlPainter::BeginStep() {
    m_steps.push_back({m_clips.back(), m_corners.size(), m_order.size()});
}

void SdlPainter::Submit() {
    for (size_t i = 0; i < m_steps.size(); ++i) {
        const Step& step = m_steps[i];
        const bool isLast = i + 1 == m_steps.size();
        const size_t corners = (isLast ? m_corners.size() : m_steps[i + 1].corner) - step.corner;
        const size_t order = (isLast ? m_order.size() : m_steps[i + 1].order) - step.order;
        if (step.picture) m_canvas.ShowPicture(step.picture, step.place, step.clip);
        if (order) m_canvas.Draw({&m_corners[step.corner], corners}, {&m_order[step.order], order}, step.clip);
    }
    m_steps.clear();
    m_corners.clear();
    m_order.clear();
    m_wasSubmitted = true;
    BeginStep();
}

void SdlPainter::BeginLayer(int depth) {
    Submit();
    m_canvas.BeginLayer(depth);
}

void SdlPainter::Keep(const void* owner, const std::function<void()>& draw) {
    if (!m_cache || m_content) return draw();  // nested content is cached together with the outer one
    if (m_corners.size() > Portion) Submit();
    PictureCache::Content& content = m_cache->ContentOf(owner);
    if (content.skipped > 0) {
        --content.skipped;
        return draw();
    }
    const Transform now = Now();
    if (content.x != now.x || content.y != now.y || content.alpha != now.alpha) {
        content = {.x = now.x, .y = now.y, .alpha = now.alpha, .seen = content.seen};
    }
    content.still = content.origin == now.origin ? content.still + 1 : 0;
    content.origin = now.origin;

    m_content = &content;
    FindPictures();
    const size_t corners = m_corners.size(), order = m_order.size(), steps = m_steps.size();
    const auto pass = [&] {
        m_pushed.assign(1, HashSeed);
        m_marks.clear();
        m_run = 0;
        m_clipped = 0;
        m_isStale = m_wasSubmitted = false;
        draw();
        if (m_run < content.runs.size()) m_isStale = true;
    };
    pass();
    if (m_isStale) {
        if (!m_wasSubmitted) {
            m_corners.resize(corners);
            m_order.resize(order);
            m_steps.erase(m_steps.begin() + static_cast<std::ptrdiff_t>(steps), m_steps.end());
        }
        for (const PictureCache::Run& run : content.runs) {
            // A call's frames aren't counted while a picture replaces it.
            for (size_t i = run.first; i < run.end; ++i) content.calls[i].same += run.frames;
        }
        content.runs.clear();
        pass();
    }
    EndContent();
    m_content = nullptr;
}

// Checks which cached pictures can still replace draw calls of the widget that is being drawn. Removes those that were
// freed, or that don't fit the widget's new position.
void SdlPainter::FindPictures() {
    std::erase_if(m_content->runs, [&](const PictureCache::Run& run) {
        const PictureCache::Picture* picture = m_cache->Find(run.picture);
        if (!picture) return true;
        const glm::vec2 way = m_content->origin - picture->origin, off = glm::abs(way - glm::round(way));
        // Pictures are placed at whole pixels, so they can be up to half a pixel off. This is only visible once the
        // content has stopped moving.
        const bool fits = m_content->still < FramesStill || std::max(off.x, off.y) < 0.04f;
        return !fits || (picture->isCut && glm::round(way) != glm::vec2(0));
    });
}

bool SdlPainter::Compare(uint64_t hash) {
    if (m_isStale) return true;
    PictureCache::Content& content = *m_content;
    const size_t index = m_marks.size();
    m_marks.push_back({m_steps.size(), m_corners.size(), m_order.size()});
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
        const PictureCache::Picture& picture = *m_cache->Find(run.picture);
        if (picture.id == 0) return true;
        const glm::vec2 way = glm::round(content.origin - picture.origin);
        BeginStep();
        m_steps.back().picture = picture.id;
        m_steps.back().place = {picture.place.x + static_cast<int>(way.x), picture.place.y + static_cast<int>(way.y),
                                picture.place.w, picture.place.h};
        return true;
    }
    // A call that changes every few frames, such as a flag with a few phases, must stay the same for longer.
    const bool isRestless = call.same < 0 || (call.same >= FramesStill && call.same < FramesRestless);
    call = {hash, isSame ? call.same + 1 : isRestless ? -FramesRestless : 0};
    return false;
}

template <class... Arguments>
bool SdlPainter::IsKept(const Arguments&... arguments) {
    if (!m_content) {
        if (m_corners.size() > Portion) Submit();
        return false;
    }
    uint64_t hash = m_pushed.back();
    ((hash = Mix(hash, arguments)), ...);
    return Compare(hash);
}

// Finds ranges of draw calls that haven't changed for some frames, and requests pictures for them.
void SdlPainter::EndContent() {
    PictureCache::Content& content = *m_content;
    const size_t count = m_marks.size();
    content.calls.resize(count);
    if (m_wasSubmitted) return;
    m_marks.push_back({m_steps.size(), m_corners.size(), m_order.size()});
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
        const PictureCache::Picture *first = m_cache->Find(one.picture), *second = m_cache->Find(two.picture);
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

void SdlPainter::AskFor(size_t first, size_t end, std::vector<PictureCache::Run>& runs) {
    const PictureCache::Content& content = *m_content;
    // Rows that scroll into view are cached at once. Other moving content isn't, since pictures move by whole pixels.
    const bool isMoving = content.still < FramesStill;
    const bool isInList = m_clips.size() > 1;
    const glm::vec2 offset = content.origin - glm::floor(content.origin);
    const glm::vec2 phase = isMoving ? glm::vec2(-1) : glm::round(offset * 32.0f);
    uint64_t key = Mix(Mix(Mix(Mix(HashSeed, content.x), content.y), phase), content.alpha);
    for (size_t i = first; i < end; ++i) key = MixBits(key, content.calls[i].hash);
    const PictureCache::Picture* known = m_cache->Find(key);
    if (known && (!known->isCut || known->origin == content.origin)) {
        runs.push_back({first, end, key});
        return;
    }
    if (known || (isMoving && !isInList)) return;

    const Mark &from = m_marks[first], &to = m_marks[end];
    const std::span corners(&m_corners[from.corner], to.corner - from.corner);
    glm::vec2 least(1e6f), most(-1e6f);
    for (const SDL_Vertex& corner : corners) {
        const glm::vec2 place(corner.position.x, corner.position.y);
        least = glm::min(least, place), most = glm::max(most, place);
    }
    const SDL_Rect& whole = m_clips.front();
    const glm::vec2 begin(whole.x, whole.y), finish(whole.x + whole.w, whole.y + whole.h);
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
    const std::span order(&m_order[from.order], to.order - from.order);
    m_cache->Ask(key, picture, corners, order, static_cast<int>(from.corner - m_steps[from.step - 1].corner));
}

void SdlPainter::Push(glm::vec2 move, float degrees, glm::vec2 scale, float alpha) {
    if (m_content) m_pushed.push_back(Mix(Mix(Mix(m_pushed.back(), move), scale), glm::vec2(degrees, alpha)));
    const float c = degrees == 0 ? 1 : std::cos(glm::radians(degrees)),
                s = degrees == 0 ? 0 : std::sin(glm::radians(degrees));
    const Transform& now = Now();
    Transform next;
    next.origin = ToPixels(move);
    next.x = scale.x * (c * now.x + s * now.y);
    next.y = scale.y * (c * now.y - s * now.x);
    next.alpha = now.alpha * alpha;
    const float factor = std::sqrt(std::abs(scale.x * scale.y));
    next.pixel = now.pixel / std::max(factor, 1e-4f);
    next.scale = now.scale * factor;
    m_transforms.push_back(next);
}

void SdlPainter::Pop() {
    if (m_content) m_pushed.pop_back();
    m_transforms.pop_back();
}

void SdlPainter::PushClip(glm::vec2 center, glm::vec2 size) {
    const glm::vec2 one = ToPixels(center - size / 2.0f), other = ToPixels(center + size / 2.0f);
    const int left = static_cast<int>(std::lround(std::min(one.x, other.x)));
    const int top = static_cast<int>(std::lround(std::min(one.y, other.y)));
    const int right = static_cast<int>(std::lround(std::max(one.x, other.x)));
    const int bottom = static_cast<int>(std::lround(std::max(one.y, other.y)));
    SDL_Rect clip{left, top, right - left, bottom - top}, narrowed{};
    if (!SDL_IntersectRect(&clip, &m_clips.back(), &narrowed)) narrowed = {left, top, 0, 0};
    m_clips.push_back(narrowed);
    ++m_clipped;
    BeginStep();
}

void SdlPainter::PopClip() {
    m_clips.pop_back();
    --m_clipped;
    BeginStep();
}

int SdlPainter::AddPixel(glm::vec2 pixel, SDL_Color color, glm::vec2 texture) {
    m_corners.push_back({{pixel.x, pixel.y}, color, {texture.x, texture.y}});
    return Next() - 1;
}

int SdlPainter::Add(glm::vec2 place, const Color& color) {
    return AddPixel(ToPixels(place), Bytes(color.Faded(Now().alpha)), White);
}

void SdlPainter::AddTriangle(int a, int b, int c) {
    m_order.push_back(a);
    m_order.push_back(b);
    m_order.push_back(c);
}

template <class Shade>
int SdlPainter::AddRounded(glm::vec2 center, glm::vec2 size, float radius, float inset, Shade shade) {
    const int first = Next();
    const glm::vec2 half = glm::max(size / 2.0f - inset, glm::vec2(0));
    radius = std::min(radius, std::min(size.x, size.y) / 2);
    const int steps = radius <= 0 ? 0 : std::clamp(static_cast<int>(std::sqrt(radius / Now().pixel) * 1.6f), 2, 24);
    radius = steps ? std::clamp(radius - inset, 0.0f, std::min(half.x, half.y)) : 0;
    for (int corner = 0; corner < 4; ++corner) {
        const glm::vec2 side(corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1);
        const glm::vec2 middle = center + side * (half - radius);
        for (int step = 0; step <= steps; ++step) {
            const float angle = Pi / 2 * (corner + (steps ? static_cast<float>(step) / steps : 0));
            const glm::vec2 place = middle + radius * glm::vec2(std::cos(angle), std::sin(angle));
            Add(place, shade(place));
        }
    }
    return first;
}

// Fills m_circle with the vertices of a unit circle: enough of them that a circle with these radii, drawn as a polygon,
// is less than 0.2 pixels off.
void SdlPainter::Circle(glm::vec2 radii) {
    const float pixels = std::max(radii.x, radii.y) / Now().pixel;
    const int steps = std::clamp(static_cast<int>(std::ceil(Pi * std::sqrt(pixels * 2.5f))), 12, 128);
    m_circle.clear();
    for (int step = 0; step < steps; ++step) {
        const float angle = 2 * Pi * static_cast<float>(step) / static_cast<float>(steps);
        m_circle.emplace_back(std::cos(angle), std::sin(angle));
    }
}

int SdlPainter::AddCircle(glm::vec2 center, glm::vec2 radii, const Color& color) {
    const int first = Next();
    for (const glm::vec2 way : m_circle) Add(center + glm::max(radii, glm::vec2(0)) * way, color);
    return first;
}

void SdlPainter::Fill(int outline, int count, const Corner& middle) {
    const int center = Add(middle.place, middle.color);
    for (int i = 0; i < count; ++i) AddTriangle(center, outline + i, outline + (i + 1) % count);
}

void SdlPainter::Band(int one, int other, int count) {
    for (int i = 0; i < count; ++i) {
        const int next = (i + 1) % count;
        AddTriangle(one + i, other + i, one + next);
        AddTriangle(one + next, other + i, other + next);
    }
}

// Fills the whole canvas, which costs much less than blending triangles. Returns false if the box doesn't cover it.
bool SdlPainter::FillAll(glm::vec2 center, glm::vec2 size, const Color& color) {
    if (m_content || m_transforms.size() > 1 || m_clips.size() > 1 || color.a < 1) return false;
    const SDL_Rect& area = m_clips.front();
    const glm::vec2 upper = glm::round(ToPixels(center + size * glm::vec2(-0.5f, 0.5f)));
    const glm::vec2 lower = glm::round(ToPixels(center + size * glm::vec2(0.5f, -0.5f)));
    if (upper.x > area.x || upper.y > area.y || lower.x < area.x + area.w || lower.y < area.y + area.h) return false;
    Submit();
    m_canvas.Fill(area, Bytes(color));
    return true;
}

void SdlPainter::Box(glm::vec2 center, glm::vec2 size, float radius, Color top, Color bottom) {
    if (radius == 0 && top == bottom && FillAll(center, size, top)) return;
    if (size.x <= 0 || size.y <= 0 || IsKept(Call::Box, center, size, radius, top, bottom)) return;
    const float soft = Now().pixel / 2;
    const auto shade = [&](glm::vec2 place) {
        return Color::Mix(top, bottom, std::clamp((center.y - place.y) / size.y + 0.5f, 0.0f, 1.0f));
    };
    const int inner = AddRounded(center, size, radius, soft, shade);
    const int outer = AddRounded(center, size, radius, -soft, [&](glm::vec2 place) { return Clear(shade(place)); });
    Fill(inner, outer - inner, {center, shade(center)});
    Band(inner, outer, outer - inner);
}

void SdlPainter::Frame(glm::vec2 center, glm::vec2 size, float radius, float width, Color color) {
    if (IsKept(Call::Frame, center, size, radius, width, color)) return;
    const float soft = Now().pixel / 2;
    if (width < 2 * soft) color = color.Faded(width / (2 * soft)), width = 2 * soft;
    int before = 0;
    for (const float inset : {-soft, soft, width - soft, width + soft}) {
        const Color shade = inset == -soft || inset == width + soft ? Clear(color) : color;
        const int outline = AddRounded(center, size, radius, inset, [&](glm::vec2) { return shade; });
        if (inset != -soft) Band(before, outline, outline - before);
        before = outline;
    }
}

void SdlPainter::Shadow(glm::vec2 center, glm::vec2 size, float radius, float blur, Color color) {
    if (IsKept(Call::Shadow, center, size, radius, blur, color)) return;
    constexpr int Steps = 6;
    // A corner radius smaller than the blur would look sharp.
    radius = std::max(radius, blur);
    int before = 0, outline = 0;
    for (int step = 0; step <= Steps; ++step) {
        const float part = static_cast<float>(step) / Steps;
        const float strength = glm::smoothstep(0.0f, 1.0f, part);
        before = outline;
        outline =
            AddRounded(center, size, radius, blur * (2 * part - 1), [&](glm::vec2) { return color.Faded(strength); });
        if (step) Band(before, outline, outline - before);
    }
    Fill(outline, outline - before, {center, color});
}

void SdlPainter::Ellipse(glm::vec2 center, glm::vec2 radii, Color inner, Color outer) {
    if (IsKept(Call::Ellipse, center, radii, inner, outer)) return;
    const float soft = Now().pixel / 2;
    Circle(radii);
    const int edge = AddCircle(center, radii - soft, outer), count = static_cast<int>(m_circle.size());
    Fill(edge, count, {center, inner});
    if (outer.a > 0) Band(edge, AddCircle(center, radii + soft, Clear(outer)), count);
}

void SdlPainter::Ring(glm::vec2 center, glm::vec2 radii, float width, Color color) {
    if (IsKept(Call::Ring, center, radii, width, color)) return;
    const float soft = Now().pixel / 2;
    if (width < 2 * soft) color = color.Faded(width / (2 * soft)), width = 2 * soft;
    Circle(radii);
    const int count = static_cast<int>(m_circle.size());
    const int first = AddCircle(center, radii + soft, Clear(color));
    AddCircle(center, radii - soft, color);
    AddCircle(center, radii - width + soft, color);
    AddCircle(center, radii - width - soft, Clear(color));
    for (int i = 0; i < 3; ++i) Band(first + i * count, first + (i + 1) * count, count);
}

void SdlPainter::Line(glm::vec2 from, glm::vec2 to, float fromWidth, float toWidth, Color color) {
    const glm::vec2 way = to - from;
    const float length = std::sqrt(way.x * way.x + way.y * way.y);
    if (length <= 0 || IsKept(Call::Line, from, to, fromWidth, toWidth, color)) return;
    const float pixel = Now().pixel;
    const glm::vec2 aside = glm::vec2(-way.y, way.x) / length;
    const auto end = [&](glm::vec2 place, float width) {
        const Color shade = width < pixel ? color.Faded(width / pixel) : color;
        const float half = std::max(width, pixel) / 2;
        const int first = Add(place + aside * (half + pixel / 2), Clear(shade));
        Add(place + aside * (half - pixel / 2), shade);
        Add(place - aside * (half - pixel / 2), shade);
        Add(place - aside * (half + pixel / 2), Clear(shade));
        return first;
    };
    const int a = end(from, fromWidth), b = end(to, toWidth);
    for (int i = 0; i < 3; ++i) {
        AddTriangle(a + i, a + i + 1, b + i);
        AddTriangle(b + i, a + i + 1, b + i + 1);
    }
}

void SdlPainter::Fan(std::span<const glm::vec2> points, std::span<const Color> colors) {
    const size_t count = std::min(points.size(), colors.size());
    if (count < 3 || IsKept(Call::Fan, points, colors)) return;
    const int first = Next();
    for (size_t i = 0; i < count; ++i) Add(points[i], colors[i]);
    for (int i = 1; i + 1 < static_cast<int>(count); ++i) AddTriangle(first, first + i, first + i + 1);
}

void SdlPainter::Draw(const Mesh& mesh, Color tint, float part) {
    if (mesh.IsEmpty() || IsKept(Call::Mesh, mesh, tint, part)) return;
    const size_t triangles = mesh.order.size() / 3;
    const size_t count = static_cast<size_t>(static_cast<float>(triangles) * std::clamp(part, 0.0f, 1.0f)) * 3;
    if (count == 0) return;
    const int first = Next();
    const Color all = tint.Faded(Now().alpha);
    const size_t ordered = m_order.size();
    m_corners.resize(m_corners.size() + mesh.points.size());
    m_order.resize(ordered + count);
    SDL_Vertex* corner = &m_corners[m_corners.size() - mesh.points.size()];
    for (size_t i = 0; i < mesh.points.size(); ++i) {
        const glm::vec2 pixel = ToPixels(mesh.points[i]);
        *corner++ = {{pixel.x, pixel.y}, Bytes(mesh.colors[i] * all), {White.x, White.y}};
    }
    for (size_t i = 0; i < count; ++i) m_order[ordered + i] = first + mesh.order[i];
}

void SdlPainter::Text(glm::vec2 place, std::string_view text, float size, Color color, glm::vec2 anchor) {
    if (text.empty() || size <= 0 || IsKept(Call::Text, place, text, size, color, anchor)) return;
    if (size < 2 * Now().pixel) return;  // too small to be seen, and not worth a place in the atlas
    Glyphs& glyphs = Glyphs::Shared();
    const std::u32string characters = Text::Characters(text);
    float width = 0;
    for (char32_t character : characters) width += glyphs.Advance(character);

    // Renders glyphs at their exact size if there is no scaling; otherwise at one of a few fixed sizes, so that an
    // animated scale doesn't need new glyphs in each frame.
    const Transform& now = Now();
    const bool isUnscaled = std::abs(now.scale - 1) < 0.001f;
    const float step = isUnscaled ? 1 : std::exp2(std::ceil(std::log2(now.scale) * 2) / 2);
    const float wanted = size / now.pixel / now.scale * step;
    const int pixels = std::clamp(static_cast<int>(std::lround(wanted)), 4, 256);
    const bool upright = isUnscaled && now.x.y == 0 && now.x.x > 0 && now.y.y < 0;
    const float unit = upright ? now.pixel : size / pixels;  // interface units per pixel of the atlas

    // Vertically centres a line on its Chinese characters.
    constexpr float Middle = 0.37f;
    const glm::vec2 measured(width * size, 1.25f * size);
    glm::vec2 pen = place - (anchor + glm::vec2(1, 0)) * measured / 2.0f - glm::vec2(0, Middle * size);

    const SDL_Color ink = Bytes(color.Faded(now.alpha));
    for (char32_t character : characters) {
        const Glyph* glyph = glyphs.Find(character, pixels);
        if (!glyph) {
            Submit();
            glyphs.Clear();
            glyph = glyphs.Find(character, pixels);
        }
        if (glyph && glyph->place.w > 0) {
            glm::vec2 origin = ToPixels(pen);
            if (upright) origin = glm::round(origin);
            const glm::vec2 right = now.x * unit, down = -now.y * unit;
            const SDL_Rect& from = glyph->place;
            int corner[4];
            for (int i = 0; i < 4; ++i) {
                const int x = i % 2 * from.w, y = i / 2 * from.h;
                corner[i] = AddPixel(
                    origin + right * static_cast<float>(glyph->left + x) + down * static_cast<float>(glyph->top + y),
                    ink, glm::vec2(from.x + x, from.y + y) / static_cast<float>(Glyphs::SheetSize));
            }
            AddTriangle(corner[0], corner[1], corner[2]);
            AddTriangle(corner[2], corner[1], corner[3]);
        }
        pen.x += glyphs.Advance(character) * size;
    }
}
