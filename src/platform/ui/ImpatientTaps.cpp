#include "platform/ui/ImpatientTaps.h"

#include <algorithm>
#include <deque>
#include <glm/geometric.hpp>
#include <optional>
#include <utility>

#include "platform/field/Loot.h"
#include "platform/ui/Button.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/List.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TapTargets.h"

int ImpatientTaps::s_burstNumber = 0;

namespace {

// Seconds after a change on screen in which a tap is still meant for the old content.
constexpr double ReactionSeconds = 0.3;
// Seconds in which a new button or row ignores a tap at the place of the last one, so that it can be read.
constexpr double ReadingSeconds = 0.8;
// Taps at the same place with a shorter pause between them belong to one burst: the player doesn't wait for a response.
constexpr double BurstPauseSeconds = 0.5;
// Maximum distance between the taps of a burst. It is 5 mm on a phone, but less between taps on different widgets.
constexpr float BurstRadius = 60, BurstRadiusOnOtherWidget = 24;
// Seconds in which everything that has appeared at the place of a burst ignores its taps.
constexpr double BurstIgnoredSeconds = 2.5;
// Maximum time that a tap waits for its frame on a slow phone.
constexpr double MaxTapDelay = 5;

constexpr double LongAgo = -BurstIgnoredSeconds;

// The last tap by the player. Targets are compared by id; 0 means none.
struct LastTap {
    glm::vec2 position{-1e6f};
    int targetId = 0;                   // the target, in the interface or the scene, of the last tap that counted
    double countedAt = LongAgo;         // time of the last tap that counted
    double time = LongAgo;              // time of the last tap at this position, even if it was ignored
    int widgetId = 0;                   // id of the widget that is now at this position
    double widgetAppearedAt = LongAgo;  // time at which it appeared or came back
    bool isPale = false;                // whether it is a button whose action is unavailable
    double turnedPaleAt = LongAgo;      // time at which the player saw it turn pale

    // The player has scrolled a row to this position, so he knows it.
    void OnScrolledTo(int rowId) {
        targetId = rowId;
        widgetAppearedAt = LongAgo;
    }
};
LastTap s_lastTap;

struct NewWindow {
    Ref<GameObject> object;
    std::optional<double> shownAt;  // time of its first picture
};
std::vector<NewWindow> s_newWindows;

bool IsInNewWindow(const ClickListener* listener, double time) {
    return listener && std::ranges::any_of(s_newWindows, [&](const NewWindow& window) {
               return window.object && (!window.shownAt || time - *window.shownAt < ReactionSeconds) &&
                      listener->gameObject->IsInSubtreeOf(window.object.Get());
           });
}

// The tap areas of a drawn frame, to find the target of a tap that is handled later.
struct Picture {
    struct Target {
        int id = 0;
        Ui::VisibleWidget::Area area;
        bool operator==(const Target& other) const {
            return id == other.id && area.min == other.area.min && area.max == other.area.max;
        }
    };
    double time = 0;
    int sceneId = 0;  // id of the scene's UIRoot
    std::vector<Target> targets;

    int FindTarget(glm::vec2 position) const {
        for (auto target = targets.rbegin(); target != targets.rend(); ++target) {
            const auto& [min, max] = target->area;
            if (position.x > min.x && position.y > min.y && position.x < max.x && position.y < max.y) return target->id;
        }
        return sceneId;
    }
};
std::deque<Picture> s_pictures;  // those of the last seconds that differ from the one before

void KeepPicture(double time, const std::vector<Ui::VisibleWidget>& visibleWidgets) {
    Picture picture{.time = time, .sceneId = UIRoot::Current() ? UIRoot::Current()->gameObject->Id() : 0};
    for (const Ui::VisibleWidget& visible : visibleWidgets)
        if (visible.widget->gameObject->Get<ClickListener>())
            picture.targets.push_back({visible.widget->gameObject->Id(), visible.VisibleArea()});
    while (!s_pictures.empty() && s_pictures.back().time > time) s_pictures.pop_back();
    const bool isUnchanged = !s_pictures.empty() && s_pictures.back().sceneId == picture.sceneId &&
                             s_pictures.back().targets == picture.targets;
    if (!isUnchanged) s_pictures.push_back(std::move(picture));
    while (s_pictures.size() > 1 && s_pictures[1].time < time - MaxTapDelay) s_pictures.pop_front();
}

// Whether the player saw another target, or none, at this position when he tapped there.
bool HasTargetAppearedSince(glm::vec2 position, double time) {
    if (s_pictures.empty() || time >= s_pictures.back().time) return false;
    const auto next = std::ranges::find_if(s_pictures, [&](const Picture& picture) { return picture.time > time; });
    const Picture& seenPicture = next == s_pictures.begin() ? *next : *(next - 1);
    return seenPicture.FindTarget(position) != s_pictures.back().FindTarget(position);
}

int TargetIdAt(glm::vec2 position, const ClickListener* topListener) {
    constexpr int AnyLootId = -1;  // all loot counts as one target, since it is collected by quick taps
    constexpr int AnyCloseButtonId = -2;
    if (topListener) {
        const auto* area = topListener->gameObject->Get<HarmlessArea>();
        if (area && area->isCloseButton) return AnyCloseButtonId;
        return TapTargets::HasHandler(*topListener) ? topListener->gameObject->Id() : 0;
    }
    const GameObject* pickedObject = TapTargets::FindSceneObject(position);
    if (!pickedObject) return 0;
    return pickedObject->Get<Loot>() ? AnyLootId : pickedObject->Id();
}

// True for buttons and list rows, which the player must have time to read before a tap on them counts.
bool NeedsTapDelay(const ClickListener* listener) {
    return listener && (listener->gameObject->Get<Button>() || listener->gameObject->FindInAncestors<ListBase>());
}

bool IsPaleButton(const ClickListener* listener) {
    const auto* button = listener ? listener->gameObject->Get<Button>() : nullptr;
    return button && !button->IsActionAvailable();
}

bool IsScrolledByPlayer(const ClickListener* listener) {
    for (const GameObject* object = listener ? listener->gameObject : nullptr; object; object = object->Parent()) {
        const auto* view = object->Get<ScrollView>();
        if (view && view->IsMovedByPlayer()) return true;
    }
    return false;
}

}  // namespace

void ImpatientTaps::Reset() {
    s_lastTap = {};
    s_newWindows.clear();
    s_pictures.clear();
}

void ImpatientTaps::OnWindowOpened(GameObject* window) {
    std::erase_if(s_newWindows, [&](const NewWindow& other) { return !other.object || other.object == window; });
    s_newWindows.push_back({window, {}});
}

bool ImpatientTaps::Counts(glm::vec2 position, double time) {
    LastTap& last = s_lastTap;
    const ClickListener* topListener = TapTargets::FindListener(position);
    const int targetId = TargetIdAt(position, topListener), widgetId = topListener ? topListener->gameObject->Id() : 0;
    const bool hitsOtherWidget = targetId && (!topListener || widgetId != last.widgetId);
    const bool isSamePlace =
        glm::distance(position, last.position) < (hitsOtherWidget ? BurstRadiusOnOtherWidget : BurstRadius);
    const bool continuesBurst = isSamePlace && time - last.time < BurstPauseSeconds;
    if (!continuesBurst) StartNewBurst();
    if (IsScrolledByPlayer(topListener)) last.OnScrolledTo(targetId);

    const auto* area = topListener ? topListener->gameObject->Get<HarmlessArea>() : nullptr;
    const bool isHarmless = area && !area->isCloseButton;
    // Without a pause, the finger doesn't react to the screen at all: what costs something waits until it rests.
    const bool isMeantForLastTarget = last.targetId && targetId != last.targetId &&
                                      time - last.time < ReactionSeconds &&
                                      (!area || time - last.countedAt < BurstIgnoredSeconds);
    const bool repeatsLastTap = area && targetId == last.targetId;
    const bool isQuick = time - last.time < BurstPauseSeconds;
    if (isSamePlace) {
        last.time = time;
        // Nothing at this position reacts to a tap, for example on the loading mask.
        if (!targetId) return true;
    }
    if (HasTargetAppearedSince(position, time)) return false;
    // The last tap has claimed or used up what the button offers. This one doesn't ask why it is pale.
    if (isSamePlace && widgetId == last.widgetId && IsPaleButton(topListener) &&
        (!last.isPale || time - last.turnedPaleAt < ReadingSeconds))
        return false;
    if (isSamePlace && !repeatsLastTap) {
        const double ignoredSeconds = continuesBurst && !isHarmless ? BurstIgnoredSeconds
                                      : NeedsTapDelay(topListener)  ? ReadingSeconds
                                                                    : ReactionSeconds;
        if (isMeantForLastTarget || time - last.widgetAppearedAt < ignoredSeconds) return false;
    }
    const bool counts = (repeatsLastTap && isQuick) || !IsInNewWindow(topListener, time);
    last = {.position = position,
            .targetId = counts ? targetId : 0,
            .countedAt = time,
            .time = time,
            .widgetId = widgetId,
            .isPale = IsPaleButton(topListener)};
    return counts;
}

void ImpatientTaps::OnDrawn(double time, const std::vector<Ui::VisibleWidget>& visibleWidgets) {
    KeepPicture(time, visibleWidgets);
    std::erase_if(s_newWindows, [&](NewWindow& window) {
        if (!window.shownAt) window.shownAt = time;
        return time - *window.shownAt > MaxTapDelay;
    });

    LastTap& last = s_lastTap;
    const ClickListener* topListener = TapTargets::FindListener(last.position, visibleWidgets);
    const int id = topListener ? topListener->gameObject->Id() : 0;
    if (last.widgetId == id) {
        if (!std::exchange(last.isPale, IsPaleButton(topListener)) && last.isPale) last.turnedPaleAt = time;
        return;
    }
    const auto isLastWidget = [&](const Ui::VisibleWidget& visible) {
        return visible.widget->gameObject->Id() == last.widgetId;
    };
    // A widget that is only covered, for example by the loading mask, isn't new afterwards.
    if (topListener && !TapTargets::HasHandler(*topListener) &&
        (last.widgetId == 0 || std::ranges::any_of(visibleWidgets, isLastWidget)))
        return;
    last.widgetId = id;
    last.isPale = IsPaleButton(topListener);
    if (IsScrolledByPlayer(topListener)) {
        last.OnScrolledTo(TargetIdAt(last.position, topListener));
    } else {
        last.widgetAppearedAt = time;
    }
}
