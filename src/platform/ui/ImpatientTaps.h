#pragma once

#include <glm/vec2.hpp>
#include <vector>

namespace Ui {
struct VisibleWidget;
}

// Decides which taps of real players count, since they may tap faster than they can see a change. Taps at another place
// than the last one count, except while a new window appears (0.3 s), and so do repeated taps on the same target. What
// has appeared at the place of the last tap only counts after it was visible
// - for 0.8 s, in which it can be read, if the finger had rested for half a second before the first tap on it,
// - else for 2.5 s, since the taps belong to a burst that was meant for the target before. They never count while they
//   follow each other faster than a player can react (0.3 s).
// In a burst, a HarmlessArea or a pale button counts after 0.8 s, and after 2.5 s if the taps are that fast; a close
// button after 2.5 s in both cases. Rows that the player has scrolled under the finger can be tapped at once. All times
// are in seconds, those of taps included: on a slow phone, taps wait for their frame.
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
