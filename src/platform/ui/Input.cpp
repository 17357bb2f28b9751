#include "platform/ui/Input.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "platform/field/Loot.h"
#include "platform/scene/Camera.h"
#include "platform/ui/Button.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Gestures.h"
#include "platform/ui/List.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextInput.h"
#include "platform/ui/UIRoot.h"

namespace {

constexpr float Slack = 12;       // movements below this distance still count as a tap
constexpr float Fingertip = 18;   // maximum distance between a tap and the button that it selects
constexpr double Reaction = 0.3;  // seconds after a change on screen in which a tap is still meant for the old content
constexpr double Reading = 0.8;   // seconds in which a new button or row ignores repeated taps, so it can be read

struct Finger {
    bool isDown = false;
    glm::vec2 start{0};
    glm::vec2 place{0};
    bool moves = false;          // the finger has moved away from its start
    bool onInterface = false;    // the interface, not the scene, gets all input until the release
    bool overField = false;      // the press began over the scene, but selected a button nearby
    bool canTap = true;          // false for a quick repeated tap, which can only scroll
    Ref<ClickListener> pressed;  // listener that received the press
    Ref<ScrollView> scrolled;    // scroll view that is being dragged
    Gesture gesture;
};

Finger& finger() {
    static Finger instance;
    return instance;
}

// The last tap by the player. Objects are compared by id; 0 means none.
struct LastTap {
    int target = 0;  // id of the tapped object, in the interface or the scene
    glm::vec2 place{-1e6f};
    double moment = -Reaction;
    int above = 0;               // id of the widget that is now at the position of the last tap
    double changed = -Reaction;  // time in seconds at which the widget at the tapped position last changed
};

LastTap& lastTap() {
    static LastTap instance;
    return instance;
}

bool Acts(const ClickListener& listener) {
    return listener.click || !listener.clicks.Empty() || listener.press || listener.drag;
}

// Distance from a position to the visible part of a widget.
float DistanceTo(const Ui::Shown& shown, glm::vec2 place) {
    const Ui::Shown::Area area = shown.Visible();
    if (area.IsEmpty()) return Fingertip;
    return glm::length(glm::max(glm::max(area.from - place, place - area.to), glm::vec2(0)));
}

GameObject* PickAt(glm::vec2 place) {
    const Camera* camera = Camera::Main();
    return camera ? Collisions::Pick(camera->ToRay(place)) : nullptr;
}

// The topmost listener at a position. A tap on an empty area of a window or on open ground selects a button nearby.
ClickListener* ListenerAt(glm::vec2 place, const std::vector<Ui::Shown>& all = Ui::All(), bool* overField = nullptr) {
    ClickListener* beside = nullptr;
    float nearest = Fingertip;
    for (auto shown = all.rbegin(); shown != all.rend(); ++shown) {
        if (shown->Covers(place)) {
            auto* listener = shown->widget->Get<ClickListener>();
            if (listener) return beside && !Acts(*listener) ? beside : listener;
        } else if (const float distance = DistanceTo(*shown, place); distance < nearest) {
            auto* listener = shown->widget->Get<ClickListener>();
            if (!listener || !listener->enabled || !Acts(*listener)) continue;
            beside = listener;
            nearest = distance;
        }
    }
    if (!beside || PickAt(place)) return nullptr;
    if (overField) *overField = true;
    return beside;
}

int TargetAt(glm::vec2 place, const ClickListener* above) {
    if (above) return Acts(*above) ? above->gameObject->Id() : 0;
    constexpr int AnyLoot = -1;  // all loot counts as one target, since it is collected by quick taps
    const GameObject* picked = PickAt(place);
    if (!picked) return 0;
    return picked->Get<Loot>() ? AnyLoot : picked->Id();
}

// True for buttons and list rows, which the player must have time to read before a tap on them counts.
bool NeedsTapDelay(const ClickListener* listener) {
    return listener && (listener->gameObject->Get<Button>() || listener->gameObject->GetAbove<ListBase>());
}

// The nearest enclosing scroll view for the direction of the movement.
ScrollView* ScrollViewOf(GameObject* object, glm::vec2 way) {
    const bool horizontal = std::abs(way.x) > std::abs(way.y);
    for (; object; object = object->Parent()) {
        auto* view = object->Get<ScrollView>();
        if (view && view->horizontal == horizontal) return view;
    }
    return nullptr;
}

// Whether one of the scroll views that contain a listener fulfils a condition.
bool IsInView(const ClickListener* listener, bool (ScrollView::*condition)() const) {
    for (const GameObject* object = listener ? listener->gameObject : nullptr; object; object = object->Parent()) {
        const auto* view = object->Get<ScrollView>();
        if (view && (view->*condition)()) return true;
    }
    return false;
}

void Tell(Gestures::List& list) {
    list.Call(finger().gesture);
}

}  // namespace

void Input::Press(glm::vec2 place) {
    Begin(place, true);
}

bool Input::EndPress(ClickListener& listener) {
    if (!std::exchange(listener.m_pressed, false)) return false;
    Guarded("press", [&] { listener.press(listener.gameObject, false); });
    return true;
}

void Input::Begin(glm::vec2 place, bool canTap) {
    Finger& now = finger();
    if (now.isDown) Release(now.place);
    now = {};
    now.isDown = true;
    now.canTap = canTap;
    now.start = now.place = place;

    ClickListener* listener = ListenerAt(place, Ui::All(), &now.overField);
    now.gesture.start = now.gesture.place = place;
    if (TextInput* focused = TextInput::Focused();
        focused && (!listener || listener->gameObject != focused->gameObject)) {
        focused->SetFocus(false);
    }
    if (!listener) {
        now.gesture.object = PickAt(place);
        return;
    }
    now.onInterface = true;
    now.pressed = listener;
    for (GameObject* object = listener->gameObject; object; object = object->Parent()) {
        if (auto* view = object->Get<ScrollView>()) view->Hold();
    }
    if (!listener->enabled || !canTap) return;
    listener->m_pressed = true;
    Guarded("press", [&] { listener->press(listener->gameObject, true); });
}

void Input::Press(glm::vec2 place, double moment) {
    LastTap& last = lastTap();
    const ClickListener* above = ListenerAt(place);
    if (IsInView(above, &ScrollView::IsGliding)) return Begin(place, false);
    const int target = TargetAt(place, above);
    if (IsInView(above, &ScrollView::IsMovedByPlayer)) last.target = target;
    if (glm::distance(place, last.place) < Slack * 2 && target != last.target) {
        if (!target) return Press(place);  // nothing at this position reacts to a tap, for example on the loading mask
        const bool isMeantForLast = last.target && moment - last.moment < Reaction;
        if (isMeantForLast || moment - last.changed < (NeedsTapDelay(above) ? Reading : Reaction)) {
            last.moment = moment;
            return Begin(place, false);
        }
    }
    last = {target, place, moment, above ? above->gameObject->Id() : 0};
    Press(place);
}

void Input::Look(double moment, const std::vector<Ui::Shown>& shown) {
    LastTap& last = lastTap();
    const ClickListener* above = ListenerAt(last.place, shown);
    const int id = above ? above->gameObject->Id() : 0;
    if (std::exchange(last.above, id) == id) return;
    if (IsInView(above, &ScrollView::IsMovedByPlayer)) {
        last.target = TargetAt(last.place, above);
    } else {
        last.changed = moment;
    }
}

void Input::Move(glm::vec2 place) {
    Finger& now = finger();
    const glm::vec2 step = place - now.place;
    now.place = place;
    if (!now.isDown || step == glm::vec2(0)) return;
    glm::vec2 way = step;
    bool begins = false;
    if (!now.moves) {
        way = place - now.start;
        if (glm::length(way) < Slack) return;
        now.moves = begins = true;
    }

    ClickListener* listener = now.pressed.Get();
    // A swipe that began beside a button moves the scene instead of pressing the button.
    if (begins && now.overField && listener && !listener->drag) {
        EndPress(*listener);
        now.onInterface = false;
    }
    if (!now.onInterface) {
        Gesture& gesture = now.gesture;
        gesture.place = place;
        gesture.step = way;
        const bool isDrag = gesture.object || gesture.dragged;
        gesture.dragged = isDrag;
        if (begins) Tell(isDrag ? Gestures::DragStart() : Gestures::SwipeStart());
        Tell(isDrag ? Gestures::Drag() : Gestures::Swipe());
        return;
    }

    if (listener && listener->drag) {
        if (listener->enabled && now.canTap) Guarded("drag", [&] { listener->drag(listener->gameObject, way); });
        return;
    }
    if (begins && listener) {
        now.scrolled = ScrollViewOf(listener->gameObject, way);
        if (now.scrolled) {
            // The movement scrolls the list, so the pressed listener is released without a click.
            EndPress(*listener);
            now.scrolled->DragStart();
        }
    }
    if (now.scrolled) now.scrolled->Drag(way);
}

void Input::Release(glm::vec2 place) {
    Move(place);
    Finger& now = finger();
    if (!now.isDown) return;
    now.isDown = false;
    if (!now.onInterface) {
        if (!now.moves) {
            if (now.canTap) Tell(Gestures::Tap());
        } else {
            Tell(now.gesture.dragged ? Gestures::DragEnd() : Gestures::SwipeEnd());
        }
        return;
    }
    if (now.scrolled) {
        now.scrolled->DragEnd();
        return;
    }
    const Ref<ClickListener> listener = now.pressed;
    if (!listener) return;
    const bool dragged = now.moves && listener->drag;
    if (!EndPress(*listener) || !listener) return;
    if (dragged) {
        Guarded("drag end", [&] { listener->dragEnd(listener->gameObject); });
    } else if (ListenerAt(place) == listener.Get()) {
        listener->Click();
    }
}

void Input::Wheel(glm::vec2 place, float notches) {
    const ClickListener* listener = ListenerAt(place);
    for (GameObject* object = listener ? listener->gameObject : nullptr; object; object = object->Parent()) {
        if (auto* view = object->Get<ScrollView>()) {
            view->Turn(notches);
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
    for (const Ui::Shown& shown : Ui::All()) {
        auto* input = dynamic_cast<TextInput*>(shown.widget);
        if (input && Input::Hit(shown.place) == input->gameObject) inputs.push_back(input);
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
        focused->Erase();
    } else {
        focused->Submit();
    }
}

bool Input::IsDown() {
    return finger().isDown;
}

glm::vec2 Input::Pointer() {
    return finger().place;
}

GameObject* Input::Hit(glm::vec2 place) {
    const ClickListener* listener = ListenerAt(place);
    return listener ? listener->gameObject : nullptr;
}

bool Input::Tap(GameObject* object) {
    if (!Exists(object) || !object->IsActive()) return false;
    const glm::vec2 screen = Screen::Half();
    for (const Ui::Shown& shown : Ui::All()) {
        if (shown.widget->gameObject != object) continue;
        Ui::Shown::Area area = shown.Visible();
        area = {glm::max(area.from, -screen), glm::min(area.to, screen)};
        if (area.IsEmpty()) return false;
        // If the centre is covered, tries other points of the target.
        for (const glm::vec2 part : {glm::vec2(0.5f), {0.2f, 0.5f}, {0.8f, 0.5f}, {0.5f, 0.2f}, {0.5f, 0.8f}}) {
            const glm::vec2 place = area.from + (area.to - area.from) * part;
            if (Hit(place) != object) continue;
            Tap(place);
            return true;
        }
        return false;
    }
    return false;
}

void Input::Tap(glm::vec2 place) {
    Press(place);
    Release(place);
}

void Input::Drag(glm::vec2 from, glm::vec2 to) {
    Press(from);
    for (int i = 1; i <= 10; ++i) Move(from + (to - from) * (static_cast<float>(i) / 10));
    Release(to);
}

float Gesture::Length() const {
    return glm::length(place - start);
}

Gesture::Direction Gesture::Main() const {
    if (step == glm::vec2(0)) return Direction::None;
    if (std::abs(step.x) >= std::abs(step.y)) return step.x > 0 ? Direction::Right : Direction::Left;
    return step.y > 0 ? Direction::Up : Direction::Down;
}

Gestures::List& Gestures::Tap() {
    static List list;
    return list;
}
Gestures::List& Gestures::DragStart() {
    static List list;
    return list;
}
Gestures::List& Gestures::Drag() {
    static List list;
    return list;
}
Gestures::List& Gestures::DragEnd() {
    static List list;
    return list;
}
Gestures::List& Gestures::SwipeStart() {
    static List list;
    return list;
}
Gestures::List& Gestures::Swipe() {
    static List list;
    return list;
}
Gestures::List& Gestures::SwipeEnd() {
    static List list;
    return list;
}
