#include "platform/ui/ImpatientTaps.h"

#include <algorithm>
#include <deque>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <limits>

#include "platform/field/Loot.h"
#include "platform/ui/Button.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TapTargets.h"

int ImpatientTaps::s_burstNumber = 0;

namespace {

constexpr double ReactionSeconds = 0.3;  // shortest reaction to a change on the screen
constexpr double RestSeconds = 0.5;      // pause that ends a burst
constexpr double ReadingSeconds = 0.8;   // to read a new button or row
constexpr double BurstSeconds = 2.5;     // in which a burst ignores a change: the player doesn't wait for a response
constexpr double MaxTapDelay = 5;        // maximum time that a tap waits for its frame on a slow phone
constexpr double Never = std::numeric_limits<double>::infinity(), LongAgo = -Never;
constexpr float BurstRadius = 45;  // maximum distance between two taps of a burst: 4 mm on a phone

struct Burst {
    glm::vec2 position{-1e6f};  // position of the last tap
    double startedAt = LongAgo, lastTapAt = LongAgo;
    int targetId = 0;  // target of the last tap that counted
    double countedAt = LongAgo;
};
Burst s_burst;
double s_windowShownAt = LongAgo;  // time of the first picture of the newest window; Never until it is drawn

bool IsPale(const ClickListener* listener) {
    const auto* button = listener ? listener->gameObject->Get<Button>() : nullptr;
    return button && !button->IsActionAvailable();
}

// The tap areas of a frame. The first one is the scene.
struct Picture {
    struct Target {
        int id = 0;
        bool isPale = false, isScrolled = false, onlyBlocksTaps = false;
        glm::vec2 min{-1e6f}, max{1e6f};
        bool operator==(const Target&) const = default;
    };
    double time = 0;
    std::vector<Target> targets;

    Picture(double drawnAt, const std::vector<Ui::VisibleWidget>& visibleWidgets) : time(drawnAt) {
        targets.push_back({.id = UIRoot::Current() ? UIRoot::Current()->gameObject->Id() : 0});
        for (const Ui::VisibleWidget& visible : visibleWidgets) {
            const GameObject* object = visible.widget->gameObject;
            const auto* listener = object->Get<ClickListener>();
            if (!listener) continue;
            const auto [min, max] = visible.VisibleArea();
            const float margin = listener->IsPressed() ? 7 : 0;  // a pressed button is drawn smaller
            const bool isScrolled =
                std::ranges::any_of(TapTargets::ScrollViewsAround(object), &ScrollView::IsMovedByPlayer);
            targets.push_back({object->Id(), IsPale(listener), isScrolled, !TapTargets::HasHandler(*listener),
                               min - margin, max + margin});
        }
    }
    // Ignores other areas than wantedId that only block taps, such as the loading mask: what they cover isn't new
    // afterwards. The wanted one may have begun to react to taps since then, like the text of a tutorial.
    const Target& FindTarget(glm::vec2 position, int wantedId = 0) const {
        return *std::find_if(targets.rbegin(), targets.rend() - 1, [&](const Target& target) {
            return (!target.onlyBlocksTaps || target.id == wantedId) && position.x > target.min.x &&
                   position.y > target.min.y && position.x < target.max.x && position.y < target.max.y;
        });
    }
};
// Those of the last seconds, and since the start of a running burst, that differ from the one before.
std::deque<Picture> s_pictures;

// Time since which the player has seen the target at this position; LongAgo if he has scrolled it there. A button that
// has turned pale is new, but not one that has become ready: he may be waiting for that.
double SeenSince(glm::vec2 position, const ClickListener* listener) {
    const Picture present(Never, Ui::VisibleWidgets());
    // A tap beside a button selects it: its history is that of the nearest point on the button.
    const auto selected =
        std::ranges::find(present.targets, listener ? listener->gameObject->Id() : 0, &Picture::Target::id);
    if (selected != present.targets.end()) position = glm::clamp(position, selected->min + 1.0f, selected->max - 1.0f);
    const Picture::Target* target = &present.FindTarget(position);
    double since = Never;
    for (auto picture = s_pictures.rbegin(); picture != s_pictures.rend(); ++picture) {
        if (target->isScrolled) return LongAgo;
        const Picture::Target& earlier = picture->FindTarget(position, target->id);
        if (earlier.id != target->id || (target->isPale && !earlier.isPale)) return since;
        target = &earlier;
        since = picture->time;
    }
    return LongAgo;
}

// Identifies what a burst hits; 0 if nothing reacts to the tap.
int TargetIdAt(glm::vec2 position, const ClickListener* listener, const HarmlessArea* area) {
    constexpr int AnyLootId = -1, AnyCloseButtonId = -2;  // each counts as one target, since they are tapped in a row
    if (area && area->isCloseButton) return AnyCloseButtonId;
    if (listener) return TapTargets::HasHandler(*listener) ? listener->gameObject->Id() : 0;
    const GameObject* object = TapTargets::FindSceneObject(position);
    return !object ? 0 : object->Get<Loot>() ? AnyLootId : object->Id();
}

// For how long the player must have seen a target that has appeared at the place of the last tap. The pause is the time
// since that tap.
double RequiredSeconds(bool hasFingerRested, double pause, bool isHarmless, bool isCloseButton) {
    if (hasFingerRested) return ReadingSeconds;
    if (pause < ReactionSeconds) return isHarmless ? BurstSeconds : Never;
    return isHarmless && !isCloseButton ? ReadingSeconds : BurstSeconds;
}

}  // namespace

void ImpatientTaps::Reset() {
    s_burst = {};
    s_windowShownAt = LongAgo;
    s_pictures.clear();
}

void ImpatientTaps::OnWindowOpened() {
    s_windowShownAt = Never;
}

bool ImpatientTaps::Counts(glm::vec2 position, double time) {
    const ClickListener* listener = TapTargets::FindListener(position);
    const auto* area = listener ? listener->gameObject->Get<HarmlessArea>() : nullptr;
    const int targetId = TargetIdAt(position, listener, area);
    const bool isSamePlace = glm::distance(position, s_burst.position) < BurstRadius;
    const double pause = isSamePlace ? time - s_burst.lastTapAt : Never;
    const bool beginsBurst = pause >= RestSeconds;
    if (beginsBurst) {
        StartNewBurst();
        s_burst.startedAt = time;
    }
    s_burst.position = position;
    s_burst.lastTapAt = time;
    if (!targetId) return true;

    const bool isSameTarget = targetId == s_burst.targetId;
    double seenSince = SeenSince(position, listener);
    // The pictures don't show the objects of the scene: this one was behind the last target.
    if (!listener && isSamePlace && !isSameTarget) seenSince = std::max(seenSince, s_burst.countedAt);
    const bool isRepeated = isSameTarget && (area || seenSince < s_burst.countedAt);
    double requiredSeconds = 0;
    if (isSamePlace && !isRepeated) {
        requiredSeconds = RequiredSeconds(seenSince < s_burst.startedAt, pause, area || IsPale(listener),
                                          area && area->isCloseButton);
    } else if (beginsBurst && time - s_windowShownAt < ReactionSeconds) {
        requiredSeconds = ReactionSeconds;
    }
    if (time - seenSince < requiredSeconds) return false;
    s_burst.targetId = targetId;
    s_burst.countedAt = time;
    return true;
}

void ImpatientTaps::OnDrawn(double time, const std::vector<Ui::VisibleWidget>& visibleWidgets) {
    s_windowShownAt = std::min(s_windowShownAt, time);
    while (!s_pictures.empty() && s_pictures.back().time > time) s_pictures.pop_back();
    Picture picture(time, visibleWidgets);
    if (s_pictures.empty() || s_pictures.back().targets != picture.targets) s_pictures.push_back(std::move(picture));
    const bool isInBurst = time - s_burst.lastTapAt < MaxTapDelay;
    const double neededSince = std::min(time - MaxTapDelay, isInBurst ? s_burst.startedAt : time);
    while (s_pictures.size() > 1 && s_pictures[1].time < neededSince) s_pictures.pop_front();
}
