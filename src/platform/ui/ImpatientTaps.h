#pragma once

#include <glm/vec2.hpp>
#include <vector>

class GameObject;
namespace Ui {
struct VisibleWidget;
}

// Decides which taps of real players count, since they may tap faster than they can see a change:
// - A repeated tap at the same position is ignored if its target has just appeared there or come back: for 2.5 s if
//   less than half a second has passed since the last tap, so that the rest of a burst can't buy or confirm anything,
//   and otherwise for as long as a button or row takes to be read.
// - In a HarmlessArea other than a close button, a burst is ignored no longer than that either. A tap counts at once if
//   the tap before it hit the same target, or if both hit a close button.
// - A repeated tap on a button that has just turned pale is ignored: the action has succeeded, so no refusal follows.
// - Taps elsewhere are only ignored during the first 0.3 s in which a new window is visible.
// - A tap that was made before its target was visible is ignored. On a slow phone, taps wait for their frame.
// - Rows that the player has scrolled under the finger can be tapped at once.
// All times are in seconds, those of taps included.
struct ImpatientTaps {
    static bool Counts(glm::vec2 position, double time);  // call it once for each tap, before it is handled
    static void StartNewBurst() { ++s_burstNumber; }
    static int BurstNumber() { return s_burstNumber; }
    static void OnWindowOpened(GameObject* window);
    static void OnDrawn(double time, const std::vector<Ui::VisibleWidget>& visibleWidgets);  // after each frame
    static void Reset();  // for tests, whose time starts again

private:
    static int s_burstNumber;
};
