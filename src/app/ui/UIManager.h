#pragma once

class LordLvUpWindow;
class Panel;
class TipOption;

// Makes the few dialogs that are new on each call, under the interface of the current scene; null without one. Popups
// stand above all windows, questions and message boxes above those.
struct UIManager {
    static TipOption* GetTipOption();
    static void ShowEvaluateView();
    static bool IsAnythingShown();  // a window or a question
    static LordLvUpWindow* GetLordLvUpWindow();
    // Puts the panel of a question or message box before those that are open.
    static void BringToFront(Panel* dialog);
};
