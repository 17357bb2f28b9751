#pragma once
#include "platform/ui/Ui.h"
#include "skills/SkillInfo.h"

class BaseEventBody;
class FighterInfo;

// A skill of a hero, with what its next level costs or what unlocks it.
class FighterSkillInfoItem : public Component {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* lvLb = nullptr;  // its level, or what unlocks it
    GameObject* lockObj = nullptr;
    GameObject* unLockObj = nullptr;
    Button* upSprite = nullptr;
    Amount* goldLb = nullptr;
    TweenScale* upSkillEffect = nullptr;
    FloatingText* upSkillHud = nullptr;

    // The hero's special skill stands out.
    static FighterSkillInfoItem* Make(Layout& ui, int number, bool isSpecial);

    void Show(const std::shared_ptr<FighterInfo>& owner, SkillSlotType slot);  // hidden if he has no skill there

private:
    void OnCreate() override;
    void OnPressInfo(GameObject*, bool press);
    void OnUpBtn(GameObject*);
    void OnUpSkill(const SkillInfo& skill);
    std::string GetToolTipString() const;

    std::shared_ptr<SkillInfo> m_info;
    std::shared_ptr<FighterInfo> m_owner;
};

// The page of a hero's skills, and of the points that raising them takes.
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
    void OnChange(BaseEventBody&) { UpdateDisplay(); }
    void UpdatePointInfo();
    void UpdateDisplay();
    Routine CountDown();
    void OnBuyBtn(GameObject*);
    void OnConfirm();

    std::shared_ptr<FighterInfo> m_info;
    RoutineHandle m_countDown;
};
