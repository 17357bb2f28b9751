#pragma once

#include "app/ui/ToolTips.h"
#include "player/items/ItemSlots.h"

class StarObj;
struct FighterConfig;
struct MonsterInfo;

// Who an enemy is, in a panel that fades in and out.
class FighterInfoToolTip : public Component {
public:
    Carving* icon = nullptr;
    Label* nameLb = nullptr;
    Label* lvLb = nullptr;
    Label* descLb = nullptr;
    CustomToolTip* toolTip = nullptr;

    void Show(const FighterConfig& config, int lv);
    void Hide() { toolTip->ShowToolTip(false); }
};

// An enemy before the battle: his piece, with his stage as its rim. While it is held it tells more.
class FighterBriefSlot : public Component {
public:
    Carving* icon = nullptr;
    StarObj* starObj = nullptr;
    FighterInfoToolTip* toolTip = nullptr;

    static FighterBriefSlot* Build(Layout& ui, glm::vec2 place, float size);

    void Init(const MonsterInfo& info);
    void Hide() { gameObject->SetActive(false); }

private:
    void OnCreate() override;
    void OnPressed(GameObject*, bool pressed);

    const MonsterInfo* m_info = nullptr;
    const FighterConfig* m_config = nullptr;
};

// What a battle can drop. While it is held it tells more.
class BattleAwardItem : public BaseItemSlot {
    void OnCreate() override;
    void OnPressed(GameObject*, bool pressed);
};
