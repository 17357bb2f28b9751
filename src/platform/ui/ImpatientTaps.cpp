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

constexpr double ReactionSeconds = 0.3;    // shortest reaction to a change on the screen
constexpr double ReadingSeconds = 0.8;     // to read a new button or row
constexpr double BurstSeconds = 2.5;       // in which a burst ignores a change: the player doesn't wait for a response
constexpr double BurstPauseSeconds = 0.5;  // maximum pause between the taps of a burst
constexpr double MaxTapDelay = 5;          // maximum time that a tap waits for its frame on a slow phone
constexpr double LongAgo = -1e9, Never = std::numeric_limits<double>::infinity();
constexpr double Always = -Never;  // a target that was always seen counts even if the required time is Never
// Maximum distance between the taps of a burst. It is 5 mm on a phone, but less between taps on different targets.
constexpr float BurstRadius = 60, BurstRadiusOnOtherTarget = 24;

struct Burst {
    glm::vec2 position{-1e6f};
    int targetId = 0;
    double startedAt = LongAgo, lastTapAt = LongAgo;
};
Burst s_burst;
double s_windowShownAt = LongAgo;  // time of the first picture of the newest window; Never until it is drawn

bool IsPale(const ClickListener* listener) {
    const auto* button = listener ? listener->gameObject->Get<Button>() : nullptr;
    return button && !button->IsActionAvailable();
}

// The tap areas of a frame. The first one is the scene. Areas that only block taps, such as the loading mask, are left
// out, so that a covered button isn't new afterwards.
struct Picture {
    struct Target {
        int id = 0;
        bool isPale = false;  // a button that has turned pale is another target than before
        bool isScrolled = false;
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
            if (!listener || !TapTargets::HasHandler(*listener)) continue;
            const auto [min, max] = visible.VisibleArea();
            const float margin = listener->IsPressed() ? 7 : 0;  // a pressed button is drawn smaller
            const bool isScrolled =
                std::ranges::any_of(TapTargets::ScrollViewsAround(object), &ScrollView::IsMovedByPlayer);
            targets.push_back({object->Id(), IsPale(listener), isScrolled, min - margin, max + margin});
        }
    }
    const Target& FindTarget(glm::vec2 position) const {
        return *std::find_if(targets.rbegin(), targets.rend() - 1, [&](const Target& target) {
            return position.x > target.min.x && position.y > target.min.y && position.x < target.max.x &&
                   position.y < target.max.y;
        });
    }
};
std::deque<Picture> s_pictures;  // those of the last seconds that differ from the one before

// Time since which the player has seen the target at this position; Always if he has scrolled it there.
double SeenSince(glm::vec2 position, const ClickListener* listener) {
    const Picture present(Never, Ui::VisibleWidgets());
    // A tap beside a button selects it: its history is that of the nearest point on the button.
    const auto selected =
        std::ranges::find(present.targets, listener ? listener->gameObject->Id() : 0, &Picture::Target::id);
    if (selected != present.targets.end()) position = glm::clamp(position, selected->min + 1.0f, selected->max - 1.0f);
    const Picture::Target* target = &present.FindTarget(position);
    double since = Never;
    for (auto picture = s_pictures.rbegin(); picture != s_pictures.rend(); ++picture) {
        if (target->isScrolled) return Always;
        const Picture::Target& earlier = picture->FindTarget(position);
        if (earlier.id != target->id || earlier.isPale != target->isPale) return since;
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
    const bool isSameTarget = targetId == s_burst.targetId;
    const bool isSamePlace = glm::distance(position, s_burst.position) <
                             (isSameTarget || !targetId ? BurstRadius : BurstRadiusOnOtherTarget);
    const double pause = isSamePlace ? time - s_burst.lastTapAt : Never;
    const bool continuesBurst = pause < BurstPauseSeconds;
    if (!continuesBurst) StartNewBurst();
    if (isSamePlace) s_burst.lastTapAt = time;
    if (isSamePlace && !targetId) return true;  // nothing reacts, for example on the loading mask

    const double seenSince = SeenSince(position, listener);
    // A burst that began on the loading mask was meant for the target that the mask covered.
    const bool continuesOnTarget = isSameTarget || !s_burst.targetId;
    const bool isRepeated = (isSameTarget && area) || (continuesOnTarget && seenSince < s_burst.startedAt);
    double requiredSeconds = 0;
    if (continuesBurst && !isRepeated) {
        // Without a pause, the finger doesn't react to the screen at all: what costs something waits until it rests.
        const bool isHarmless = area || IsPale(listener), isReacting = pause >= ReactionSeconds;
        const bool isCloseButton = area && area->isCloseButton;
        requiredSeconds = isReacting ? (isHarmless && !isCloseButton ? ReadingSeconds : BurstSeconds)
                                     : (isHarmless ? BurstSeconds : Never);
    } else if (isSamePlace && !isRepeated) {
        requiredSeconds = ReadingSeconds;
    } else if (!continuesBurst && time - s_windowShownAt < ReactionSeconds) {
        requiredSeconds = ReactionSeconds;
    }
    const bool counts = !targetId || time - seenSince >= requiredSeconds;
    if (counts) s_burst = {position, targetId, continuesBurst && isRepeated ? s_burst.startedAt : time, time};
    return counts;
}

void ImpatientTaps::OnDrawn(double time, const std::vector<Ui::VisibleWidget>& visibleWidgets) {
    s_windowShownAt = std::min(s_windowShownAt, time);
    Picture picture(time, visibleWidgets);
    while (!s_pictures.empty() && s_pictures.back().time > time) s_pictures.pop_back();
    if (s_pictures.empty() || s_pictures.back().targets != picture.targets) s_pictures.push_back(std::move(picture));
    while (s_pictures.size() > 1 && s_pictures[1].time < time - MaxTapDelay) s_pictures.pop_front();
}
