#pragma once

#include "app/ui/ToolTips.h"
#include "player/items/ItemSlots.h"

class StarObj;
struct FighterConfig;
struct MonsterInfo;

// A tooltip about an enemy.
class FighterInfoToolTip : public Component {
public:
    PieceWidget* icon = nullptr;
    Label* nameLb = nullptr;
    Label* lvLb = nullptr;
    Label* descLb = nullptr;
    CustomToolTip* toolTip = nullptr;

    void Show(const FighterConfig& config, int lv, const GameObject* position);  // beside this object
    void Hide() { toolTip->ShowToolTip(false); }
};

// An enemy, drawn as a game piece, in the window before a battle. Shows a tooltip while it is pressed.
class FighterBriefSlot : public Component {
public:
    PieceWidget* icon = nullptr;
    StarObj* starObj = nullptr;
    FighterInfoToolTip* toolTip = nullptr;

    static FighterBriefSlot* Build(Layout& ui, glm::vec2 position, float size);

    void Init(const MonsterInfo& info);
    void Hide() { gameObject->SetActive(false); }

private:
    void OnCreate() override;
    void OnPressChange(GameObject*, bool pressed);

    const MonsterInfo* m_info = nullptr;
    const FighterConfig* m_config = nullptr;
};

// A possible drop of the battle, with a tooltip while it is pressed.
class BattleAwardItem : public BaseItemSlot {
    void OnCreate() override;
    void OnPressChange(GameObject*, bool pressed);
};
