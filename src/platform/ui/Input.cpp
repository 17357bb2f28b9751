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
    double pressedAt = 0;
    Ref<ClickListener> pressedListener;
    Ref<ScrollView> scrolledView;
    Gesture gesture;
};
Finger s_finger;

// The nearest enclosing scroll view for the direction of the movement. If there is none, the nearest one follows: a
// thumb moves in an arc, so the start of a drag can be slanted.
ScrollView* ScrollViewOf(const GameObject* object, glm::vec2 movement) {
    const std::vector<ScrollView*> views = TapTargets::ScrollViewsAround(object);
    const auto found = std::ranges::find(views, std::abs(movement.x) > std::abs(movement.y), &ScrollView::isHorizontal);
    return found != views.end() ? *found : views.empty() ? nullptr : views.front();
}

// The listener of the scene object under the finger, or null.
ClickListener* SceneListener() {
    const GameObject* object = s_finger.gesture.object.Get();
    return object ? object->Get<ClickListener>() : nullptr;
}

void NotifyGesture(Gestures::List& list) {
    list.Call(s_finger.gesture);
}

}  // namespace

void Input::Press(glm::vec2 position) {
    ImpatientTaps::StartNewBurst();
    BeginPress(position, Time::RealNow(), true);
}

void Input::Press(glm::vec2 position, double time) {
    const bool isGliding =
        std::ranges::any_of(TapTargets::ScrollViewsAround(HitTest(position)), &ScrollView::IsMovingFast);
    BeginPress(position, time, !isGliding && ImpatientTaps::Counts(position, time));
}

bool Input::ReleaseListener(ClickListener& listener) {
    if (!std::exchange(listener.m_isPressed, false)) return false;
    CallSafely("press", [&] { listener.pressHandler(listener.gameObject, false); });
    return true;
}

void Input::BeginPress(glm::vec2 position, double time, bool canTap) {
    CancelPress();  // its end was never reported
    s_pressHandlers.Call();
    s_finger = {};
    s_finger.isDown = true;
    s_finger.canTap = canTap;
    s_finger.pressedAt = time;
    s_finger.start = s_finger.position = position;

    ClickListener* listener = TapTargets::FindListener(position, Ui::VisibleWidgets(), &s_finger.isOverScene);
    s_finger.gesture.start = s_finger.gesture.position = position;
    if (TextInput* focused = TextInput::Focused();
        focused && (!listener || listener->gameObject != focused->gameObject)) {
        focused->SetFocus(false);
    }
    if (!listener) {
        s_finger.gesture.object = TapTargets::FindSceneObject(position);
        return;
    }
    s_finger.isOnInterface = true;
    s_finger.pressedListener = listener;
    for (ScrollView* view : TapTargets::ScrollViewsAround(listener->gameObject)) view->StopInertia();
    if (!listener->enabled || !canTap) return;
    listener->m_isPressed = true;
    CallSafely("press", [&] { listener->pressHandler(listener->gameObject, true); });
}

void Input::Move(glm::vec2 position) {
    const glm::vec2 delta = position - s_finger.position;
    s_finger.position = position;
    if (!s_finger.isDown || delta == glm::vec2(0)) return;
    glm::vec2 movement = delta;
    bool startsMoving = false;
    if (!s_finger.isMoving) {
        movement = position - s_finger.start;
        if (glm::length(movement) < DragThreshold) return;
        s_finger.isMoving = startsMoving = true;
    }

    ClickListener* listener = s_finger.pressedListener.Get();
    // A swipe that began beside a button moves the scene instead of pressing the button.
    if (startsMoving && s_finger.isOverScene && listener && !listener->dragHandler) {
        ReleaseListener(*listener);
        s_finger.isOnInterface = false;
    }
    if (!s_finger.isOnInterface) {
        Gesture& gesture = s_finger.gesture;
        gesture.position = position;
        gesture.delta = movement;
        const bool isDrag = gesture.object || gesture.isDrag;
        gesture.isDrag = isDrag;
        if (startsMoving) NotifyGesture(isDrag ? Gestures::DragStartHandlers() : Gestures::SwipeStartHandlers());
        NotifyGesture(isDrag ? Gestures::DragHandlers() : Gestures::SwipeHandlers());
        return;
    }

    if (listener && listener->dragHandler) {
        if (listener->enabled && s_finger.canTap)
            CallSafely("drag", [&] { listener->dragHandler(listener->gameObject, movement); });
        return;
    }
    if (startsMoving && listener) {
        s_finger.scrolledView = ScrollViewOf(listener->gameObject, movement);
        if (s_finger.scrolledView) {
            // The movement scrolls the list, so the pressed listener is released without a click.
            ReleaseListener(*listener);
            s_finger.scrolledView->DragStart();
        }
    }
    if (s_finger.scrolledView) s_finger.scrolledView->Drag(movement);
}

void Input::Release(glm::vec2 position) {
    Release(position, Time::RealNow());
}

void Input::Release(glm::vec2 position, double time) {
    Move(position);
    const ClickListener* listener = s_finger.pressedListener.Get();
    EndPress(!listener || !listener->pressHandler || time - s_finger.pressedAt <= MaxTapSeconds);
}

void Input::CancelPress() {
    EndPress(false);
}

void Input::YieldToNextFinger(double time) {
    EndPress(!s_finger.isMoving && time - s_finger.pressedAt < MaxTapSeconds);
}

void Input::EndPress(bool canClick) {
    if (!s_finger.isDown) return;
    s_finger.isDown = false;
    if (Scenes::IsCurrentEnding()) canClick = false;  // the handlers of this scene may have been cleaned up already
    if (!s_finger.isOnInterface) {
        if (!s_finger.isMoving) {
            if (!s_finger.canTap || !canClick) return;
            if (ClickListener* listener = SceneListener()) listener->Click();
            NotifyGesture(Gestures::TapHandlers());
        } else {
            NotifyGesture(s_finger.gesture.isDrag ? Gestures::DragEndHandlers() : Gestures::SwipeEndHandlers());
        }
        return;
    }
    if (s_finger.scrolledView) {
        s_finger.scrolledView->DragEnd();
        return;
    }
    const Ref<ClickListener> listener = s_finger.pressedListener;
    if (!listener) return;
    const bool wasDragged = s_finger.isMoving && listener->dragHandler;
    if (!ReleaseListener(*listener) || !listener) return;
    if (wasDragged) {
        CallSafely("drag end", [&] { listener->dragEndHandler(listener->gameObject); });
    } else if (canClick && TapTargets::FindListener(s_finger.position) == listener.Get()) {
        listener->Click();
    }
}

void Input::TurnMouseWheel(glm::vec2 position, float notches) {
    const std::vector<ScrollView*> views = TapTargets::ScrollViewsAround(HitTest(position));
    if (!views.empty()) views.front()->TurnWheel(notches);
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
    return s_finger.isDown;
}

GameObject* Input::PressedSceneObject() {
    const bool isPressed = s_finger.isDown && !s_finger.isMoving && s_finger.canTap;
    const ClickListener* listener = isPressed ? SceneListener() : nullptr;
    return listener && TapTargets::HasHandler(*listener) ? listener->gameObject : nullptr;
}

glm::vec2 Input::PointerPosition() {
    return s_finger.position;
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
