/*
 * Registers two templates, a card and a window with tabs and a scrolling table, whose builders
 * create the widgets and store pointers to them in the component. The table starts without cards;
 * whoever creates the window adds them.
 */
#include "platform/ui/SampleWindow.h"

static const Template<SampleCard> card("Test/SampleCard", [](SampleCard& item, Layout& ui) {
    ui.Card(190, 186);
    item.edge = ui.TopEdgeLine(Theme::Bad);
    ui.Row([&] {
        item.icon = ui.Sprite(72, 72);
        ui.Column([&] {
            item.nameLb = ui.Label(22);
            item.lvLb = ui.Label(16, Theme::SecondaryText);
        });
    });
    item.stars = ui.Stars<SampleStars>(5);
    item.bar = ui.Bar(0, 10);
    ui.Row({.gap = 4}, [&] { item.equips = ui.Repeat(6, [&](int) { return ui.Sprite(23, 23, Skin::Slot); }); });
});

static const Template<SampleWindow> window("Test/SampleWindow", [](SampleWindow& window, Layout& ui) {
    window.title = ui.Window(window, "武将", 980, 520);
    ui.Row({.gap = 22, .crossAlign = Align::Start, .fill = true}, [&] {
        ui.Column({.gap = 14}, [&] {
            for (const char* text : {"全部", "前排", "中排", "后排"}) window.tabs.push_back(ui.Tab(text));
        });
        // Four cards of 190 units with three gaps of 16 need 808 units beside the tabs.
        window.scroll = ui.Scroll([&] { window.table = ui.Table(4, {.gap = 16}); });
    });
});
