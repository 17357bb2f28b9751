#pragma once
#include "modes/arena/ArenaBattleManager.h"
#include "modes/troops/FriendBattleInfo.h"

class FriendBattleUI;
enum class SlaveFightEndState;

// A battle between three troops per side, won by the first side with two victories. Used to capture and rescue players,
// to fight back, and for the league.
class FriendBattleManger : public ArenaBattleManager {
public:
    FriendBattleUI* CurFriendBattleUi = nullptr;

private:
    void Init() override;
    void InitMode() override;
    void OnFightDecided(BattleResult result) override { OnStageEnd(result); }
    void InitBattleTime() override;
    void SendResultToServer(BattleResult result) override;
    std::string QuitQuestion() const override;

    void StartNextBattle();
    void PrepareNextFight();
    void OnStageEnd(BattleResult result);
    // Sends the result to the server, as a friend battle or a league battle.
    void SendResultByBattleType(int result, const Handler<SlaveFightEndState>& onEnd, const Handler<>& onFailed);
    void OnSeverCallBack();

    std::shared_ptr<FriendBattleInfo> CurBattleInfo;
    int _userScore = 0;
    int _targetScore = 0;
    std::string _resultNote;  // line below the final result
};
