#pragma once
#include "app/ui/FullScreenWindow.h"
#include "player/LordInfo.h"

class BeastPainting;

// Tells of the lord's new level and of the beast that it brings. Made for each level-up, gone when it is closed.
class LordLvUpWindow : public FullScreenWindow {
public:
    Picture* LordIcon = nullptr;
    Label* newLv = nullptr;
    Label* newStrength = nullptr;
    GameObject* beastObj = nullptr;
    BeastPainting* beastIcon = nullptr;
    Label* beastName = nullptr;
    Label* beastDesc = nullptr;
    TweenScale* tween = nullptr;

    void Init() override {}  // it is shown as soon as it is made
    using FullScreenWindow::Show;
    void Show(const LordLvUpInfo& preInfo, const LordLvUpInfo& curInfo);
    void Hide() override;
};
