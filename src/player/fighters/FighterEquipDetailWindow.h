#pragma once
#include "app/ui/FullScreenWindow.h"

class AttrDisplay;
class CompoundWindow;
class EquipSlotInfo;

// A piece of hero equipment: its attributes, and how to get it.
class FighterEquipDetailWindow : public FullScreenWindow {
public:
    Sprite* icon = nullptr;
    Label* name_lb = nullptr;
    Label* desc_lb = nullptr;
    Label* tip_lb = nullptr;
    Label* ownNum_lb = nullptr;
    GameObject* customBtn = nullptr;
    AttrDisplay* attrDipslay = nullptr;
    Glow* canEquipGlow = nullptr;
    TweenPosition* detailTween = nullptr;  // moves the panel aside for the crafting window
    CompoundWindow* compoundWindow = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<EquipSlotInfo>& equipInfo);
    void UpdateDisplay() override;
    void Init() override;
    void Hide() override;
    void OnLeaveMainCity() override;
    // Goes to a battle that drops the item; this window opens again when the player returns.
    void JumpToBattle();

private:
    enum class BtnState { Return, Equip, ShowCompound, ShowProduceFrom };

    void CloseCompoundWindow();
    void OnCustomBtn();
    void OnEquipSuccess();
    void OnItemChange(BaseEventBody& info);

    std::shared_ptr<EquipSlotInfo> curEquipInfo;
    BtnState customBtnState{};
};
