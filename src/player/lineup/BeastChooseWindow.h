#pragma once
#include "app/ui/FullScreenWindow.h"

class BeastInfo;
class ZhenRongInfo;

// One of the lord's beasts, as a sun that is still dark while the beast is locked.
class BeastChooseItem : public Component {
public:
    Sprite* sun = nullptr;
    Label* icon = nullptr;
    UprightText* nameLb = nullptr;
    Label* stateLb = nullptr;
    Glow* highlightObj = nullptr;

    void Show(const BeastInfo& beast, bool isChosen);
};

// Chooses the beast that goes with a lineup.
class BeastChooseWindow : public FullScreenWindow {
public:
    List<BeastChooseItem>* itemList = nullptr;

    using FullScreenWindow::Init;
    using FullScreenWindow::Show;
    void Init(Handler<> onChange);
    void Show(const std::shared_ptr<ZhenRongInfo>& lineup);

private:
    void UpdateDisplay();
    void ChooseBeast(const BeastInfo& beast);

    std::shared_ptr<ZhenRongInfo> info;
    Handler<> onBeastChange;
};
