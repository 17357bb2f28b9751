#pragma once
#include <vector>

#include "app/EventManager.h"

class HPBar;
class Lord;
class Sprite;
class TimeRing;
class Tween;

// The panel of the player's lord: his portrait, which is also the way into his beast's form, its time as a ring around
// it, his health, and the beast's skills while he has its form.
class LordUI : public Component {
public:
    void Init(Lord* bindLord);

    // By the template
    Sprite* lordIcon = nullptr;
    Sprite* godIcon = nullptr;
    Sprite* deadIcon = nullptr;
    HPBar* hpBar = nullptr;
    TimeRing* cdBar = nullptr;  // fills until he can transform again
    TimeRing* transDurationBar = nullptr;
    GameObject* bigSkillUIPos = nullptr;  // where the buttons of the skills hang
    GameObject* smallSkillUIPos = nullptr;
    std::vector<Tween*> skillUITween;  // bring the buttons in
    Sprite* transformBtn = nullptr;
    Tween* startTransformEffect = nullptr;
    GameObject* inTransformEffect = nullptr;

private:
    void OnCreate() override;
    void Release();
    void IconShowUpdateDisplay();
    void OnCanTransformChange(bool) { IconShowUpdateDisplay(); }
    void OnInTransformChange(bool value);
    void OnTweenEnd() { ShowSkills(false); }
    void OnCdChange(float left, float total);
    void OnDurationChange(float left, float total);
    void OnTransform(GameObject*);
    void OnSkillLock(BaseEventBody&);
    void OnReallyDead(BaseEventBody& info);
    void ShowSkills(bool value);

    Lord* _lord = nullptr;
    bool isShowSkill = false;
    bool blockUsrInput = false;
};
