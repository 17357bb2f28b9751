#include "city/notice/NoticeWindow.h"

#include "app/EventManager.h"
#include "config/ConfigManager.h"
#include "config/texts/TextConfig.h"
#include "platform/services/Device.h"
#include "platform/services/Settings.h"

namespace {

constexpr int titleId = 10000;
constexpr int contentId = 10001;

QQGroup OfficialGroup() {
    return {"官方1群", "官方1群", Settings::Text("communityGroupNumber"), Settings::Text("communityGroupAndroidUrl"),
            Settings::Text("communityGroupIOSUrl")};
}

}  // namespace

void NoticeWindow::OnCreate() {
    viewObj->SetActive(false);
    OnClick(joinQQGroupBtn, {this, &NoticeWindow::ClickOnJoin});
    FullScreenWindow::OnCreate();
}

void NoticeWindow::Show() {
    _qqConfig = OfficialGroup();
    qqNumLabel->text = "官方群号:" + _qqConfig.GroupNum;
    noticeTitleLb->text = ConfigManager::textConfig.GetConfigByID(titleId);
    contentLb->text = ConfigManager::textConfig.GetConfigByID(contentId);
    if (auto* view = contentLb->gameObject->GetAbove<ScrollView>()) view->ResetPosition();
    FullScreenWindow::Show();
}

void NoticeWindow::Hide() {
    if (IsShown()) EventManager::QueueSimpleEvent(CustomEventType::CloseNoticeWindow);
    FullScreenWindow::Hide();
}

void NoticeWindow::ClickOnJoin(GameObject*) {
    if (!_qqConfig.AndroidUrl.empty()) Device::OpenAddress(_qqConfig.AndroidUrl);
}

static const Template<NoticeWindow> notice("Prefabs/UI/NoticeWindow", [](NoticeWindow& window, Layout& ui) {
    window.noticeTitleLb = ui.Window(window, "游戏公告", 760, 520);
    ui.Scroll([&] { window.contentLb = ui.Paragraph(21); });
    ui.Row([&] {
        window.qqNumLabel = ui.Label(20, Theme::Soft);
        window.joinQQGroupBtn = ui.Button("加入群聊", 150, 48, Style::Jade);
    });
});
