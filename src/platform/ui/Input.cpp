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

constexpr float Slack = 12;       // a finger that moves less than this still taps
constexpr float Fingertip = 18;   // so far beside a button it is still meant
constexpr double Reaction = 0.3;  // seconds that anybody needs to tap what has just come to light
constexpr double Reading = 0.8;   // and to know what a button or a row there would do

struct Finger {
    bool isDown = false;
    glm::vec2 start{0};
    glm::vec2 place{0};
    bool moves = false;          // has left the place where it came down
    bool onInterface = false;    // what it does belongs to the interface until it leaves the screen
    bool overField = false;      // it came down beside a button, where else there is only the field
    bool canTap = true;          // a quick further one only moves things
    Ref<ClickListener> pressed;  // what it came down on
    Ref<ScrollView> scrolled;    // what it moves
    Gesture gesture;
};

Finger& finger() {
    static Finger instance;
    return instance;
}

// The last tap by a hand. Objects are told apart by their ids, 0 for none.
struct LastTap {
    int target = 0;  // what it hit, in the interface or in the field
    glm::vec2 place{-1e6f};
    double moment = -Reaction;
    int above = 0;               // what the interface has there now,
    double changed = -Reaction;  // and since when
};

LastTap& lastTap() {
    static LastTap instance;
    return instance;
}

bool Acts(const ClickListener& listener) {
    return listener.click || !listener.clicks.Empty() || listener.press || listener.drag;
}

// From what can be seen of it.
float DistanceTo(const Ui::Shown& shown, glm::vec2 place) {
    const Ui::Shown::Area area = shown.Visible();
    if (area.IsEmpty()) return Fingertip;
    return glm::length(glm::max(glm::max(area.from - place, place - area.to), glm::vec2(0)));
}

GameObject* PickAt(glm::vec2 place) {
    const Camera* camera = Camera::Main();
    return camera ? Touching::Pick(camera->ToRay(place)) : nullptr;
}

// The uppermost at a place. A finger that lands on nothing but paper, or on open ground, means the button beside it, if
// one is that near.
ClickListener* ListenerAt(glm::vec2 place, bool* overField = nullptr) {
    const std::vector<Ui::Shown> all = Ui::All();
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
    constexpr int AnyLoot = -1;  // it is picked up piece by piece, and lies close together
    const GameObject* picked = PickAt(place);
    if (!picked) return 0;
    return picked->Get<Loot>() ? AnyLoot : picked->Id();
}

// Buttons and the rows of lists: the player reads them before he taps.
bool IsToBeRead(const ClickListener* listener) {
    if (!listener) return false;
    if (listener->gameObject->Get<Button>()) return true;
    for (const GameObject* object = listener->gameObject; object; object = object->Parent()) {
        if (object->Get<ListBase>()) return true;
    }
    return false;
}

// The nearest scroll view around an object that moves in the direction of the finger.
ScrollView* ScrollViewOf(GameObject* object, glm::vec2 way) {
    const bool horizontal = std::abs(way.x) > std::abs(way.y);
    for (; object; object = object->Parent()) {
        auto* view = object->Get<ScrollView>();
        if (view && view->horizontal == horizontal) return view;
    }
    return nullptr;
}

void Tell(Gestures::List& list) {
    list.Call(finger().gesture);
}

}  // namespace

void Input::Press(glm::vec2 place) {
    Begin(place, true);
}

bool Input::LetGo(ClickListener& listener) {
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

    ClickListener* listener = ListenerAt(place, &now.overField);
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
    const int target = TargetAt(place, above);
    if (glm::distance(place, last.place) < Slack * 2 && target != last.target) {
        if (!target) return Press(place);  // such as the veil over a button that waits for its reply
        const bool isMeantForLast = last.target && moment - last.moment < Reaction;
        if (isMeantForLast || moment - last.changed < (IsToBeRead(above) ? Reading : Reaction)) {
            last.moment = moment;
            return Begin(place, false);
        }
    }
    last = {target, place, moment, above ? above->gameObject->Id() : 0};
    Press(place);
}

void Input::Look(double moment) {
    LastTap& last = lastTap();
    const ClickListener* above = ListenerAt(last.place);
    const int id = above ? above->gameObject->Id() : 0;
    if (std::exchange(last.above, id) != id) last.changed = moment;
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
    if (begins && now.overField && listener && !listener->drag) {  // it moves the view, and means no button
        LetGo(*listener);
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
            // The finger moves the list and no longer presses what it came down on.
            LetGo(*listener);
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
    if (!LetGo(*listener) || !listener) return;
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
            view->Scroll(-notches * 60);
            return;
        }
    }
}

void Input::Type(std::string_view text) {
    if (TextInput* focused = TextInput::Focused()) focused->Type(text);
}

// The text input that follows on the screen, if it can be reached; after the last one comes the first.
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
    const glm::vec2 screen(UIRoot::Width / 2, UIRoot::Height / 2);
    for (const Ui::Shown& shown : Ui::All()) {
        if (shown.widget->gameObject != object) continue;
        Ui::Shown::Area area = shown.Visible();
        area = {glm::max(area.from, -screen), glm::min(area.to, screen)};
        if (area.IsEmpty()) return false;
        // A player whose target is covered in its middle taps beside that.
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
    const glm::vec2 way = place - start;
    if (way == glm::vec2(0)) return Direction::None;
    if (std::abs(way.x) >= std::abs(way.y)) return way.x > 0 ? Direction::Right : Direction::Left;
    return way.y > 0 ? Direction::Up : Direction::Down;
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
