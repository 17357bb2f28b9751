/*
 * Keeps a button's state and its look together, through a hook of the subclass or by activating
 * one of two objects and deactivating the other.
 */
#include "app/ui/Buttons.h"

#include "app/ui/TipPool.h"

void StateBtn::SetCurState(BtnState state) {
    _state = state;
    if (state == BtnState::Enable) {
        ShowEnable();
    } else {
        ShowDisable();
    }
}

void StateChangeBtn::Set(bool value) {
    isEnable = value;
    if (btnNomal) btnNomal->SetActive(value);
    if (btnDisable) btnDisable->SetActive(!value);
}

void NotOpenBtn::OnStart() {
    AddClick(gameObject, {this, [] { SimpleTip::ShowTip("该功能暂未开放!"); }});
}
