#pragma once
#include <functional>

class FighterView;
class GameObject;

// Switches a lord between his own body and his beast form, with a flash of light.
class LordTransformDisplay {
public:
    FighterView* orginalView = nullptr;
    FighterView* godView = nullptr;

    void ShowAppear(GameObject* lord, std::function<void()> onShowEnd);
    void ShowTransformEnd();  // shows the lord's own body at once; also cancels a transformation that has just started

private:
    void OnAppearAct();
    static void SwitchView(FighterView& previousView, FighterView& newView);

    std::function<void()> onAppearEnd;
};
