#pragma once
#include <memory>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"

class Fighter;
class GameObject;
class TweenPosition;
struct FighterBattleAttribute;
struct NormalModeStageInfo;

// Lets a stage's ambushers appear as soon as an enemy dies, or if the stage has only one enemy, when his health falls
// below `triggerHp`.
class AmbushManager : public BaseGameEntity {
public:
    static constexpr int maxAmbushPerStage = 4;
    static constexpr int attackLordCnt = 2;  // number of ambushers who attack the player's lord

private:
    void Init() override;
    void OnStageStart(BaseEventBody& info);
    void OnStageEnd() { curStageInfo = nullptr; }
    void OnHurt(BaseEventBody& info);
    void OnDeath(BaseEventBody& info);
    void AppearAmbush();
    void CreateAmbushFighter(const FighterBattleAttribute& record, const GameObject& spawnPoint, bool attacksLord);

    std::shared_ptr<NormalModeStageInfo> curStageInfo;  // null unless an ambush is possible or coming in this stage
    bool isAmbushed = false;
    bool useTriggerHp = false;
    float triggerHp = 0;  // a single enemy below this fraction of his health triggers the ambush
};

// The warning about an ambush. A tap hides it.
class AmbushGuide : public BaseGameEntity {
public:
    GameObject* viewObj = nullptr;
    TweenPosition* tween = nullptr;
    float duration = 2;

private:
    void Init() override;
    void OnAmbush();
    void Hide();
    void OnMoveFinished();

    bool isShow = false;
};
