/*
 * Keeps the callback given to Show until the button is tapped, then runs it and hides the panel.
 */
#include "city/lottery/GetHeroUI.h"

void GetHeroUI::OnCreate() {
    OnClick(confirmBtn, {this, &GetHeroUI::OnConfirm});
}

void GetHeroUI::Show(Handler<> onConfirm) {
    onConfirmAction = std::move(onConfirm);
    gameObject->SetActive(true);
}

void GetHeroUI::OnConfirm() {
    onConfirmAction();
    // Comes after the callback, which therefore still finds the panel active.
    gameObject->SetActive(false);
}

static const Template<GetHeroUI> getHeroUI("Prefabs/UI/GetHeroUI", [](GetHeroUI& view, Layout& ui) {
    ui.Background(Skin::Paper, {.width = 360, .height = 140, .align = Align::Middle, .crossAlign = Align::Middle},
                  [&] { view.confirmBtn = ui.Button("收入麾下", 230, 70); });
});
