#include "modes/troops/OwnTroops.h"

#include "battle/BattleStrategy.h"
#include "net/Net.h"
#include "net/records/StandardStatus.h"

void OwnTroops::GetZhenRong(Handler<const ZhenRong&> callback) {
    if (battleZhenRong && !m_isRefused) return callback(battleZhenRong);
    Net::Send(m_fetch, Net::Then(Handler<>{this, [this, callback] { callback(battleZhenRong); }}));
}

void OwnTroops::ApplyZhenRong(ZhenRong troops) {
    if (battleZhenRong && !m_isRefused) return;  // keep local changes that were made before the reply
    battleZhenRong = std::move(troops);
    m_isRefused = false;
}

void OwnTroops::SaveZhenRong(OnStatus callback) {
    if (!battleZhenRong) return;  // null after a log-out
    Net::Send(m_save, Net::Then(std::move(callback), "status"), ActionParam().Set("zhenRong", battleZhenRong),
              {this, [this] { ApplySaved(StandardStatus::Failed); }});
}

void OwnTroops::ApplySaved(StandardStatus status) {
    m_isRefused = status != StandardStatus::Success;
}

void OwnTroops::GetZhenRongStrategy(Handler<> callBack) {
    if (!BattleStrategy::CanSetStrategy()) {
        if (battleZhenRong) battleZhenRong->ClearStrategies();
        return callBack();
    }
    Net::Send(ActionType::GetTroopStrategy, Net::Then(std::move(callBack)),
              ActionParam().Short("sType", static_cast<int>(m_plans)));
}

void OwnTroops::SaveTroopStrategy(int troopIndex, const FriendBattleZhenRong::Strategy& strategy, OnStatus callback) {
    Net::Send(ActionType::SaveTroopStrategy, Net::Then(std::move(callback), "status"),
              ActionParam()
                  .Short("sType", static_cast<int>(m_plans))
                  .Int("troopIndex", troopIndex)
                  .Set("strategy", strategy));
}
