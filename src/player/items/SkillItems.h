#pragma once
#include "platform/ui/Ui.h"

struct SkillConfig;
struct SkillInfo;

// A skill's picture, which tells all of it while it is pressed.
class BaseSkillItem : public Component {
public:
    Color descColor = Theme::Text;
    Color computedDescColor = Theme::Good;
    GameObject* toolTipTransform = nullptr;  // where the tip appears; the widget itself when unset
    Sprite* icon = nullptr;
    Sprite* lockIcon = nullptr;  // shown instead while the skill is locked; may be absent

    static BaseSkillItem* Make(Layout& ui, float size);  // one that may be locked
    // The two pictures of a skill in what is being filled: as it is, and dull with a lock.
    static void BuildIcons(Layout& ui, float size, Sprite*& icon, Sprite*& lockIcon);

    void DataBind(const std::shared_ptr<SkillInfo>& info);  // hidden for none
    void Hide() { gameObject->SetActive(false); }
    void SetAddTip(const std::string& tip) { addTip = tip; }  // behind the name

    virtual std::string GetToolTipString() const;

protected:
    void OnCreate() override;

    std::shared_ptr<SkillInfo> m_info;

private:
    void PressOnItem(GameObject*, bool pressed);
    std::string addTip;
};

// A skill with its name and what it does.
class SkillDescItem : public Component {
public:
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    Sprite* icon = nullptr;

    void Show(const SkillConfig* config);  // nothing changes for none
    void Hide() { gameObject->SetActive(false); }
};
