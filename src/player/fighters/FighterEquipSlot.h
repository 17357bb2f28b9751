#pragma once
#include "platform/ui/Ui.h"

class EquipSlotInfo;

// A hero's place for a piece of equipment, with a word on what there is to do about it.
class FighterEquipSlot : public Component {
public:
    static constexpr const char* CanEquip = "plusG";
    static constexpr const char* CantEquip = "plusY";

    Sprite* icon = nullptr;  // pale until the piece is worn
    Sprite* tip = nullptr;
    Sprite* tipGround = nullptr;
    Label* tipLb = nullptr;
    Glow* canEquip = nullptr;
    TweenScale* putOn = nullptr;  // sets the piece into its place

    static FighterEquipSlot* Make(Layout& ui, int position);

    void Show(const std::shared_ptr<EquipSlotInfo>& info);  // hidden for none

private:
    void OnCreate() override;
    void Click(GameObject*);

    std::shared_ptr<EquipSlotInfo> m_info;
};
