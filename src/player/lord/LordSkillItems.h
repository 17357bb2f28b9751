#pragma once
#include "platform/ui/Ui.h"

struct LordSkillInfo;

// A skill of the lord: its picture, and a lock on it while it is locked. Pressing it tells what it does.
class LordSkillDisplayItem : public Component {
public:
    // Either may be absent: then nothing is shown in that case.
    Sprite* icon = nullptr;
    Sprite* iconLock = nullptr;
    GameObject* toolTipTransform = nullptr;  // where the tip appears; the item itself when unset
    Color descColor = Theme::Text;
    Color computedDescColor = Theme::Good;

    void DataBind(std::shared_ptr<LordSkillInfo> info);
    void UpdateDisplay();  // after the lord has changed

protected:
    virtual void Display();
    std::shared_ptr<LordSkillInfo> curInfo;

private:
    void PressOnItem(GameObject*, bool pressed);
};

// An active one, with its name and its cost.
class LordActiveSkillItem : public LordSkillDisplayItem {
public:
    Label* nameLb = nullptr;
    Label* costLb = nullptr;

protected:
    void Display() override;
};
