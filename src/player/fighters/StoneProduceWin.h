#pragma once
#include "app/ui/FullScreenWindow.h"

class ProduceFromWindow;
struct ItemConfig;

// Lists the battles that drop a hero's soul stones.
class StoneProduceWin : public FullScreenWindow {
public:
    ProduceFromWindow* showStoneWin = nullptr;

    using FullScreenWindow::Show;
    void Show(const ItemConfig* conf);
};
