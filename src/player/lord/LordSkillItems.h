#pragma once
#include "platform/ui/Ui.h"

struct LordSkillInfo;

// A skill of the lord, with a lock while it is locked and a tooltip while it is pressed.
class LordSkillDisplayItem : public Component {
public:
    // Either icon may be null.
    Sprite* icon = nullptr;
    Sprite* iconLock = nullptr;
    GameObject* toolTipTransform = nullptr;  // anchor of the tooltip; null: the item itself
    Color descColor = Theme::Text;
    Color computedDescColor = Theme::Good;

    void DataBind(std::shared_ptr<LordSkillInfo> info);
    void UpdateDisplay();  // call after a skill may have been unlocked

protected:
    virtual void Display();
    std::shared_ptr<LordSkillInfo> curInfo;

private:
    void PressOnItem(GameObject*, bool pressed);
};

// An active skill with its name and mana cost.
class LordActiveSkillItem : public LordSkillDisplayItem {
public:
    Label* nameLb = nullptr;
    Label* costLb = nullptr;

protected:
    void Display() override;
};
