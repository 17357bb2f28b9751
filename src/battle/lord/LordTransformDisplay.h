#pragma once
#include <functional>

class FighterView;
class GameObject;

// Switches between the bodies of a lord with a flash of light.
class LordTransformDisplay {
public:
    FighterView* orginalView = nullptr;
    FighterView* godView = nullptr;

    void ShowAppear(GameObject* lord, std::function<void()> onShowEnd);
    void ShowTransformEnd();  // immediate; also cancels a transformation that has just started

private:
    void OnAppearAct();
    static void Exchange(FighterView& gone, FighterView& next);

    std::function<void()> onAppearEnd;
};
