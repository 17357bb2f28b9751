#pragma once
#include "platform/ui/Ui.h"
#include "skills/SkillInfo.h"

class FighterInfo;
class Requirements;

// One skill of a hero, with the price of its next level or its unlock condition.
class FighterSkillInfoItem : public Component {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* lvLb = nullptr;  // the skill's level, or its unlock condition
    GameObject* lockObj = nullptr;
    GameObject* unLockObj = nullptr;
    Button* upSprite = nullptr;
    Amount* goldLb = nullptr;
    TweenScale* upSkillEffect = nullptr;
    FloatingText* upSkillHud = nullptr;

    // The special skill has a larger icon.
    static FighterSkillInfoItem* Make(Layout& ui, int number, bool isSpecial);

    // Hides the item if the hero has no skill in this slot.
    void Show(const std::shared_ptr<FighterInfo>& owner, SkillSlotType slot);

private:
    void OnCreate() override;
    void OnPressInfo(GameObject*, bool press);
    void OnUpBtn();
    void OnUpSkill(const SkillInfo& skill);
    std::string GetToolTipString() const;
    Requirements UpgradeRequirements() const;

    std::shared_ptr<SkillInfo> m_info;
    std::shared_ptr<FighterInfo> m_owner;
};

// The page with a hero's skills and the player's skill points.
class FighterSkillInfoWindow : public Component {
public:
    Label* pointLabel = nullptr;
    GameObject* buyBtn = nullptr;
    std::vector<FighterSkillInfoItem*> items;

    static FighterSkillInfoWindow* Make(Layout& ui);

    void Show(const std::shared_ptr<FighterInfo>& info);
    void Hide();

private:
    void OnCreate() override;
    void UpdatePointInfo();
    void UpdateDisplay();
    Routine CountDown();
    void OnBuyBtn();
    void OnConfirm();

    std::shared_ptr<FighterInfo> m_info;
    RoutineHandle m_skillPointCountdown;
};
