#include "platform/ui/Input.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "platform/field/Loot.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Time.h"
#include "platform/ui/Button.h"
#include "platform/ui/ClaimArea.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Gestures.h"
#include "platform/ui/List.h"
#include "platform/ui/Screen.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextInput.h"
#include "platform/ui/UIRoot.h"

namespace {

constexpr float DragThreshold = 12;  // movements below this distance still count as a tap
constexpr float TapRadius = 18;      // maximum distance between a tap and the button that it selects
// Seconds after a change on screen in which a tap is still meant for the old content.
constexpr double ReactionSeconds = 0.3;
// Seconds in which a new button or row ignores a tap at the place of the last one, so that it can be read.
constexpr double ReadingSeconds = 0.8;
// Taps at the same place with a shorter pause between them belong to one burst: the player doesn't wait for a response.
constexpr double BurstPauseSeconds = 0.5;
// Maximum distance between the taps of a burst, unless they hit different widgets. It is 5 mm on a phone.
constexpr float BurstRadius = 60;
// Seconds in which everything that has appeared at the place of a burst ignores its taps.
constexpr double BurstIgnoredSeconds = 2.5;
// Maximum duration of a tap on a widget with a press handler, which shows information. A longer press only reads.
constexpr double MaxTapSeconds = 0.35;

struct Finger {
    bool isDown = false;
    glm::vec2 start{0};
    glm::vec2 position{0};
    bool isMoving = false;       // the finger has moved away from its start
    bool isOnInterface = false;  // the interface, not the scene, gets all input until the release
    bool isOverScene = false;    // the press began over the scene, but selected a button nearby
    bool canTap = true;          // false for an ignored tap, which can only scroll
    double pressTime = 0;        // in real seconds
    Ref<ClickListener> pressedListener;
    Ref<ScrollView> scrolledView;
    Gesture gesture;
};

Finger& GetFinger() {
    static Finger instance;
    return instance;
}

// The last tap by the player. Objects are compared by id; 0 means none.
struct LastTap {
    static constexpr double LongAgo = -BurstIgnoredSeconds;

    int targetId = 0;  // id of the tapped object, in the interface or the scene
    glm::vec2 position{-1e6f};
    double time = LongAgo;              // time of the last tap at this position, even if it was ignored
    int widgetId = 0;                   // id of the widget that is now at this position
    double widgetAppearedAt = LongAgo;  // time at which it appeared or came back

    // The player has scrolled a row to this position, so he knows it.
    void OnScrolledTo(int rowId) {
        targetId = rowId;
        widgetAppearedAt = LongAgo;
    }
};

LastTap& GetLastTap() {
    static LastTap instance;
    return instance;
}

int s_burstNumber = 0;

// The window that was opened last.
struct NewWindow {
    Ref<GameObject> object;
    double openedAt = 0;  // in real seconds
};

NewWindow& GetNewWindow() {
    static NewWindow instance;
    return instance;
}

bool IsInNewWindow(const ClickListener* listener) {
    const NewWindow& window = GetNewWindow();
    return listener && window.object && Time::RealNow() - window.openedAt < ReactionSeconds &&
           listener->gameObject->IsInSubtreeOf(window.object.Get());
}

bool HasHandler(const ClickListener& listener) {
    return listener.clickHandler || !listener.addedClickHandlers.Empty() || listener.pressHandler ||
           listener.dragHandler;
}

// Distance from a position to the visible part of a widget.
float DistanceTo(const Ui::VisibleWidget& visible, glm::vec2 position) {
    const Ui::VisibleWidget::Area area = visible.VisibleArea();
    if (area.IsEmpty()) return TapRadius;
    return glm::length(glm::max(glm::max(area.min - position, position - area.max), glm::vec2(0)));
}

GameObject* PickSceneObjectAt(glm::vec2 position) {
    const Camera* camera = Camera::Main();
    return camera ? Collisions::PickObject(camera->ToRay(position)) : nullptr;
}

// The topmost listener at a position. A tap on an empty area of a window or on open ground selects a button nearby.
ClickListener* ListenerAt(glm::vec2 position,
                          const std::vector<Ui::VisibleWidget>& visibleWidgets = Ui::VisibleWidgets(),
                          bool* isOverScene = nullptr) {
    // A tap just outside the screen, on a black bar or at the outermost pixel, counts as a tap at the screen's edge:
    // otherwise no dialog would contain it, and it would select a button behind the dialog.
    const glm::vec2 corner = Screen::HalfSize() - 0.5f, nearestPosition = glm::clamp(position, -corner, corner);
    if (glm::distance(position, nearestPosition) > TapRadius) return nullptr;
    position = nearestPosition;
    ClickListener* nearbyListener = nullptr;
    float nearestDistance = TapRadius;
    for (auto visible = visibleWidgets.rbegin(); visible != visibleWidgets.rend(); ++visible) {
        if (visible->ContainsPoint(position)) {
            auto* listener = visible->widget->Get<ClickListener>();
            if (listener) return nearbyListener && !HasHandler(*listener) ? nearbyListener : listener;
        } else if (const float distance = DistanceTo(*visible, position); distance < nearestDistance) {
            auto* listener = visible->widget->Get<ClickListener>();
            if (!listener || !listener->enabled || !HasHandler(*listener)) continue;
            nearbyListener = listener;
            nearestDistance = distance;
        }
    }
    if (!nearbyListener || PickSceneObjectAt(position)) return nullptr;
    if (isOverScene) *isOverScene = true;
    return nearbyListener;
}

int TargetIdAt(glm::vec2 position, const ClickListener* topListener) {
    if (topListener) return HasHandler(*topListener) ? topListener->gameObject->Id() : 0;
    constexpr int AnyLootId = -1;  // all loot counts as one target, since it is collected by quick taps
    const GameObject* pickedObject = PickSceneObjectAt(position);
    if (!pickedObject) return 0;
    return pickedObject->Get<Loot>() ? AnyLootId : pickedObject->Id();
}

// True for buttons and list rows, which the player must have time to read before a tap on them counts.
bool NeedsTapDelay(const ClickListener* listener) {
    return listener && (listener->gameObject->Get<Button>() || listener->gameObject->FindInAncestors<ListBase>());
}

// The nearest enclosing scroll view for the direction of the movement. If there is none, the nearest one follows: a
// thumb moves in an arc, so the start of a drag can be slanted.
ScrollView* ScrollViewOf(GameObject* object, glm::vec2 movement) {
    const bool isHorizontal = std::abs(movement.x) > std::abs(movement.y);
    ScrollView* nearestView = nullptr;
    for (; object; object = object->Parent()) {
        auto* view = object->Get<ScrollView>();
        if (view && view->isHorizontal == isHorizontal) return view;
        if (!nearestView) nearestView = view;
    }
    return nearestView;
}

// Whether one of the scroll views that contain a listener fulfils a condition.
bool IsInScrollViewWhere(const ClickListener* listener, bool (ScrollView::*condition)() const) {
    for (const GameObject* object = listener ? listener->gameObject : nullptr; object; object = object->Parent()) {
        const auto* view = object->Get<ScrollView>();
        if (view && (view->*condition)()) return true;
    }
    return false;
}

// The listener of the scene object under the finger, or null.
ClickListener* SceneListener() {
    const GameObject* object = GetFinger().gesture.object.Get();
    return object ? object->Get<ClickListener>() : nullptr;
}

void NotifyGesture(Gestures::List& list) {
    list.Call(GetFinger().gesture);
}

}  // namespace

void Input::Press(glm::vec2 position) {
    ++s_burstNumber;
    BeginPress(position, true);
}

int Input::BurstNumber() {
    return s_burstNumber;
}

void Input::OnWindowOpened(GameObject* window) {
    GetNewWindow() = {window, Time::RealNow()};
}

bool Input::EndPress(ClickListener& listener) {
    if (!std::exchange(listener.m_isPressed, false)) return false;
    CallSafely("press", [&] { listener.pressHandler(listener.gameObject, false); });
    return true;
}

void Input::BeginPress(glm::vec2 position, bool canTap) {
    Finger& finger = GetFinger();
    if (finger.isDown) Release(finger.position);
    finger = {};
    finger.isDown = true;
    finger.canTap = canTap;
    finger.pressTime = Time::RealNow();
    finger.start = finger.position = position;

    ClickListener* listener = ListenerAt(position, Ui::VisibleWidgets(), &finger.isOverScene);
    finger.gesture.start = finger.gesture.position = position;
    if (TextInput* focused = TextInput::Focused();
        focused && (!listener || listener->gameObject != focused->gameObject)) {
        focused->SetFocus(false);
    }
    if (!listener) {
        finger.gesture.object = PickSceneObjectAt(position);
        return;
    }
    finger.isOnInterface = true;
    finger.pressedListener = listener;
    for (GameObject* object = listener->gameObject; object; object = object->Parent()) {
        if (auto* view = object->Get<ScrollView>()) view->StopInertia();
    }
    if (!listener->enabled || !canTap) return;
    listener->m_isPressed = true;
    CallSafely("press", [&] { listener->pressHandler(listener->gameObject, true); });
}

void Input::Press(glm::vec2 position, double time) {
    LastTap& last = GetLastTap();
    const ClickListener* topListener = ListenerAt(position);
    const int targetId = TargetIdAt(position, topListener);
    const bool hitsOtherWidget = targetId && (!topListener || topListener->gameObject->Id() != last.widgetId);
    const bool isSamePlace =
        glm::distance(position, last.position) < (hitsOtherWidget ? DragThreshold * 2 : BurstRadius);
    const bool continuesBurst = isSamePlace && time - last.time < BurstPauseSeconds;
    if (!continuesBurst) ++s_burstNumber;
    if (IsInScrollViewWhere(topListener, &ScrollView::IsMovingFast)) return BeginPress(position, false);
    if (IsInScrollViewWhere(topListener, &ScrollView::IsMovedByPlayer)) last.OnScrolledTo(targetId);
    if (isSamePlace) {
        const bool isMeantForLastTarget =
            last.targetId && targetId != last.targetId && time - last.time < ReactionSeconds;
        last.time = time;
        // Nothing at this position reacts to a tap, for example on the loading mask.
        if (!targetId) return BeginPress(position, true);
        const bool isClaim = topListener && topListener->gameObject->FindInAncestors<ClaimArea>();
        const double ignoredSeconds = continuesBurst && !isClaim   ? BurstIgnoredSeconds
                                      : NeedsTapDelay(topListener) ? ReadingSeconds
                                                                   : ReactionSeconds;
        if (isMeantForLastTarget || time - last.widgetAppearedAt < ignoredSeconds) return BeginPress(position, false);
    }
    last = {targetId, position, time, topListener ? topListener->gameObject->Id() : 0};
    BeginPress(position, !IsInNewWindow(topListener));
}

void Input::TrackTappedWidget(double time, const std::vector<Ui::VisibleWidget>& visibleWidgets) {
    LastTap& last = GetLastTap();
    const ClickListener* topListener = ListenerAt(last.position, visibleWidgets);
    const int id = topListener ? topListener->gameObject->Id() : 0;
    if (last.widgetId == id) return;
    const auto isLastWidget = [&](const Ui::VisibleWidget& visible) {
        return visible.widget->gameObject->Id() == last.widgetId;
    };
    // A widget that is only covered, for example by the loading mask, isn't new afterwards.
    if (topListener && !HasHandler(*topListener) &&
        (last.widgetId == 0 || std::ranges::any_of(visibleWidgets, isLastWidget)))
        return;
    last.widgetId = id;
    if (IsInScrollViewWhere(topListener, &ScrollView::IsMovedByPlayer)) {
        last.OnScrolledTo(TargetIdAt(last.position, topListener));
    } else {
        last.widgetAppearedAt = time;
    }
}

void Input::Move(glm::vec2 position) {
    Finger& finger = GetFinger();
    const glm::vec2 delta = position - finger.position;
    finger.position = position;
    if (!finger.isDown || delta == glm::vec2(0)) return;
    glm::vec2 movement = delta;
    bool startsMoving = false;
    if (!finger.isMoving) {
        movement = position - finger.start;
        if (glm::length(movement) < DragThreshold) return;
        finger.isMoving = startsMoving = true;
    }

    ClickListener* listener = finger.pressedListener.Get();
    // A swipe that began beside a button moves the scene instead of pressing the button.
    if (startsMoving && finger.isOverScene && listener && !listener->dragHandler) {
        EndPress(*listener);
        finger.isOnInterface = false;
    }
    if (!finger.isOnInterface) {
        Gesture& gesture = finger.gesture;
        gesture.position = position;
        gesture.delta = movement;
        const bool isDrag = gesture.object || gesture.isDrag;
        gesture.isDrag = isDrag;
        if (startsMoving) NotifyGesture(isDrag ? Gestures::DragStartHandlers() : Gestures::SwipeStartHandlers());
        NotifyGesture(isDrag ? Gestures::DragHandlers() : Gestures::SwipeHandlers());
        return;
    }

    if (listener && listener->dragHandler) {
        if (listener->enabled && finger.canTap)
            CallSafely("drag", [&] { listener->dragHandler(listener->gameObject, movement); });
        return;
    }
    if (startsMoving && listener) {
        finger.scrolledView = ScrollViewOf(listener->gameObject, movement);
        if (finger.scrolledView) {
            // The movement scrolls the list, so the pressed listener is released without a click.
            EndPress(*listener);
            finger.scrolledView->DragStart();
        }
    }
    if (finger.scrolledView) finger.scrolledView->Drag(movement);
}

void Input::Release(glm::vec2 position) {
    Move(position);
    Finger& finger = GetFinger();
    if (!finger.isDown) return;
    finger.isDown = false;
    if (!finger.isOnInterface) {
        if (!finger.isMoving) {
            if (!finger.canTap) return;
            if (ClickListener* listener = SceneListener()) listener->Click();
            NotifyGesture(Gestures::TapHandlers());
        } else {
            NotifyGesture(finger.gesture.isDrag ? Gestures::DragEndHandlers() : Gestures::SwipeEndHandlers());
        }
        return;
    }
    if (finger.scrolledView) {
        finger.scrolledView->DragEnd();
        return;
    }
    const Ref<ClickListener> listener = finger.pressedListener;
    if (!listener) return;
    const bool wasDragged = finger.isMoving && listener->dragHandler;
    const bool wasRead = listener->pressHandler && Time::RealNow() - finger.pressTime > MaxTapSeconds;
    if (!EndPress(*listener) || !listener) return;
    if (wasDragged) {
        CallSafely("drag end", [&] { listener->dragEndHandler(listener->gameObject); });
    } else if (!wasRead && ListenerAt(position) == listener.Get()) {
        listener->Click();
    }
}

void Input::TurnMouseWheel(glm::vec2 position, float notches) {
    const ClickListener* listener = ListenerAt(position);
    for (GameObject* object = listener ? listener->gameObject : nullptr; object; object = object->Parent()) {
        if (auto* view = object->Get<ScrollView>()) {
            view->TurnWheel(notches);
            return;
        }
    }
}

void Input::Type(std::string_view text) {
    if (TextInput* focused = TextInput::Focused()) focused->Type(text);
}

// Focuses the next text input on the screen; after the last one comes the first.
static void FocusNext(const TextInput* focused) {
    std::vector<TextInput*> inputs;
    for (const Ui::VisibleWidget& visible : Ui::VisibleWidgets()) {
        auto* input = dynamic_cast<TextInput*>(visible.widget);
        if (input && Input::HitTest(visible.position) == input->gameObject) inputs.push_back(input);
    }
    const auto found = std::find(inputs.begin(), inputs.end(), focused);
    if (found == inputs.end()) return;
    (found + 1 == inputs.end() ? inputs.front() : *(found + 1))->SetFocus(true);
}

void Input::Press(Key key) {
    TextInput* focused = TextInput::Focused();
    if (!focused) return;
    if (key == Key::Next) {
        FocusNext(focused);
    } else if (key == Key::Erase) {
        focused->EraseLastCharacter();
    } else {
        focused->Submit();
    }
}

bool Input::IsPointerDown() {
    return GetFinger().isDown;
}

GameObject* Input::PressedSceneObject() {
    const Finger& finger = GetFinger();
    const bool isPressed = finger.isDown && !finger.isMoving && finger.canTap;
    const ClickListener* listener = isPressed ? SceneListener() : nullptr;
    return listener && HasHandler(*listener) ? listener->gameObject : nullptr;
}

glm::vec2 Input::PointerPosition() {
    return GetFinger().position;
}

GameObject* Input::HitTest(glm::vec2 position) {
    const ClickListener* listener = ListenerAt(position);
    return listener ? listener->gameObject : nullptr;
}

bool Input::Tap(GameObject* object) {
    if (!Exists(object) || !object->IsActive()) return false;
    const glm::vec2 halfScreen = Screen::HalfSize();
    for (const Ui::VisibleWidget& visible : Ui::VisibleWidgets()) {
        if (visible.widget->gameObject != object) continue;
        Ui::VisibleWidget::Area area = visible.VisibleArea();
        area = {glm::max(area.min, -halfScreen), glm::min(area.max, halfScreen)};
        if (area.IsEmpty()) return false;
        // If the centre is covered, tries other points of the target.
        for (const glm::vec2 fraction : {glm::vec2(0.5f), {0.2f, 0.5f}, {0.8f, 0.5f}, {0.5f, 0.2f}, {0.5f, 0.8f}}) {
            const glm::vec2 position = area.min + (area.max - area.min) * fraction;
            if (HitTest(position) != object) continue;
            Tap(position);
            return true;
        }
        return false;
    }
    return false;
}

void Input::Tap(glm::vec2 position) {
    Press(position);
    Release(position);
}

void Input::Drag(glm::vec2 from, glm::vec2 to) {
    Press(from);
    for (int i = 1; i <= 10; ++i) Move(from + (to - from) * (static_cast<float>(i) / 10));
    Release(to);
}

float Gesture::Distance() const {
    return glm::length(position - start);
}

Gesture::Direction Gesture::MainDirection() const {
    if (delta == glm::vec2(0)) return Direction::None;
    if (std::abs(delta.x) >= std::abs(delta.y)) return delta.x > 0 ? Direction::Right : Direction::Left;
    return delta.y > 0 ? Direction::Up : Direction::Down;
}

Gestures::List& Gestures::TapHandlers() {
    static List list;
    return list;
}
Gestures::List& Gestures::DragStartHandlers() {
    static List list;
    return list;
}
Gestures::List& Gestures::DragHandlers() {
    static List list;
    return list;
}
Gestures::List& Gestures::DragEndHandlers() {
    static List list;
    return list;
}
Gestures::List& Gestures::SwipeStartHandlers() {
    static List list;
    return list;
}
Gestures::List& Gestures::SwipeHandlers() {
    static List list;
    return list;
}
Gestures::List& Gestures::SwipeEndHandlers() {
    static List list;
    return list;
}
