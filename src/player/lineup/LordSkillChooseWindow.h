#pragma once
#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Repeater.h"
#include "player/ZhenRongInfo.h"

// A skill of the lord that can be tapped.
class LordSkillItem : public Component {
public:
    using Skill = std::shared_ptr<SkillInfo>;

    Sprite* icon = nullptr;
    Handler<Skill> onTap;

    void Show(const Skill& skill);

private:
    void OnCreate() override;
    Skill m_skill;
};

// One to choose from: it glows while it is chosen.
class LordSkillChooseItem : public LordSkillItem {
public:
    Glow* chosen = nullptr;
};

// A place for one that goes into battle.
class LordSkillInZhenSlot : public LordSkillItem {};

// Chooses the lord's skills for a lineup, two of each kind. Nothing opens it yet: no reply brings the lord any skill.
class LordSkillChooseWindow : public FullScreenWindow {
public:
    struct Kind {
        std::vector<LordSkillInZhenSlot*> slots;
        Repeater<LordSkillChooseItem>* items = nullptr;
        ZhenRongInfo::SkillList chosen;
        Handler<LordSkillItem::Skill> onTap;
    };
    Kind active, passive;
    GameObject* confirmBtn = nullptr;

    void Init() override;
    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<ZhenRongInfo>& lineup);
    void UpdateDisplay() override;

private:
    void Toggle(Kind& kind, const std::shared_ptr<SkillInfo>& skill);
    void OnConfirm(GameObject*);

    std::shared_ptr<ZhenRongInfo> m_lineup;
};
