#pragma once
#include <vector>

#include "app/EventManager.h"

class HPBar;
class Lord;
class Sprite;
class TimeRing;
class Tween;

// The panel of the player's lord: his portrait as the transformation button with its time as a ring, his health, and
// his beast's skills while transformed.
class LordUI : public Component {
public:
    void Init(Lord* bindLord);

    // Set by the widget template.
    Sprite* lordIcon = nullptr;
    Sprite* godIcon = nullptr;
    Sprite* deadIcon = nullptr;
    HPBar* hpBar = nullptr;
    TimeRing* cdBar = nullptr;  // time until he can transform again
    TimeRing* transDurationBar = nullptr;
    GameObject* bigSkillUIPos = nullptr;  // parents of the skill buttons
    GameObject* smallSkillUIPos = nullptr;
    std::vector<Tween*> skillUITween;  // animations that slide in the skill buttons
    Sprite* transformBtn = nullptr;
    Tween* startTransformEffect = nullptr;
    GameObject* inTransformEffect = nullptr;

private:
    void OnCreate() override;
    void UnbindLord();
    void IconShowUpdateDisplay();
    void OnCanTransformChange(bool) { IconShowUpdateDisplay(); }
    void OnInTransformChange(bool value);
    void OnTweenEnd() { ShowSkills(false); }
    void OnCdChange(float remainingSeconds, float total);
    void OnDurationChange(float remainingSeconds, float total);
    void OnTransform();
    void OnSkillLock();
    void OnReallyDead(BaseEventBody& info);
    void ShowSkills(bool value);

    Lord* _lord = nullptr;
    bool isShowSkill = false;
    bool blockUsrInput = false;
};
