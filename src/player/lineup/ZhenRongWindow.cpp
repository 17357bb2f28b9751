#include "player/lineup/ZhenRongWindow.h"

#include "app/GameManager.h"
#include "city/MainCityManager.h"
#include "config/battle/BattleConfig.h"
#include "modes/chapters/BattleInfoWindow.h"
#include "net/ActionGeneralTranslate.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongView.h"

static void OnBattleReady(const BattleConfig* config, ActionResult* result) {
    GameManager::m_instance->curBattleInfo = result->Record<BattleInfo>("newBattle");
    MainCityManager::Instance()->GoToPveBattle(config);
}

static void OnStart(const ZhenRongView& view, const BattleConfig* config) {
    const Handler<ActionResult*> onReady{view.Editing(),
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

// Replies that come after the player has closed the lineup, or chosen another battle, lead him nowhere.
void ZhenRongWindow::Show(const BattleConfig* chooseBattle) {
    auto* view = MainCityManager::Window<ZhenRongView>();
    if (!chooseBattle || !view) return;
    view->Hide();
    UserInfo::UpdatePVEZhenRong(
        {view->Editing(), [view, chooseBattle] {
             const Handler<> onStart{view, [view, chooseBattle] { OnStart(*view, chooseBattle); }};
             MainCityManager::Open<ZhenRongView>(UserInfo::pveZhenRong, onStart, nullptr, false);
             if (auto* stage = MainCityManager::Window<BattleInfoWindow>()) stage->Hide();
         }});
}
