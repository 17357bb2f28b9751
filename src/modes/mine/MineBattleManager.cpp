/*
 * Reports the outcome of a mine battle and acts on the server's answer, not on the local result. A
 * defeat shows the arena result, a robbery the loot, and an occupation the window for the new
 * mine; each path ends in BackToMine. The result and backFromMineBattle stay in GameManager, where
 * MineCityWindow reads them after the change of scene.
 */
#include "modes/mine/MineBattleManager.h"

#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "battle/flow/BattleScene.h"
#include "battle/ui/BattleUI.h"
#include "game/GameManager.h"
#include "modes/mine/MineInfo.h"
#include "modes/mine/MineOccupyedWindow.h"
#include "platform/scene/Scenes.h"

void MineBattleManager::SendResultToServer(BattleResult result) {
    const auto& mine = GameManager::m_instance->mineBattleMine;
    ReportResult(ActionType::MineFightResult,
                 ActionParam().Short("battleResult", static_cast<int>(result)).Int("mId", mine ? mine->id : 0),
                 [this](const ActionResult& reply) { OnResultReply(reply); });
}

void MineBattleManager::OnResultReply(const ActionResult& reply) {
    GameManager& manager = *GameManager::m_instance;
    // Kept for MineCityWindow, which opens the defence editor if this is a victory and the fight
    // was an occupation.
    const auto confirmedResult = manager.mineFightResult = reply.Get<BattleResult>("battleResult");
    manager.backFromMineBattle = true;
    ShowBattleResult(confirmedResult);
    if (confirmedResult != BattleResult::Win) {
        // The server counts a victory as a defeat if the mine was conquered or robbed by another player meanwhile.
        if (curResult == BattleResult::Win)
            bUI->CallAfterResultDelay([] { SimpleTip::ShowTip("您晚了一步，别人已经抢先得手"); });
        bUI->ShowArenaResult(
            confirmedResult, [this] { BackToMine(); }, 0, 0);
    } else if (manager.mineFightType == MineFightType::Rob) {
        // The list is read from the reply now and stored in the callback, because reply is only a
        // reference and the callback runs after the delay.
        bUI->CallAfterResultDelay(
            [this, items = reply.List<NetChangeItemInfo>("robItemList")] { OnRobSuccess(items); });
    } else {
        manager.mineBattleMine->UpdateOwnerType(MineOwnerType::Self, {}, 0);
        // The callback holds its own shared pointer, so it shows this mine whatever GameManager
        // points to by then.
        bUI->CallAfterResultDelay([this, mine = manager.mineBattleMine] { OnOccupySuccess(mine); });
    }
}

// The reward window also opens if there is no loot, since closing it leaves the battle. The owner has then collected
// the yield during the battle.
void MineBattleManager::OnRobSuccess(const std::vector<NetChangeItemInfo>& items) {
    auto* view = Templates::Create<RewardView>("Prefabs/UI/RewardView", bUI->gameObject);
    view->OnCloseAction.Add({this, &MineBattleManager::BackToMine});
    view->Show(items.empty() ? "矿主已抢先收走产出" : TextManger::RobSuccess, AwardViewModel::TransformNetAward(items));
}

void MineBattleManager::OnOccupySuccess(const std::shared_ptr<MineInfo>& mine) {
    auto* view = Templates::Create<MineOccupyedWindow>("Prefabs/UI/MineOccupyedWindow", bUI->gameObject);
    // BackToMine is attached before the window is shown, as closing the window is what leaves the
    // battle after a victory.
    view->OnCloseAction.Add({this, &MineBattleManager::BackToMine});
    view->Show(mine);
}

void MineBattleManager::BackToMine() {
    GameManager::m_instance->GoScene(GameManager::MainSceneName);
}

static const SceneTemplate mineBattle("MineBattle", [] { BattleScene{.stages = 1}.Build<MineBattleManager>(); });
