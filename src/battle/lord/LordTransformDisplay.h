#pragma once
#include <functional>

class FighterView;
class GameObject;

// Exchanges the bodies of a lord: light breaks out around him, and his beast stands there.
class LordTransformDisplay {
public:
    FighterView* orginalView = nullptr;
    FighterView* godView = nullptr;

    void ShowAppear(GameObject* lord, std::function<void()> onShowEnd);
    void ShowTransformEnd();  // at once, also of a beast that is still to appear

private:
    void OnAppearAct();
    static void Exchange(FighterView& gone, FighterView& next);

    std::function<void()> onAppearEnd;
};
