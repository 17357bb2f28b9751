#pragma once
#include "app/ui/StarObj.h"
#include "platform/ui/Ui.h"

class DisplayFighter;
class EffectController;
class HallGate;
struct FighterConfig;

// Shows a new hero: he steps out of the light with his country's flags, then his name and a saying appear beside him.
class GetHeroDisplay : public Component {
public:
    HallGate* gate = nullptr;  // the window's gate, which opens for the hero
    VerticalText* nameLb = nullptr;
    VerticalText* quoteLb = nullptr;
    Label* repeatLb = nullptr;  // visible if the player already owns the hero
    Sprite* RareSp = nullptr;
    StarObj* starObj = nullptr;
    GameObject* confirmBtn = nullptr;
    std::string effectPrefix = "GetHero";   // effect name, to which the number of the hero's country is added
    TweenAlpha* uiTween = nullptr;          // fades in all texts
    GameObject* FighterPos = nullptr;       // parent of the hero's model and effect
    GameObject* heroAndFlagsObj = nullptr;  // parent of the hero and his flags; grows as he steps forward
    std::vector<Flag*> flags;

    static GetHeroDisplay* Build(Layout& ui, HallGate* gate);

    void Init();
    void Show(int fighterID, bool isRepeat, Handler<> onConfirm);
    void Hide();

private:
    void PlayEntrance(const FighterConfig& config);
    void OnEffectEnd();
    void OnConfirm();

    Ref<EffectController> getHeroEffect;
    Ref<DisplayFighter> newFighter;
    Handler<> onConfirmBtn;
};
