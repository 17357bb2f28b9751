/*
 * Lets the player redeem a gift code. A press of the button hands the trimmed text and a callback
 * to the SettingManager, and the state in the reply then selects a short tip or a window with the
 * awards. The template at the end builds the dialog and sets codeInput and okBtn; it must have run
 * before Show, which uses codeInput without a null check.
 */
#include "player/settings/ExchangeCodeView.h"

#include "app/texts/SettingText.h"
#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "platform/base/Text.h"
#include "player/UserInfo.h"
#include "player/settings/SettingManager.h"

void ExchangeCodeView::Init() {
    OnClick(okBtn, {this, &ExchangeCodeView::OnOkBtnClick});
    FullScreenWindow::Init();
}

void ExchangeCodeView::Show() {
    // A refused code stays in the field, so it has to be removed before the dialog is shown again.
    codeInput->text.clear();
    FullScreenWindow::Show();
}

void ExchangeCodeView::OnOkBtnClick() {
    // Blank input ends here with a tip and sends no request.
    if (Text::IsBlank(codeInput->text)) {
        SimpleTip::ShowTip(SettingText::ExchangeCodeEmpty);
    } else {
        // Spaces around the code don't matter: " AB12 " is sent as "AB12".
        UserInfo::settingManager->SendExchangeReq(std::string(Text::Trim(codeInput->text)),
                                                  {this, &ExchangeCodeView::OnExchangeDone});
    }
}

void ExchangeCodeView::OnExchangeDone(ExchangeState state, const std::vector<NetChangeItemInfo>& awards) {
    switch (state) {
        // Each refusal returns before the field is cleared, so the player can correct a mistyped
        // code.
        case ExchangeState::HasExchangedInSameBatch: SimpleTip::ShowTip(SettingText::HasExchangedInSameBatch); return;
        case ExchangeState::CodeIsOverDue: SimpleTip::ShowTip(SettingText::ExchangeCodeIsOverDue); return;
        case ExchangeState::CodeNotExist: SimpleTip::ShowTip(SettingText::ExchangeCodeNotExist); return;
        case ExchangeState::Success: break;
        // The state is cast from a number in the reply, so a number without an enumerator, such as
        // 7, ends up here.
        default: SimpleTip::ShowTip(TextManger::DataError); return;
    }
    codeInput->text.clear();  // so that the player can type the next code
    if (awards.empty()) {
        SimpleTip::ShowTip(SettingText::ExchangedSuccess);
    } else {
        MainCityManager::Open<RewardView>(SettingText::ExchangedSuccess, awards);
    }
}

static const Template<ExchangeCodeView> exchangeCodeView("Prefabs/UI/ExchangeCodeView",
                                                         [](ExchangeCodeView& view, Layout& ui) {
                                                             ui.Window(view, "兑换码", 560, 350);
                                                             ui.Space();
                                                             view.codeInput = ui.Input("请输入兑换码", 400, 54);
                                                             view.codeInput->maxLength = 32;
                                                             ui.Space();
                                                             view.okBtn = ui.Button("兑 换", 200, 56);
                                                         });
