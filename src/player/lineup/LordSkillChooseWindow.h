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

// A skill to choose from; selected ones glow.
class LordSkillChooseItem : public LordSkillItem {
public:
    Glow* selectionGlow = nullptr;
};

// A slot for a selected skill.
class LordSkillInZhenSlot : public LordSkillItem {};

// Chooses the lord's skills for a lineup, two of each kind. Nothing opens it yet, since the server doesn't send the
// lord's skills.
class LordSkillChooseWindow : public FullScreenWindow {
public:
    struct SkillSection {
        std::vector<LordSkillInZhenSlot*> slots;
        Repeater<LordSkillChooseItem>* items = nullptr;
        ZhenRongInfo::SkillList chosenSkills;
        Handler<LordSkillItem::Skill> onTap;
    };
    SkillSection active, passive;
    GameObject* confirmBtn = nullptr;

    void Init() override;
    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<ZhenRongInfo>& lineup);
    void UpdateDisplay() override;

private:
    void ToggleSkill(SkillSection& section, const std::shared_ptr<SkillInfo>& skill);
    void OnConfirm();

    std::shared_ptr<ZhenRongInfo> m_lineup;
};
