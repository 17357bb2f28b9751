#include "player/settings/ExchangeCodeView.h"

#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "player/UserInfo.h"
#include "player/settings/SettingManager.h"

void ExchangeCodeView::Init() {
    OnClick(okBtn, {this, &ExchangeCodeView::OnOkBtnClick});
    FullScreenWindow::Init();
}

void ExchangeCodeView::Show() {
    codeInput->text.clear();
    FullScreenWindow::Show();
}

void ExchangeCodeView::OnOkBtnClick(GameObject*) {
    if (codeInput->text.empty()) {
        SimpleTip::ShowTip("兑换码不能为空");
    } else {
        UserInfo::settingManager->SendExchangeReq(codeInput->text, {this, &ExchangeCodeView::OnExchangeDone});
    }
}

void ExchangeCodeView::OnExchangeDone(ExchangeState state, const std::vector<NetChangeItemInfo>& awards) {
    constexpr const char* Done = "兑换成功,请到背包中查询物品";
    switch (state) {
        case ExchangeState::HasExchangedInSameBatch: SimpleTip::ShowTip("您已兑换过,不能再次兑换"); return;
        case ExchangeState::CodeIsOverDue: SimpleTip::ShowTip("兑换码已失效"); return;
        case ExchangeState::CodeNotExist: SimpleTip::ShowTip("兑换码不存在或已被使用"); return;
        case ExchangeState::Success: break;
    }
    codeInput->text.clear();  // for the next one
    if (awards.empty()) {
        SimpleTip::ShowTip(Done);
    } else {
        MainCityManager::Open<RewardView>(Done, awards);
    }
}

static const Template<ExchangeCodeView> exchangeCodeView("Prefabs/UI/ExchangeCodeView",
                                                         [](ExchangeCodeView& view, Layout& ui) {
                                                             ui.Window(view, "兑换码", 560, 350);
                                                             ui.Space();
                                                             view.codeInput = ui.Input("请输入兑换码", 400, 54);
                                                             view.codeInput->limit = 32;
                                                             ui.Space();
                                                             view.okBtn = ui.Button("兑 换", 200, 56);
                                                         });
