/*
 * Keeps one set of the player's troops in step with the server. Loading hands out the copy at hand
 * if it counts as saved and otherwise fetches it; saving sends it and counts it as saved until a
 * reply says otherwise. The Apply methods take in the replies and settle the flags that decide
 * whether the next load needs a request.
 */
#include "modes/troops/OwnTroops.h"

#include <utility>

#include "battle/BattleStrategy.h"
#include "net/Net.h"
#include "net/records/StandardStatus.h"

void OwnTroops::GetZhenRong(Handler<const ZhenRong&> callback) {
    if (battleZhenRong && m_isSaved) return callback(battleZhenRong);
    // Set before the request, so that the first reply replaces troops that are already loaded.
    m_isOutdated = true;
    Net::Send(m_fetchAction, {this, [this, callback] { callback(battleZhenRong); }});
}

void OwnTroops::ApplyZhenRong(ZhenRong troops) {
    const bool isOutdated = std::exchange(m_isOutdated, false);
    if (battleZhenRong && !isOutdated) return;  // a second reply: keep the changes that the player has made since
    battleZhenRong = std::move(troops);
}

void OwnTroops::SaveZhenRong(OnStatus callback) {
    if (!battleZhenRong) return;  // null after a log-out
    // Set before the reply, so that a GetZhenRong in the meantime returns the local changes
    // instead of fetching older troops over them.
    m_isSaved = true;
    Net::Send(m_saveAction, Net::Then(std::move(callback), "status"), ActionParam().Set("zhenRong", battleZhenRong),
              {this, [this] { ApplySaveStatus(StandardStatus::Failed); }});
}

void OwnTroops::ApplySaveStatus(StandardStatus status) {
    m_isSaved = status == StandardStatus::Success;
}

void OwnTroops::GetZhenRongStrategy(Handler<> callBack) {
    if (!BattleStrategy::CanSetStrategy()) {
        if (battleZhenRong) battleZhenRong->ClearStrategies();
        return callBack();
    }
    Net::Send(ActionType::GetTroopStrategy, std::move(callBack),
              ActionParam().Short("sType", static_cast<int>(m_castPlanType)));
}

void OwnTroops::SaveTroopStrategy(int troopIndex, const FriendBattleZhenRong::Strategy& strategy, OnStatus callback) {
    Net::Send(ActionType::SaveTroopStrategy, Net::Then(std::move(callback), "status"),
              ActionParam()
                  .Short("sType", static_cast<int>(m_castPlanType))
                  .Int("troopIndex", troopIndex)
                  .Set("strategy", strategy));
}
