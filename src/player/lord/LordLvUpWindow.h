#pragma once
#include "app/ui/FullScreenWindow.h"
#include "player/LordInfo.h"

class AttrChangeView;
class BeastPainting;
class LordPicture;

// The lord rises before the sun: his new level, and the beast that it brings. Made for each level-up, gone when it is
// closed. What was won with it is looked at before.
class LordLvUpWindow : public FullScreenWindow {
public:
    LordPicture* lord = nullptr;
    GameObject* sunObj = nullptr;  // with him before it
    AttrChangeView* lv = nullptr;
    AttrChangeView* strength = nullptr;
    GameObject* beastObj = nullptr;
    BeastPainting* beastIcon = nullptr;
    Label* beastName = nullptr;
    Label* beastDesc = nullptr;
    TweenPosition* tween = nullptr;

    void Init() override {}  // it is shown without being asked to
    using FullScreenWindow::Show;
    void Show(const LordLvUpInfo& preInfo, const LordLvUpInfo& curInfo);
    void Hide() override;

private:
    void OnFrame() override;

    bool m_isNews = false;  // not yet told
};
