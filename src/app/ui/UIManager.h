#pragma once

class LordLvUpWindow;
class TipOption;

// Makes the few dialogs that are new on each call, under the interface of the current scene; null without one.
struct UIManager {
    static TipOption* GetTipOption();
    static void ShowEvaluateView();
    static LordLvUpWindow* GetLordLvUpWindow();
};
