/*
 * Takes the player from a chosen battle to the battle itself, with a server reply between the
 * steps. Show loads the lineup and opens the editor, the editor's confirm button runs OnStart, and
 * the reply to its request ends in GoToBattle. The lineup is passed along through
 * UserInfo::pveZhenRong: the editor changes it in place, and OnStart reads it from there.
 */
#include "player/lineup/ZhenRongWindow.h"

#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/battle/BattleConfig.h"
#include "game/GameManager.h"
#include "instruct_net/replies/Battles.h"
#include "modes/chapters/BattleInfoWindow.h"
#include "net/ActionGeneralTranslate.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongView.h"

void ZhenRongWindow::GoToBattle(const BattleConfig* config, const std::shared_ptr<BattleInfo>& battle) {
    if (!MainCityManager::Instance()) return;
    GameManager::m_instance->curBattleInfo = battle;
    MainCityManager::Instance()->GoToPveBattle(config);
}

void ZhenRongWindow::OnStartBattle(const BattleConfig* config, BaseResponse* response) {
    const auto& reply = static_cast<const Rp_Battle&>(*response);
    if (reply.status != StandardStatus::Success) return SimpleTip::ShowTip("错误的战斗信息！请重启游戏！");
    GoToBattle(config, reply.newBattle);
}

static void OnStart(const ZhenRongView& view, const BattleConfig* config) {
    const Handler<ActionResult*> onReady{view.EditingLifetime(), [config](ActionResult* result) {
                                             ZhenRongWindow::GoToBattle(config,
                                                                        result->Record<BattleInfo>("newBattle"));
                                         }};
    ActionParam lineup = ActionGeneralTranslate::PushZhenInfoIntoParam(UserInfo::pveZhenRong.get());
    switch (config->battleType) {
        case BattleType::CommonBattle:
        case BattleType::EliteBattle:
            Net::Send(ActionType::PveBattle, onReady, lineup.Short("battleTypeId", config->typeID));
            break;
        case BattleType::WeaponBattle:
        case BattleType::BossBattle:
            // Two battle types share this request, so the type is sent along with the config's id.
            Net::Send(ActionType::BossBattle, onReady,
                      lineup.Short("battleType", static_cast<int>(config->battleType))
                          .Short("battleConfigId", config->typeID));
            break;
        default: break;  // other types of battle are started by their own windows
    }
}

// Loads the campaign lineup, then opens its editor. Replies are ignored if the player has closed the editor or chosen
// another battle since.
void ZhenRongWindow::Show(const BattleConfig* chooseBattle) {
    auto* view = MainCityManager::Window<ZhenRongView>();
    if (!chooseBattle || !view) return;
    // Must come before EditingLifetime is read below. Hiding ends the previous editing, so a
    // lifetime taken earlier would be gone when the reply arrives, and the editor wouldn't open.
    view->Hide();
    UserInfo::UpdatePVEZhenRong(
        {view->EditingLifetime(), [view, chooseBattle] {
             // Bound to the view and not to its editing lifetime, because Open gives the editor
             // another lineup, which ends the lifetime that guards this reply.
             const Handler<> onStart{view, [view, chooseBattle] { OnStart(*view, chooseBattle); }};
             MainCityManager::Open<ZhenRongView>(UserInfo::pveZhenRong, onStart, nullptr, false);
             if (auto* battleInfoWindow = MainCityManager::Window<BattleInfoWindow>()) battleInfoWindow->Hide();
         }});
}
