#pragma once
#include <memory>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"

class Fighter;
class GameObject;
class TweenPosition;
struct FighterBattleAttribute;
struct NormalModeStageInfo;

// Brings a stage's ambushers in: with the first enemy that falls, or when a lone one is hurt badly.
class AmbushManager : public BaseGameEntity {
public:
    static constexpr int maxAmbushPerStage = 4;
    static constexpr int attackLordCnt = 2;  // so many of them go for the player's lord

private:
    void Init() override;
    void OnStageStart(BaseEventBody& info);
    void OnStageEnd(BaseEventBody&) { curStageInfo = nullptr; }
    void OnHurt(BaseEventBody& info);
    void OnDeath(BaseEventBody& info);
    void AppearAmbush();
    void CreateAmbushFighter(const FighterBattleAttribute& record, const GameObject& place, bool attacksLord);

    std::shared_ptr<NormalModeStageInfo> curStageInfo;  // while its ambush may come or is on its way
    bool isAmbushed = false;
    bool useTriggerHp = false;
    float triggerHp = 0;  // the part of its health
};

// The banner that warns of an ambush. A tap puts it away.
class AmbushGuide : public BaseGameEntity {
public:
    GameObject* viewObj = nullptr;
    TweenPosition* tween = nullptr;
    float duration = 2;

private:
    void Init() override;
    void OnAmbush(BaseEventBody&);
    void Hide();
    void OnMoved();

    bool isShow = false;
};
