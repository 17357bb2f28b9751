#pragma once
#include "app/ui/FullScreenWindow.h"
#include "player/LordInfo.h"

class AttrChangeView;
class BeastPainting;
class LordPicture;

// The level-up window: the new level, and a beast if one was unlocked. Created for each level-up and destroyed when
// closed. It waits until windows with rewards are closed.
class LordLvUpWindow : public FullScreenWindow {
public:
    LordPicture* lordPicture = nullptr;
    GameObject* sunObj = nullptr;  // the sun behind the lord
    AttrChangeView* levelChangeView = nullptr;
    AttrChangeView* staminaChangeView = nullptr;
    GameObject* beastObj = nullptr;
    BeastPainting* beastIcon = nullptr;
    Label* beastName = nullptr;
    Label* beastDesc = nullptr;
    TweenPosition* tween = nullptr;

    void Init() override {}  // empty, since the base class's Init hides the window
    using FullScreenWindow::Show;
    void Show(const LordLvUpInfo& preInfo, const LordLvUpInfo& curInfo);
    void Hide() override;

private:
    void OnFrame() override;

    bool m_isLevelUpUnseen = false;  // true until the level-up has been shown
};
