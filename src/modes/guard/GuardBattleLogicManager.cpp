/*
 * Keeps the list of guard battles, checks whether one may be entered and asks the server to start
 * it. The window calls UpdateInfo, then HasGuardPass and PrepareBattle, and StartBattle once the
 * lineup is confirmed. A start request that got no reply is remembered in m_battleWithoutReply,
 * which HasGuardPass and the next StartBattle read.
 */
#include "modes/guard/GuardBattleLogicManager.h"

#include <utility>

#include "battle/BattleInfo.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/modes/GuardBattleConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "net/Net.h"
#include "platform/base/StableSort.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongWindow.h"

GuardBattleInfo::GuardBattleInfo(int typeId, int battleConfigId, int status)
    : config(ConfigManager::guardBattleConfig.GetConfigByID(typeId)),
      battleConfig(ConfigManager::battleConfig.GetConfigByID(battleConfigId)) {
    UpdateStatus(status);
}

void GuardBattleLogicManager::UpdateInfo(Handler<> onUpdate) {
    Net::Send(ActionType::GuardBattleInfo, std::move(onUpdate));
}

void GuardBattleLogicManager::ApplyBattles(std::vector<Info> battles) {
    // Either config is null if its ID isn't in the tables. Such battles must go before the sort,
    // which dereferences config, as the window later does with both.
    std::erase_if(battles, [](const Info& info) { return !info->config || !info->battleConfig; });
    itemInfoList = std::move(battles);
    StableSort(itemInfoList, [](const Info& a, const Info& b) { return a->config->diffculty < b->config->diffculty; });
}

void GuardBattleLogicManager::PrepareBattle(const GuardBattleInfo& info, Handler<> onPrepare) {
    // With any other status nothing happens, and onPrepare isn't called.
    if (info.curStatus() == GuardBattleStatus::CanFight) UserInfo::UpdatePVEZhenRong(std::move(onPrepare));
}

bool GuardBattleLogicManager::HasGuardPass(const GuardBattleInfo& info) const {
    return UserInfo::GetItemNum(GuardPassItemId) > 0 || info.battleConfig == m_battleWithoutReply;
}

// Requests the battle. After the server's reply it starts even if the player has closed the window.
void GuardBattleLogicManager::StartBattle(const Info& info) {
    if (!info) return;
    curConfig = info->battleConfig;
    // Reads and clears the mark in one step, so that only a failure of the new request can set it
    // again. Example: battle A gets no reply and is marked; the next start of A is a retry, the
    // one after its reply isn't.
    const bool isRetry = std::exchange(m_battleWithoutReply, nullptr) == curConfig;
    curChoosedConfig = info->config;
    const auto onReply = [config = curConfig, isRetry](ActionResult* result) {
        // An earlier request to start this battle got no reply, and may have cost an item: reload the item counts.
        if (isRetry) Net::Send(ActionType::AllItemAndStrengthInfo, nullptr, {}, false);
        ZhenRongWindow::GoToBattle(config, result->Record<BattleInfo>("newBattle"));
    };
    Net::Send(ActionType::GuardBattleStart, {this, onReply},
              ActionGeneralTranslate::PushZhenInfoIntoParam(UserInfo::pveZhenRong.get())
                  .Short("battleConfigId", curConfig->typeID),
              {this, [this, config = curConfig] { m_battleWithoutReply = config; }});
}

void GuardBattleLogicManager::MinusJuan(int count) {
    UserInfo::ChangeItemNum(GuardPassItemId, -count);
}
