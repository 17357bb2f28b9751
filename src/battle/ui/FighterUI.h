#pragma once
#include <string>

#include "battle/ui/BuffTextType.h"
#include "platform/scene/Component.h"

class Camera;
class FloatingText;
class Follower;
class MotionProgressBar;

// The display above a fighter: a health bar, and numbers and texts that disappear 2 seconds after the last one.
class FighterUI : public Component {
public:
    void Init(GameObject* target);
    void ShowHurt(int curHp, int maxHp, int hurtNum, bool isCrit, bool isDodge);
    void ShowHeal(int curHp, int maxHp, int healNum, bool isCrit);
    void ShowBuffType(BuffTextType type);
    void UpdateHpBar(float cur, float max);
    void UpdatePosition();  // immediately, for example when another camera shows the fighter
    void Clear();           // destroys the whole display, including the health bar

    // Set by the widget template.
    FloatingText* hudHurt = nullptr;
    FloatingText* hudHeal = nullptr;
    FloatingText* hurtCrit = nullptr;  // may be the same object as hudHurt
    FloatingText* buffSprite = nullptr;
    Follower* uiFollow = nullptr;
    Follower* hpFollower = nullptr;  // the health bar also follows the fighter's lunges
    GameObject* hudUIObj = nullptr;  // parent of numbers and texts
    GameObject* hpObj = nullptr;     // health bar
    MotionProgressBar* hpBar = nullptr;
    int NormalSize = 20, CritSize = 24;
    float disapearTime = 2;
    bool isHealthBarShown = true;  // false after the fighter's death

private:
    void OnFrame() override;
    void OnAnimate() override;
    void ShowFloatingTexts();

    float timeToDisapear = 3;
    bool isUIShow = true;
};
