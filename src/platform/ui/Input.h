#pragma once

#include <glm/vec2.hpp>
#include <string_view>
#include <vector>

class ClickListener;
class GameObject;
namespace Ui {
struct VisibleWidget;
}

// Receives the player's input from the window, and simulated input from tests. Positions are in interface units. Input
// that the interface handles doesn't reach Gestures.
struct Input {
    static void Press(glm::vec2 position);
    // Press for input of real players, who may tap faster than they can see a change. A quick repeated tap at the same
    // position is ignored if its target has changed, except for scrolling; buttons and rows that have just appeared
    // there need more time, so that an extra tap can't buy or confirm anything. Taps elsewhere are never delayed, nor
    // are taps on rows that the player has scrolled there; while a list still glides fast, a tap only stops it.
    // time is in seconds. Call TrackTappedWidget after each frame, with the widgets that it showed.
    static void Press(glm::vec2 position, double time);
    static void TrackTappedWidget(double time, const std::vector<Ui::VisibleWidget>& visibleWidgets);
    static void Move(glm::vec2 position);
    static void Release(glm::vec2 position);
    static void TurnMouseWheel(glm::vec2 position, float notches);  // positive notches scroll towards the start
    static void Type(std::string_view text);                        // types into the focused text input
    enum class Key { Erase, Enter, Next };                          // Next: focuses the next text input
    static void Press(Key key);

    static bool IsPointerDown();         // a finger or the mouse button is down
    static glm::vec2 PointerPosition();  // current or last position of the finger or mouse

    // The topmost object that receives taps at this position, or null.
    static GameObject* HitTest(glm::vec2 position);
    // Taps an object; returns false if it isn't visible or is covered.
    static bool Tap(GameObject* object);
    static void Tap(glm::vec2 position);
    static void Drag(glm::vec2 from, glm::vec2 to);  // simulates a drag in ten steps

private:
    static void BeginPress(glm::vec2 position, bool canTap);
    static bool EndPress(ClickListener& listener);  // returns whether the listener was pressed
};
