#pragma once
#include <functional>
#include <string>

#include "platform/scene/Component.h"

class HPBar;
class Sprite;
class Table;

// The button of a skill. It is larger and glows when the skill can be cast, and is crossed out after the fighter's
// death.
class SkillUI : public Component {
public:
    using OnClickAction = std::function<bool()>;

    void Init(const std::string& iconName, int manaNum, OnClickAction clickHandle, bool isLord, int stage);
    void ShowCanCast(bool value);
    void ShowIsInCD(bool value);
    void ShowCDLeft(float remainingSeconds, float total);
    void ShowFighterDead();  // disables taps as well; can't be undone
    void DiableClick(bool value) { disableClick = value; }
    void Show() { gameObject->SetActive(true); }
    void Hide() { gameObject->SetActive(false); }

    // Set by the widget template.
    Sprite* icon = nullptr;
    Sprite* deadIcon = nullptr;
    Sprite* border = nullptr;  // null for a lord's skill
    std::string borderPrefix;
    Sprite* cdMask = nullptr;
    GameObject* canCastObj = nullptr;
    Table* manaTable = nullptr;
    HPBar* hpBar = nullptr;
    float noCastScale = 0.86f;
    float canCastScale = 1;

private:
    void OnTap();

    OnClickAction OnBtnClick;
    bool disableClick = false;
};
