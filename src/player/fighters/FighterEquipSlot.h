#pragma once
#include "platform/ui/Ui.h"

class EquipSlotInfo;

// An equipment slot in the hero's window, with a hint if it can be filled.
class FighterEquipSlot : public Component {
public:
    static constexpr const char* CanEquipIcon = "plusG";
    static constexpr const char* CantEquipIcon = "plusY";

    Sprite* icon = nullptr;  // dimmed while the slot is empty
    Sprite* tip = nullptr;
    Sprite* tipBackground = nullptr;
    Label* tipLb = nullptr;
    Glow* canEquipGlow = nullptr;
    TweenScale* equipTween = nullptr;  // played when the slot's item is equipped

    static FighterEquipSlot* Make(Layout& ui, int position);

    void Show(const std::shared_ptr<EquipSlotInfo>& info);  // hides the slot if info is null

private:
    void OnCreate() override;
    void Click();

    std::shared_ptr<EquipSlotInfo> m_info;
};
