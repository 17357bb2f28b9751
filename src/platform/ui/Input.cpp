#include "platform/ui/Input.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Gestures.h"
#include "platform/ui/ImpatientTaps.h"
#include "platform/ui/Screen.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TapTargets.h"
#include "platform/ui/TextInput.h"
#include "platform/ui/UIRoot.h"

namespace {

constexpr float DragThreshold = 12;  // movements below this distance still count as a tap
// Maximum duration of a tap in two cases. On a widget that shows information while it is pressed, a longer press only
// reads. If another finger touches the screen, a longer press was a resting thumb.
constexpr double MaxTapSeconds = 0.35;

struct Finger {
    bool isDown = false;
    glm::vec2 start{0};
    glm::vec2 position{0};
    bool isMoving = false;       // the finger has moved away from its start
    bool isOnInterface = false;  // the interface, not the scene, gets all input until the release
    bool isOverScene = false;    // the press began over the scene, but selected a button nearby
    bool canTap = true;          // false for an ignored tap, which can only scroll
    double pressedAt = 0;        // in real seconds
    double tapTime = 0;          // the time that was passed to Press
    Ref<ClickListener> pressedListener;
    Ref<ScrollView> scrolledView;
    Gesture gesture;
};

Finger& GetFinger() {
    static Finger instance;
    return instance;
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
    ImpatientTaps::StartNewBurst();
    BeginPress(position, true);
}

void Input::Press(glm::vec2 position, double time) {
    BeginPress(position, !IsGliding(position) && ImpatientTaps::Counts(position, time));
    GetFinger().tapTime = time;
}

// Whether a list at this position glides so fast that a tap only stops it.
bool Input::IsGliding(glm::vec2 position) {
    const ClickListener* listener = TapTargets::FindListener(position);
    for (const GameObject* object = listener ? listener->gameObject : nullptr; object; object = object->Parent()) {
        const auto* view = object->Get<ScrollView>();
        if (view && view->IsMovingFast()) return true;
    }
    return false;
}

int Input::BurstNumber() {
    return ImpatientTaps::BurstNumber();
}

void Input::OnWindowOpened(GameObject* window) {
    ImpatientTaps::OnWindowOpened(window);
}

void Input::TrackTappedWidget(double time, const std::vector<Ui::VisibleWidget>& visibleWidgets) {
    ImpatientTaps::OnDrawn(time, visibleWidgets);
}

bool Input::ReleaseListener(ClickListener& listener) {
    if (!std::exchange(listener.m_isPressed, false)) return false;
    CallSafely("press", [&] { listener.pressHandler(listener.gameObject, false); });
    return true;
}

void Input::BeginPress(glm::vec2 position, bool canTap) {
    Finger& finger = GetFinger();
    CancelPress();  // its end was never reported
    finger = {};
    finger.isDown = true;
    finger.canTap = canTap;
    finger.pressedAt = Time::RealNow();
    finger.start = finger.position = position;

    ClickListener* listener = TapTargets::FindListener(position, Ui::VisibleWidgets(), &finger.isOverScene);
    finger.gesture.start = finger.gesture.position = position;
    if (TextInput* focused = TextInput::Focused();
        focused && (!listener || listener->gameObject != focused->gameObject)) {
        focused->SetFocus(false);
    }
    if (!listener) {
        finger.gesture.object = TapTargets::FindSceneObject(position);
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
        ReleaseListener(*listener);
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
            ReleaseListener(*listener);
            finger.scrolledView->DragStart();
        }
    }
    if (finger.scrolledView) finger.scrolledView->Drag(movement);
}

void Input::Release(glm::vec2 position) {
    Move(position);
    EndPress(true);
}

void Input::CancelPress() {
    EndPress(false);
}

void Input::YieldToNextFinger(double time) {
    const Finger& finger = GetFinger();
    EndPress(!finger.isMoving && time - finger.tapTime < MaxTapSeconds);
}

void Input::EndPress(bool canClick) {
    Finger& finger = GetFinger();
    if (!finger.isDown) return;
    finger.isDown = false;
    if (Scenes::IsCurrentEnding()) canClick = false;  // the handlers of this scene may have been cleaned up already
    if (!finger.isOnInterface) {
        if (!finger.isMoving) {
            if (!finger.canTap || !canClick) return;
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
    const bool wasRead = listener->pressHandler && Time::RealNow() - finger.pressedAt > MaxTapSeconds;
    if (!ReleaseListener(*listener) || !listener) return;
    if (wasDragged) {
        CallSafely("drag end", [&] { listener->dragEndHandler(listener->gameObject); });
    } else if (canClick && !wasRead && TapTargets::FindListener(finger.position) == listener.Get()) {
        listener->Click();
    }
}

void Input::TurnMouseWheel(glm::vec2 position, float notches) {
    const ClickListener* listener = TapTargets::FindListener(position);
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
    return listener && TapTargets::HasHandler(*listener) ? listener->gameObject : nullptr;
}

glm::vec2 Input::PointerPosition() {
    return GetFinger().position;
}

GameObject* Input::HitTest(glm::vec2 position) {
    const ClickListener* listener = TapTargets::FindListener(position);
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
