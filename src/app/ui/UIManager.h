#pragma once

class LordLvUpWindow;
class Panel;
class TipOption;

// Creates dialogs in the interface of the current scene, a new one on each call; returns null if the scene has no
// interface. Popups are shown above all windows, questions and message boxes above the popups.
struct UIManager {
    static TipOption* GetTipOption();
    static void ShowEvaluateView();
    static bool IsAnyWindowOpen();  // true if any window or question is open
    static LordLvUpWindow* GetLordLvUpWindow();
    // Shows the panel of a question or message box in front of those that are already open.
    static void BringToFront(Panel* dialog);
};
