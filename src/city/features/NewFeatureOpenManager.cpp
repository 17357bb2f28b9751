/*
 * Derives the lock state of a feature from the chapter battle named in its config row, looked up
 * anew at each call, so no state is kept here.
 */
#include "city/features/NewFeatureOpenManager.h"

#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "player/UserInfo.h"

bool NewFeatureOpenManager::IsFeatureOpen(FeatureType type) {
    const NewFeatureOpenConfig* row = ConfigManager::newFeatureOpenConfig.GetConfigByID(type);
    // A feature without a config row has no condition and counts as open.
    if (!row) return true;
    const BattleConfig* battle = ConfigManager::battleConfig.GetConfigByID(row->needBattleId);
    bool readyToBattle = false;
    return UserInfo::curCommonBattleProgressInfo->IsBattled(battle, readyToBattle);
}

bool NewFeatureOpenManager::CheckFeatureOpen(FeatureType type) {
    const bool isOpen = IsFeatureOpen(type);
    if (!isOpen) SimpleTip::ShowTip(GetFeatureNotOpenTips(type));
    return isOpen;
}

const std::string& NewFeatureOpenManager::GetFeatureNotOpenTips(FeatureType type) {
    // Static because the function returns a reference, which must outlive the call.
    static const std::string none;
    const NewFeatureOpenConfig* row = ConfigManager::newFeatureOpenConfig.GetConfigByID(type);
    return row ? row->notOpenTips : none;
}
