#pragma once
#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Repeater.h"

class ZhenRongInfo;
struct JiBanConfig;

// A bond with its heroes: those who are missing are pale.
class JiBanItem : public Component {
public:
    Label* NameLb = nullptr;
    Label* DescLb = nullptr;
    Repeater<Carving>* fighters = nullptr;
    Glow* light = nullptr;

    void Show(const JiBanConfig& config, bool active, const ZhenRongInfo& lineup);
};

// The bonds that the heroes of a lineup and of the formation take part in, active ones first.
class JiBanView : public FullScreenWindow {
public:
    GameObject* EmptyLb = nullptr;
    List<JiBanItem>* ItemTable = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<ZhenRongInfo>& lineup);
};
