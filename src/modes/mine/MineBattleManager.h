#pragma once
#include "modes/arena/ArenaBattleManager.h"

class MineInfo;
struct NetChangeItemInfo;

// A fight for a mine or for what lies there. Its way out leads back to the page of the mine.
class MineBattleManager : public ArenaBattleManager {
protected:
    void SendResultToServer(BattleResult result) override;

private:
    void OnResult(const ActionResult& reply);
    void OnRobSuccess(const std::vector<NetChangeItemInfo>& items);
    void OnOccupySuccess(const std::shared_ptr<MineInfo>& mine);
    void BackToMine();
};
