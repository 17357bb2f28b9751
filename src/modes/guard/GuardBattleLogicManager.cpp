#include "modes/guard/GuardBattleLogicManager.h"

#include "app/GameManager.h"
#include "battle/BattleInfo.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/modes/GuardBattleConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "net/Net.h"
#include "platform/base/StableSort.h"
#include "player/UserInfo.h"

GuardBattleInfo::GuardBattleInfo(int typeId, int battleConfigId, int status)
    : config(ConfigManager::guardBattleConfig.GetConfigByID(typeId)),
      battleConfig(ConfigManager::battleConfig.GetConfigByID(battleConfigId)) {
    UpdateStatus(status);
}

void GuardBattleLogicManager::UpdateInfo(Handler<> onUpdate) {
    const auto onReply = [this, onUpdate](ActionResult* result) {
        OnInfo(result);
        onUpdate();
    };
    Net::Send(ActionType::GuardBattleInfo, {this, onReply});
}

void GuardBattleLogicManager::OnInfo(ActionResult* result) {
    itemInfoList.clear();
    for (const ActionResult& entry : result->List("Children_1")) {
        const auto info = std::make_shared<GuardBattleInfo>(entry.Short("guardBattleTypeId"),
                                                            entry.Short("battleConfigId"), entry.Short("battleStatus"));
        if (info->config && info->battleConfig) itemInfoList.push_back(info);
    }
    StableSort(itemInfoList, [](const Info& a, const Info& b) { return a->config->diffculty < b->config->diffculty; });
}

void GuardBattleLogicManager::PrepareBattle(const GuardBattleInfo& info, Handler<> onPrepare) {
    if (info.curStatus() == GuardBattleStatus::CanFight) UserInfo::UpdatePVEZhenRong(std::move(onPrepare));
}

// The pass is paid by then, so the player comes to his battle wherever in the city he is.
void GuardBattleLogicManager::StartBattle(const Info& info) {
    if (!info) return;
    curConfig = info->battleConfig;
    curChoosedConfig = info->config;
    const auto onReply = [config = curConfig](ActionResult* result) {
        GameManager::m_instance->curBattleInfo = result->Record<BattleInfo>("newBattle");
        if (MainCityManager::Instance()) MainCityManager::Instance()->GoToPveBattle(config);
    };
    Net::Send(ActionType::GuardBattleStart, {this, onReply},
              ActionGeneralTranslate::PushZhenInfoIntoParam(UserInfo::pveZhenRong.get())
                  .Short("battleConfigId", curConfig->typeID));
}

void GuardBattleLogicManager::MinusJuan(int count) {
    UserInfo::ChangeItemNum(GuardPassId, -count);
}
