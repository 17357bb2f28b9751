#include "player/lineup/ZhenRongWindow.h"

#include "app/GameManager.h"
#include "city/MainCityManager.h"
#include "config/battle/BattleConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongView.h"

// A reply that comes after the player has closed the lineup leads him nowhere.
static void OnBattleReady(const BattleConfig* config, ActionResult* result) {
    const auto* view = MainCityManager::Window<ZhenRongView>();
    if (!view || !view->IsShown()) return;
    GameManager::m_instance->curBattleInfo = result->Record<BattleInfo>("newBattle");
    MainCityManager::Instance()->GoToPveBattle(config);
}

static void OnStart(const BattleConfig* config) {
    const Handler<ActionResult*> onReady{MainCityManager::Instance(),
                                         [config](ActionResult* result) { OnBattleReady(config, result); }};
    ActionParam lineup = ActionGeneralTranslate::PushZhenInfoIntoParam(UserInfo::pveZhenRong.get());
    switch (config->battleType) {
        case BattleType::CommonBattle:
        case BattleType::EliteBattle:
            Net::Send(ActionType::PveBattle, onReady, lineup.Short("battleTypeId", config->typeID));
            break;
        case BattleType::WeaponBattle:
        case BattleType::BossBattle:
            Net::Send(ActionType::BossBattle, onReady,
                      lineup.Short("battleType", static_cast<int>(config->battleType))
                          .Short("battleConfigId", config->typeID));
            break;
        default: break;  // begun by their own windows
    }
}

void ZhenRongWindow::Show(const BattleConfig* chooseBattle) {
    MainCityManager* city = MainCityManager::Instance();
    if (!chooseBattle || !city) return;
    UserInfo::UpdatePVEZhenRong({city, [city, chooseBattle] {
                                     const Handler<> onStart{city, [chooseBattle] { OnStart(chooseBattle); }};
                                     MainCityManager::Open<ZhenRongView>(UserInfo::pveZhenRong, onStart, nullptr,
                                                                         false);
                                 }});
}
