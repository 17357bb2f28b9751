/*
 * Declares the displays of special battles for boss health, remaining time and wave progress. Each
 * comes from its static Create and gets its data through Init, which relies on the widget pointers
 * set by the templates.
 */
#pragma once
#include "app/BaseGameEntity.h"
#include "app/EventManager.h"

class BattleTimeManager;
class BattleUI;
class Fighter;
class Label;
class MotionProgressBar;
class ProgressBar;
class Sprite;

// Shows the health of a stage's boss.
class SpecialBossUI : public BaseGameEntity {
public:
    static SpecialBossUI* Create(GameObject* parent);
    using BaseGameEntity::Init;
    void Init(Fighter* boss);

    Label* nameLb = nullptr;
    Sprite* icon = nullptr;
    MotionProgressBar* hpBar = nullptr;

private:
    void OnHpChange(BaseEventBody& info);
    void ShowHp();

    // Set by Init and compared with the sender of each health event.
    Fighter* m_boss = nullptr;
};

class SpecialTimeUI : public Component {
public:
    static SpecialTimeUI* Create(GameObject* parent);
    void Init(BattleTimeManager* clock);

    Label* timeLb = nullptr;
};

class SpecialWaveUI : public Component {
public:
    static SpecialWaveUI* Create(GameObject* parent);
    void Init(BattleUI* ui);  // the wave bar stays hidden until the first wave

    ProgressBar* waveBar = nullptr;
};
