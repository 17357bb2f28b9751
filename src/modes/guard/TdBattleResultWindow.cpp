/*
 * Builds the window for the result of a guard battle and fills it for one battle. The template
 * creates the sky, the text and eight award slots, and Show relies on them being in place. A click
 * runs the confirm callback only once the sky's opening has finished, so earlier clicks have no
 * effect.
 */
#include "modes/guard/TdBattleResultWindow.h"

#include "app/texts/TextManger.h"
#include "battle/ui/ResultSky.h"
#include "platform/base/Format.h"
#include "player/items/ItemSlots.h"

void TdBattleResultWindow::Show(BattleResult result, const std::vector<NetChangeItemInfo>& awards, int winCnt,
                                std::function<void()> onConfirm) {
    FullScreenWindow::Show();
    OnClick(viewObj, {this, [this, leave = std::move(onConfirm)] {
                          if (sky->IsOpeningFinished()) leave();
                      }});
    const bool isWon = result == BattleResult::Win;
    sky->Begin(isWon);
    std::vector<NetChangeItemInfo> gainedItems;
    // Entries with a change of zero or less get no slot. A list made up of such entries counts as
    // empty below and gets the shortened text.
    std::ranges::copy_if(awards, std::back_inserter(gainedItems),
                         [](const auto& award) { return award.changeNum > 0; });
    contentLb->text = isWon ? TextManger::GuardBattleWin : Format(TextManger::GuardBattleLose, winCnt);
    if (gainedItems.empty()) {  // the second line announces the rewards
        // For a text of one line, find returns npos, and the minimum turns that into the text's
        // own length, so that resize changes nothing.
        contentLb->text.resize(std::min(contentLb->text.find('\n'), contentLb->text.size()));
        if (winCnt > 0) contentLb->text += "\n这些波次今日已领过奖励";
    }
    ShowRows(awardList, gainedItems, [](ItemAwardSlot& slot, const NetChangeItemInfo& award) {
        slot.ShowAward(award.typeId, award.changeNum);
    });
}

static const Template<TdBattleResultWindow> tdBattleResultWindow(
    "Prefabs/UI/TdBattleResultWindow", [](TdBattleResultWindow& window, Layout& ui) {
        ui.FullScreen();
        window.viewObj = ui.At(0, 0, [&] {
            window.sky = ui.Add<ResultSky>(Screen::Full, Screen::Full);
            window.sky->AddFadingText(ui.At(200, 130, [&] {
                window.contentLb = ui.Paragraph(32, 640, 96);
                window.contentLb->alignment = Label::Alignment::Middle;
            }));
            window.sky->AddFadingText(ui.At(200, -10, [&] {
                ui.Table(0, {.gap = 16}, [&] {
                    window.awardList =
                        ui.Repeat(8, [&](int) { return ui.Use<ItemAwardSlot>("Prefabs/UI/ItemAwardSlot"); });
                });
            }));
            window.sky->leaveTip =
                ui.AtEdge(Align::Middle, Align::End, 0, -334, [&] { ui.Text("点击屏幕离开", 20, Theme::TextOnDark); });
        });
        window.viewObj->name = "guardResult";
    });
