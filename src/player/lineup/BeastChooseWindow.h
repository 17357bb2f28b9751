#pragma once
#include "app/ui/FullScreenWindow.h"

class BeastInfo;
class BeastPainting;
class ZhenRongInfo;

// The background of a beast's card. A sun rises behind the selected beast.
class BeastLandscape : public Widget {
public:
    bool isSelected = false;
    bool hasShadow = false;  // true for beasts that stand on the ground

    void Draw(Painter& painter) override;

private:
    void PaintHills();
    Mesh m_hills;
    Color m_paintedColor{0, 0, 0, 0};
    bool m_isPaintedAsSelected = false;
};

// One beast to choose from; a silhouette while it is locked.
class BeastChooseItem : public Component {
public:
    BeastLandscape* landscape = nullptr;
    BeastPainting* painting = nullptr;
    VerticalText* nameLb = nullptr;
    Label* levelOrLockReasonLb = nullptr;
    Glow* highlightObj = nullptr;

    void Show(const BeastInfo& beast, bool isSelected);
};

// Chooses the beast for a lineup.
class BeastChooseWindow : public FullScreenWindow {
public:
    List<BeastChooseItem>* itemList = nullptr;

    using FullScreenWindow::Init;
    using FullScreenWindow::Show;
    void Init(Handler<> onChange);
    void Show(const std::shared_ptr<ZhenRongInfo>& lineup);
    void UpdateDisplay() override;

private:
    void ChooseBeast(const BeastInfo& beast);

    std::shared_ptr<ZhenRongInfo> info;
    Handler<> onBeastChange;
};
