#pragma once
#include "app/ui/FullScreenWindow.h"

class AttrDisplay;
class CompoundWindow;
class EquipSlotInfo;

// A piece of equipment that a hero can wear: what it brings, and how to come by it.
class FighterEquipDetailWindow : public FullScreenWindow {
public:
    Sprite* icon = nullptr;
    Label* name_lb = nullptr;
    Label* desc_lb = nullptr;
    Label* tip_lb = nullptr;
    Label* ownNum_lb = nullptr;
    GameObject* customBtn = nullptr;
    AttrDisplay* attrDipslay = nullptr;
    Glow* canEquip = nullptr;
    TweenPosition* detailTween = nullptr;  // makes room beside it
    CompoundWindow* compoundWindow = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<EquipSlotInfo>& equipInfo);
    void UpdateDisplay() override;
    void Init() override;
    void Hide() override;
    void OnLeaveMainCity() override;
    // The player goes to a battle for it: this window opens again when he returns.
    void JumpToBattle();

private:
    enum class BtnState { Return, Equip, ShowCompound, ShowProduceFrom };

    void CloseSources();
    void OnCustomBtn(GameObject*);
    void OnEquipSuccess();
    void OnItemChange(BaseEventBody& info);

    std::shared_ptr<EquipSlotInfo> curEquipInfo;
    BtnState customBtnState{};
};
