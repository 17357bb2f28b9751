#pragma once
#include "app/ui/StarObj.h"
#include "platform/ui/Ui.h"

class DisplayFighter;
class EffectController;
class HallGate;
struct FighterConfig;

// A hero steps out of the light, his country's flags on his back; then his name and a line of his own stand beside him.
class GetHeroDisplay : public Component {
public:
    HallGate* gate = nullptr;  // of the window
    UprightText* nameLb = nullptr;
    UprightText* sayingLb = nullptr;
    Label* repeatLb = nullptr;  // of one whom the player has already
    Sprite* RareSp = nullptr;
    StarObj* starObj = nullptr;
    GameObject* confirmBtn = nullptr;
    std::string effectPrefix = "GetHero";  // and the number of his country
    TweenAlpha* uiTween = nullptr;         // of all that is said about him
    GameObject* FighterPos = nullptr;      // where model and effect stand
    GameObject* steps = nullptr;           // comes nearer with him
    std::vector<Flag*> flags;

    static GetHeroDisplay* Build(Layout& ui, HallGate* gate);

    void Init();
    void Show(int fighterID, bool isRepeat, Handler<> onConfirm);
    void Hide();

private:
    void StepForth(const FighterConfig& config);
    void OnEffectEnd();
    void OnConfirm(GameObject*);

    Ref<EffectController> getHeroEffect;
    Ref<DisplayFighter> newFighter;
    Handler<> onConfirmBtn;
};
