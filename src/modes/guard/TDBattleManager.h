#pragma once

#include <algorithm>
#include <deque>

#include "battle/flow/BattleManager.h"

class Rampart;
class TdBattleResultWindow;
struct TDBattleConfig;
struct TDBattleInfo;
struct TDBattleWaveConfig;
enum class AppearPosition;

// Start and end positions of the enemies in a wave, by index, and positions of the player's summons.
class TDBatteleSceneConfig : public Component {
public:
    std::vector<GameObject*> frontEnemyInitPosition, frontEnemyPosition;
    std::vector<GameObject*> behindEnemyInitPosition, behindEnemyPosition;
    std::vector<GameObject*> SummonTransforms;

    // The largest |z| at which a fighter at this x is fully visible, even if his piece is drawn at an offset. The
    // visible area is narrower near the camera, where x is larger.
    static float MaxVisibleZ(float x) { return 13.8f - 0.64f * x; }
};

// A guard battle: the player's lineup holds its position against waves of enemies. The first wave is on the field from
// the start. Each later one is created outside the visible area, once few enough enemies are left or its timer has run
// out; it walks in and then joins the fight. Fighters never fight outside the visible area.
class TDBattleManager : public BattleManager {
public:
    TDBatteleSceneConfig* tdConfig = nullptr;
    TdBattleResultWindow* resultWindow = nullptr;
    Rampart* rampart = nullptr;  // background; dawn comes closer with each wave

    int totalWaveCnt() const { return m_totalWaveCnt; }
    int curWaveCnt() const { return m_curWaveCnt; }  // number of waves that have arrived
    int runingEnemyCnt() const { return static_cast<int>(m_arrivingEnemies.size()); }
    const TDBattleWaveConfig* nextWaveConfig() const { return m_nextWaveConfig; }

private:
    int battleTime() const override;
    void InitMode() override;
    void DesposeMode() override;
    void InitPauseMenu() override;
    void StartNewStage() override;
    void FighterReady(Fighter* fighter) override;
    void OnAllFighterReady() override;
    void CheckStageResult() override;
    int GetCurStageIndex() const override { return 1; }
    void OnRegisterFighter(Fighter* fighter) override;
    void SendResultToServer(BattleResult result) override;
    void OnFrame() override;

    void SetCurWaveCnt(int count);
    void CreateWave(const TDBattleWaveConfig& wave, bool isFirstWave);
    Fighter* CreateEnemy(int monsterId, bool isLord, const GameObject& spawnPoint, int index);
    void MoveToNextWave();
    Routine WaitForWave(float seconds);  // a higher battle speed shortens it
    int HeldWaves() const { return std::max(0, m_curWaveCnt - 1); }
    void NewWaveComing();

    void OnFighterHitTrigger(BaseEventBody& info);
    void OnArrivingEnemyDead(BaseEventBody& info);
    void RegisterArrivedEnemy(Fighter* fighter);
    void KeepInVisibleArea(Fighter& fighter) const;
    void OnResultReply(const ActionResult& reply);

    std::shared_ptr<TDBattleInfo> tdInfo;
    const TDBattleConfig* tdModeConfig = nullptr;
    int m_totalWaveCnt = 0;
    int m_curWaveCnt = 0;
    std::deque<int> waveQueue;
    const TDBattleWaveConfig* m_nextWaveConfig = nullptr;  // null if there are no more waves
    const TDBattleWaveConfig* curWaveConfig = nullptr;
    RoutineHandle waveCntDown;
    bool m_isNextWaveDue = false;             // true during the short delay before the next wave appears
    std::vector<Fighter*> m_arrivingEnemies;  // enemies who are still walking in
    bool isFightStared = false;
    int winCnt = 0;
    size_t curSumTransIndex = 0;
};
