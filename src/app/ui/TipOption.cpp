#include "app/ui/TipOption.h"

Ref<TipOption> TipOption::s_instance;

void TipOption::Init() {
    s_instance = this;
    OnClick(confirmBtn, {this, &TipOption::OnConfirmBtn});
    OnClick(cancelBtn, {this, &TipOption::OnCancelBtn});
    if (!m_placed) confirmBtnPos = confirmBtn->localPosition;
    m_placed = true;
    Hide();
}

void TipOption::ShowTips(const std::string& tips, int z) {
    tipsLabel->text = tips;
    if (z != KeepPlace) viewObj->localPosition.z = static_cast<float>(z);
    viewObj->SetActive(true);
}

void TipOption::Show(const std::string& tips, std::function<void()> confirmAction, std::function<void()> cancelAction,
                     int z) {
    onConfirm = std::move(confirmAction);
    onCancel = std::move(cancelAction);
    confirmBtn->localPosition = confirmBtnPos;
    cancelBtn->SetActive(true);
    ShowTips(tips, z);
}

void TipOption::ShowSingleConfirmBtn(const std::string& tips, std::function<void()> confirmAction, int z) {
    onConfirm = std::move(confirmAction);
    confirmBtn->localPosition = {0, confirmBtnPos.y, confirmBtnPos.z};
    cancelBtn->SetActive(false);
    ShowTips(tips, z);
}

void TipOption::Hide() {
    viewObj->SetActive(false);
}

void TipOption::OnConfirmBtn(GameObject*) {
    // The action may show the dialog again, with other callbacks: it is hidden first.
    const std::function<void()> action = onConfirm;
    Hide();
    if (action) action();
}

void TipOption::OnCancelBtn(GameObject*) {
    const std::function<void()> action = onCancel;
    Hide();
    if (action) action();
}

static const Template<TipOption> tipOption("Prefabs/UI/TipOption", [](TipOption& dialog, Layout& ui) {
    ui.Screen();
    dialog.viewObj =
        ui.Panel(1000, [&] {
              ui.Sprite(1280, 720, Skin::Black)->color = Theme::Shade;
              ClickListener::Of(ui.Last());
              ui.Ground(Skin::Paper, {.width = 560, .height = 300, .padding = 30, .across = Align::Middle}, [&] {
                  dialog.tipsLabel = ui.Paragraph(24, 500, 150);
                  dialog.tipsLabel->alignment = Label::Alignment::Middle;
                  ui.Stack(500, 60, [&] {
                      ui.At(-120, 0, [&] { dialog.cancelBtn = ui.Button("取消", 180, 56, Style::Plain); });
                      ui.At(120, 0, [&] { dialog.confirmBtn = ui.Button("确定", 180, 56); });
                  });
              });
          })->gameObject;
});
