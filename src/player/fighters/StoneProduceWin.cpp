#include "player/fighters/StoneProduceWin.h"

#include "player/items/ProduceFromWindow.h"

void StoneProduceWin::Show(const ItemConfig* conf) {
    if (!conf) return;
    Show();
    showStoneWin->Show(conf);
}

static const Template<StoneProduceWin> stoneProduceWin("Prefabs/UI/StoneProduceWin",
                                                       [](StoneProduceWin& window, Layout& ui) {
                                                           ui.Window(window, "获得途径", 500, 520);
                                                           window.showStoneWin = ProduceFromWindow::Build(ui);
                                                       });
