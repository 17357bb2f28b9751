/*
 * Builds a tab row, a close button and the pages below them at the end edge, and hands the close
 * button to the window.
 */
#include "app/ui/SideSheet.h"

#include "app/ui/FullScreenWindow.h"
#include "app/ui/TagMenu.h"

TagMenu* SideSheet::Build(Layout& ui, FullScreenWindow& window, const std::vector<std::string>& tabs,
                          const Layout::Build& pages) {
    TagMenu* menu = nullptr;
    ui.AtEdge(Align::End, Align::Middle, 392, 0, [&] {
        // The 48 extra are the padding of 24 on both sides. Vertically, 24 + 52 + 14 + 560 + 24 =
        // 674 fit into 680.
        ui.Background(Skin::Paper, {.width = Width + 48, .height = 680, .gap = 14, .padding = 24}, [&] {
            ClickListener::Of(ui.Here());  // blocks taps on widgets behind the sheet
            ui.Row({.width = Width, .height = 52, .gap = 8}, [&] {
                menu = TagMenu::Build(ui, tabs, 130, 52);
                ui.Space();
                window.closeBtn = ui.CloseButton(44);
            });
            ui.Stack(Width, Height, pages);
        });
    });
    return menu;
}
