#pragma once

#include <glm/vec2.hpp>
#include <string_view>

class ClickListener;
class GameObject;

// Where the window hands over what the player does, and where tests do the same. Places are in the interface's units.
// What the interface takes never reaches the gestures.
struct Input {
    static void Press(glm::vec2 place);
    // The same by a hand that may tap faster than its owner sees. A quick further tap at the same place belongs to what
    // the first one hit: when that is gone, or something else has just come to lie there, it only moves lists and the
    // field. A button that does something waits until it can have been read: nobody buys, confirms or ends anything
    // with one tap too many. Whoever taps elsewhere never waits. Moments are in seconds; after each frame that was
    // shown, Look tells when.
    static void Press(glm::vec2 place, double moment);
    static void Look(double moment);
    static void Move(glm::vec2 place);
    static void Release(glm::vec2 place);
    static void Wheel(glm::vec2 place, float notches);  // above 0: toward the start
    static void Type(std::string_view text);            // into the focused text input
    enum class Key { Erase, Enter, Next };              // Next: to the next text input
    static void Press(Key key);

    static bool IsDown();        // a finger or the mouse button
    static glm::vec2 Pointer();  // where it is, or was last

    // The uppermost object that takes taps at a place, or null.
    static GameObject* Hit(glm::vec2 place);
    // Presses and releases where the object is. False when it can't be seen or something covers it.
    static bool Tap(GameObject* object);
    static void Tap(glm::vec2 place);
    static void Drag(glm::vec2 from, glm::vec2 to);  // in ten steps

private:
    static void Begin(glm::vec2 place, bool canTap);
    static bool LetGo(ClickListener& listener);  // true if it was pressed
};
