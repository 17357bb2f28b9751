/*
 * Shows where an item can be obtained by passing its config on to a list built into this window;
 * without a config the window doesn't open.
 */
#include "player/fighters/StoneProduceWin.h"

#include "app/texts/TextManger.h"
#include "player/items/ProduceFromWindow.h"

void StoneProduceWin::Show(const ItemConfig* conf) {
    if (!conf) return;
    Show();
    showStoneWin->Show(conf);
}

static const Template<StoneProduceWin> stoneProduceWin("Prefabs/UI/StoneProduceWin",
                                                       [](StoneProduceWin& window, Layout& ui) {
                                                           ui.Window(window, TextManger::btn_getFrom, 500, 520);
                                                           // Show fills the list through this pointer, so it is
                                                           // set while the window is built.
                                                           window.showStoneWin = ProduceFromWindow::Build(ui);
                                                       });
