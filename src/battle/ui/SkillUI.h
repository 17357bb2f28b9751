#pragma once
#include <functional>
#include <string>

#include "platform/scene/Component.h"

class HPBar;
class Sprite;
class Table;

// The button of one skill: large and in light when it can be cast, struck out once its fighter has fallen.
class SkillUI : public Component {
public:
    using OnClickAction = std::function<bool()>;

    void Init(const std::string& iconName, int manaNum, OnClickAction clickHandle, bool isLord, int stage);
    void ShowCanCast(bool value);
    void ShowIsInCD(bool value);
    void ShowCDLeft(float left, float total);
    void ShowFighterDead();  // for good, also to taps
    void DiableClick(bool value) { disableClick = value; }
    void Show() { gameObject->SetActive(true); }
    void Hide() { gameObject->SetActive(false); }

    // By the template
    Sprite* icon = nullptr;
    Sprite* deadIcon = nullptr;
    Sprite* border = nullptr;  // a lord's has none
    std::string borderPrefix;
    Sprite* cdMask = nullptr;
    GameObject* canCastObj = nullptr;
    Table* manaTable = nullptr;
    HPBar* hpBar = nullptr;
    float noCastScale = 0.86f;
    float canCastScale = 1;

private:
    void OnTap(GameObject*);

    OnClickAction OnBtnClick;
    bool disableClick = false;
};
