#pragma once
#include "modes/arena/ArenaBattleManager.h"

class MineInfo;
struct NetChangeItemInfo;

// A battle for a mine or its loot. Leaving it returns to the mine's page.
class MineBattleManager : public ArenaBattleManager {
protected:
    void SendResultToServer(BattleResult result) override;

private:
    void OnResultReply(const ActionResult& reply);
    void OnRobSuccess(const std::vector<NetChangeItemInfo>& items);
    void OnOccupySuccess(const std::shared_ptr<MineInfo>& mine);
    void BackToMine();
};
