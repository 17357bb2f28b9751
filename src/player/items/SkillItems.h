#pragma once
#include "platform/ui/Ui.h"

struct SkillConfig;
struct SkillInfo;

// A skill's icon with a tooltip while it is pressed.
class BaseSkillItem : public Component {
public:
    Color descColor = Theme::Text;
    Color computedDescColor = Theme::Good;
    GameObject* toolTipTransform = nullptr;  // anchor of the tooltip; null: the widget itself
    Sprite* icon = nullptr;
    Sprite* lockIcon = nullptr;  // shown instead of the icon while the skill is locked; may be null

    static BaseSkillItem* Make(Layout& ui, float size);  // creates the item, with a second icon for locked skills
    // Adds both icons of a skill to the current template: the normal one, and a dimmed one with a lock.
    static void BuildIcons(Layout& ui, float size, Sprite*& icon, Sprite*& lockIcon);

    void DataBind(const std::shared_ptr<SkillInfo>& info);  // hides the item if info is null
    void Hide() { gameObject->SetActive(false); }
    void SetAddTip(const std::string& tip) { addTip = tip; }  // text after the skill's name

    virtual std::string GetToolTipString() const;

protected:
    void OnCreate() override;

    std::shared_ptr<SkillInfo> m_info;

private:
    void PressOnItem(GameObject*, bool pressed);
    std::string addTip;
};

// A skill with its name and description.
class SkillDescItem : public Component {
public:
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    Sprite* icon = nullptr;

    void Show(const SkillConfig* config);  // does nothing if config is null
    void Hide() { gameObject->SetActive(false); }
};
