#pragma once
#include "app/ui/FullScreenWindow.h"

class ProduceFromWindow;
struct ItemConfig;

// Where a hero's soul stones are won.
class StoneProduceWin : public FullScreenWindow {
public:
    ProduceFromWindow* showStoneWin = nullptr;

    using FullScreenWindow::Show;
    void Show(const ItemConfig* conf);
};
