#pragma once
#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Repeater.h"

class ZhenRongInfo;
struct JiBanConfig;

// One bond (a bonus for using certain heroes together). Missing heroes are dimmed.
class JiBanItem : public Component {
public:
    Label* NameLb = nullptr;
    Label* DescLb = nullptr;
    Repeater<PieceWidget>* fighters = nullptr;
    Glow* activeGlow = nullptr;

    void Show(const JiBanConfig& config, bool active, const ZhenRongInfo& lineup);
};

// Lists the bonds (bonuses for using certain heroes together) of all heroes in a lineup and in the formation, active
// ones first.
class JiBanView : public FullScreenWindow {
public:
    GameObject* EmptyLb = nullptr;
    List<JiBanItem>* ItemTable = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<ZhenRongInfo>& lineup);
};
