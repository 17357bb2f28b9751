#pragma once

#include <deque>

#include "battle/flow/BattleManager.h"

class Rampart;
class TdBattleResultWindow;
struct TDBattleConfig;
struct TDBattleInfo;
struct TDBattleWaveConfig;
enum class AppearPosition;

// Where the enemies of a wave come from and where they go, by their number in it; and where our summons stand.
class TDBatteleSceneConfig : public Component {
public:
    std::vector<GameObject*> frontEnemyInitPosition, frontEnemyPosition;
    std::vector<GameObject*> behindEnemyInitPosition, behindEnemyPosition;
    std::vector<GameObject*> SummonTransforms;

    // The largest distance from the middle, along z, at which a fighter in the row at x is seen whole, also when others
    // push his piece aside. The picture is narrower near the camera, where x is larger.
    static float EdgeOf(float x) { return 13.8f - 0.64f * x; }
};

// A guard battle: the lineup holds its place while the enemy comes in waves. The first wave stands on the field at the
// beginning. Each later one is created at an edge of the field, once few enough enemies are left or its time has come;
// it walks in and joins the fight where it arrives. Nobody fights outside the picture.
class TDBattleManager : public BattleManager {
public:
    TDBatteleSceneConfig* tdConfig = nullptr;
    TdBattleResultWindow* resultWindow = nullptr;
    Rampart* rampart = nullptr;  // every wave brings the morning nearer

    int totalWaveCnt() const { return m_totalWaveCnt; }
    int curWaveCnt() const { return m_curWaveCnt; }  // that have come so far
    int runingEnemyCnt() const { return static_cast<int>(m_walkingIn.size()); }
    const TDBattleWaveConfig* nextWaveConfig() const { return m_nextWaveConfig; }

private:
    int battleTime() const override;
    void InitMode() override;
    void DesposeMode() override;
    void StartNewStage() override;
    void FighterReady(Fighter* fighter) override;
    void OnAllFighterReady() override;
    void CheckStageResult() override;
    int GetCurStageIndex() const override { return 1; }
    void OnRegisterFighter(Fighter* fighter) override;
    void SendResultToServer(BattleResult result) override;
    void OnFrame() override;

    void SetCurWaveCnt(int count);
    void CreateWave(const TDBattleWaveConfig& wave, bool isOpening);
    Fighter* CreateEnemy(int monsterId, bool isLord, const GameObject& place, int index);
    void MoveToNextWave();
    Routine WaitForWave(float seconds);  // of real time: a pause doesn't hold it back
    void NewWaveComing();

    void OnHitTrigger(BaseEventBody& info);
    void OnWalkerDead(BaseEventBody& info);
    void ArriveEnemy(Fighter* fighter);
    void KeepInSight(Fighter& fighter) const;
    void OnResult(const ActionResult& reply);

    std::shared_ptr<TDBattleInfo> tdInfo;
    const TDBattleConfig* tdModeConfig = nullptr;
    int m_totalWaveCnt = 0;
    int m_curWaveCnt = 0;
    std::deque<int> waveQueue;
    const TDBattleWaveConfig* m_nextWaveConfig = nullptr;  // none is left, or the last one was left out
    const TDBattleWaveConfig* curWaveConfig = nullptr;     // the last one that walked in
    RoutineHandle waveCntDown;
    bool m_isCalled = false;            // the next wave is coming already
    std::vector<Fighter*> m_walkingIn;  // enemies who haven't arrived yet
    bool isFightStared = false;
    int winCnt = 0;
    size_t curSumTransIndex = 0;
};
