#pragma once
#include "modes/arena/ArenaBattleManager.h"
#include "modes/troops/FriendBattleInfo.h"

class FriendBattleUI;

// A battle of three troops: troop fights troop, until one side has won twice. It is told to whom the battle belongs,
// the friends or the league.
class FriendBattleManger : public ArenaBattleManager {
public:
    FriendBattleUI* CurFriendBattleUi = nullptr;

private:
    void Init() override;
    void InitMode() override;
    void OnDecided(BattleResult result) override { OnStageEnd(result); }
    void SendResultToServer(BattleResult result) override;

    void StartNextBattle();
    void TakeNextBattle();
    void OnStageEnd(BattleResult result);
    void Report(int result, const Handler<>& onEnd, const Handler<>& onFailed);  // to whom the battle belongs
    void OnSeverCallBack();

    std::shared_ptr<FriendBattleInfo> CurBattleInfo;
    int _userScore = 0;
    int _targetScore = 0;
};
