#include "login/payment/VipDescWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "config/ConfigManager.h"
#include "config/economy/VipConfig.h"
#include "config/texts/TextConfig.h"
#include "login/payment/ChargeMgr.h"
#include "player/UserInfo.h"

void VipDescWindow::Init() {
    OnClick(preBtn, {this, [this](GameObject*) { Turn(-1); }});
    OnClick(nextBtn, {this, [this](GameObject*) { Turn(1); }});
}

void VipDescWindow::Show(int curVipLv) {
    _vipLv = std::clamp(curVipLv, VipConfig::VipLvMin, VipConfig::VipLvMax);
    gameObject->SetActive(true);
    UpdateDisplay();
}

void VipDescWindow::Turn(int step) {
    Show(_vipLv + step);
}

void VipDescWindow::UpdateDisplay() {
    preBtn->Get<Widget>()->enabled = _vipLv > VipConfig::VipLvMin;
    nextBtn->Get<Widget>()->enabled = _vipLv < VipConfig::VipLvMax;
    const VipConfig* config = ConfigManager::vipConfig.GetConfigByID(_vipLv);
    if (!config) return;
    vipIcon->name = "V" + std::to_string(config->lv);
    nameLb->text = EngineUtils::GetVipLvStr(config->lv);
    descLb->text = ConfigManager::textConfig.GetConfigByID(config->descId);
    ownMark->SetActive(_vipLv == UserInfo::chargeMgr->VipLv);
}

VipDescWindow* VipDescWindow::Build(Layout& ui, float width, float height) {
    VipDescWindow* page = nullptr;
    ui.Row({.width = width, .height = height, .gap = 20, .align = Align::Between}, [&] {
        page = ui.Here()->Add<VipDescWindow>();
        page->preBtn = ui.SpriteButton(40, 60, Skin::ArrowLeft);
        ui.Name("preVipBtn");
        ui.Card({.width = width - 160, .height = height - 20, .padding = 30}, [&] {
            ui.Row({.gap = 50, .fill = true}, [&] {
                ui.Column({.width = 190, .gap = 14, .across = Align::Middle}, [&] {
                    page->vipIcon = ui.Sprite(150, 150);
                    page->nameLb = ui.Label(32, 190, Theme::Cost);
                    ui.Stack(190, 30, [&] { page->ownMark = ui.Text("当前等级", 20, Theme::Good)->gameObject; });
                });
                page->descLb = ui.Paragraph(27, width - 490, 260);
            });
        });
        page->nextBtn = ui.SpriteButton(40, 60, Skin::ArrowRight);
        ui.Name("nextVipBtn");
    });
    return page;
}
