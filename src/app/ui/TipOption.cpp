/*
 * Shows a dialog and runs the callback that belongs to the tapped button. Show and
 * ShowSingleConfirmBtn store their callbacks and share ShowTips for the display; both buttons end
 * in CloseAndRun, which closes the dialog before the callback runs. Dialogs opened by Ask or
 * ShowMessage are destroyed after the answer, while others are only hidden and can be shown again.
 */
#include "app/ui/TipOption.h"

#include "app/ui/UIManager.h"

Ref<TipOption> TipOption::s_instance;

void TipOption::Init() {
    s_instance = this;
    OnClick(confirmBtn, {this, &TipOption::OnConfirmBtn});
    OnClick(cancelBtn, {this, &TipOption::OnCancelBtn});
    Hide();
}

void TipOption::ShowTips(const std::string& tips, int z) {
    tipsLabel->text = tips;
    if (z != KeepDepth) viewObj->localPosition.z = static_cast<float>(z);
    UIManager::BringToFront(panel);
    if (TextInput* input = TextInput::Focused()) input->SetFocus(false);  // the player would type behind the dialog
    viewObj->SetActive(true);
}

void TipOption::Show(const std::string& tips, std::function<void()> confirmAction, std::function<void()> cancelAction,
                     int z) {
    onConfirm = std::move(confirmAction);
    onCancel = std::move(cancelAction);
    // An earlier ShowSingleConfirmBtn may have hidden the button.
    cancelBtn->SetActive(true);
    ShowTips(tips, z);
}

void TipOption::ShowSingleConfirmBtn(const std::string& tips, std::function<void()> confirmAction, int z) {
    onConfirm = std::move(confirmAction);
    cancelBtn->SetActive(false);
    ShowTips(tips, z);
}

void TipOption::Hide() {
    viewObj->SetActive(false);
}

void TipOption::OnConfirmBtn() {
    CloseAndRun(onConfirm);
}
void TipOption::OnCancelBtn() {
    CloseAndRun(onCancel);
}

// Hides the dialog first, since the action may show it again with other callbacks.
void TipOption::CloseAndRun(std::function<void()> action) {
    // The action is a copy, so it stays valid while it runs, even if Show replaces onConfirm or
    // the dialog is destroyed.
    m_isTemporary ? Destroy(gameObject) : Hide();
    if (action) action();
}

void TipOption::Ask(const std::string& tips, std::function<void()> confirmAction, std::function<void()> cancelAction) {
    TipOption* dialog = UIManager::GetTipOption();
    // Without a dialog the question is dropped and neither callback runs.
    if (!dialog) return;
    dialog->m_isTemporary = true;
    dialog->Show(tips, std::move(confirmAction), std::move(cancelAction));
}

void TipOption::ShowMessage(const std::string& tips, std::function<void()> confirmAction) {
    TipOption* dialog = UIManager::GetTipOption();
    if (!dialog) return;
    dialog->m_isTemporary = true;
    dialog->ShowSingleConfirmBtn(tips, std::move(confirmAction));
}

// Init attaches handlers to both buttons and hides viewObj, so these fields have to be filled
// before it runs.
static const Template<TipOption> tipOption("Prefabs/UI/TipOption", [](TipOption& dialog, Layout& ui) {
    ui.FullScreen();
    dialog.panel = ui.Panel(0, [&] {
        dialog.viewObj = ui.Sheet({.width = 560, .gap = 40, .padding = 40}, [&] {
            dialog.tipsLabel = ui.Label(24, 500);
            dialog.tipsLabel->maxLines = 0;
            ui.Row({.gap = 40}, [&] {
                dialog.cancelBtn = ui.Button("取消", 180, 56, Style::Plain);
                dialog.confirmBtn = ui.Button("确定", 180, 56);
            });
        });
    });
});
