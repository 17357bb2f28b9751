#pragma once

#include <glm/vec2.hpp>
#include <vector>

namespace Ui {
struct VisibleWidget;
}

// Decides which taps of real players count, since they may tap faster than they can see a change: for how long has the
// player seen the target at this position?
// - At the place of the last tap, he must have seen it for 0.8 s.
// - If less than half a second has passed since that tap, for 2.5 s, so that the rest of a burst can't buy or confirm
//   anything. For a HarmlessArea and a button that has turned pale, 0.8 s are enough, but not for a close button.
// - If not even 0.3 s have passed, for 2.5 s if it is one of these three, and otherwise until the finger pauses.
// - A tap on the target of the last tap counts at once if it hasn't disappeared in between, or is a HarmlessArea.
// - Elsewhere, he must only have seen it when he tapped, and for 0.3 s while a new window appears.
// Rows that he has scrolled under the finger can be tapped at once. All times are in seconds, those of taps included:
// on a slow phone, taps wait for their frame.
struct ImpatientTaps {
    static bool Counts(glm::vec2 position, double time);  // call it once for each tap, before it is handled
    static void StartNewBurst() { ++s_burstNumber; }
    static int BurstNumber() { return s_burstNumber; }  // quick taps at the same position have the same number
    static void OnWindowOpened();
    // Call it after each frame, with the widgets that it showed, and the time from which it was visible.
    static void OnDrawn(double time, const std::vector<Ui::VisibleWidget>& visibleWidgets);
    static void Reset();  // for tests, whose time starts again

private:
    static int s_burstNumber;
};
