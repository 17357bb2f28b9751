/*
 * Handles the end of a survival battle. A win is sent with the lord's health and mana and the
 * state of each other fighter, a loss with the result alone. What the player then sees comes from
 * the server's reply and not from the local result.
 */
#include "modes/survival/SurviveBattleManager.h"

#include "battle/FighterBattleAttribute.h"
#include "battle/flow/BattleScene.h"
#include "battle/lord/Lord.h"
#include "battle/lord/MagicManager.h"
#include "battle/ui/BattleUI.h"
#include "modes/survival/SurviveRecords.h"
#include "net/ActionType.h"
#include "net/records/NetAwards.h"
#include "platform/base/Numbers.h"
#include "platform/scene/Scenes.h"

// Quitting ends today's run.
std::string SurviveBattleManager::QuitQuestion() const {
    return "现在收兵就算战败，今天的护送到此为止，要用还魂丹或钻石复活才能继续。\n确定收兵吗？";
}

void SurviveBattleManager::InitUserAi() {
    InitUserAutoPlay(_info->userStrategy);
    TakeOverAutoPlay();
}

void SurviveBattleManager::CheckStageResult() {
    // Without a lord the battle counts as lost at once; otherwise the base class decides.
    if (userLord)
        ArenaBattleManager::CheckStageResult();
    else
        SendBattleResult(BattleResult::Lose);
}

static float HealthPercentOf(const Fighter& fighter) {
    // Gives 0 to 100 for health between zero and the maximum, so 150 of 600 is 25. maxHp must not
    // be 0.
    const FighterBattleAttribute& record = *fighter.attribute;
    return 100 * static_cast<float>(record.curHp) / static_cast<float>(record.maxHp);
}

void SurviveBattleManager::SendResultToServer(BattleResult result) {
    SaveAutoPlay();
    ActionParam param;
    param.Short("battleResult", static_cast<int>(result));
    if (result == BattleResult::Win) {
        const auto state = std::make_shared<SurviveBattleResult>();
        state->lordCurHpPercent = RoundHalfEven(100 * userLord->HealthFractionAfterTransformation());
        state->curMana = userMagicManager->curMana();
        // Everyone but the lord is first entered as dead. The next loop overwrites those still in
        // userFighterList, so whoever is missing there stays dead.
        for (const auto& record : _info->userFighterAtrrList)
            if (!record->isLord) state->figherInfoMap.Add(record->id, {.id = record->id, .isDead = true});
        for (const Fighter* fighter : userFighterList) {
            // Summoned fighters have no place in the report, and Find gives null for an id that
            // was not entered above.
            SurviveFighterInfo* survivor =
                fighter->IsSummon ? nullptr : state->figherInfoMap.Find(fighter->attribute->id);
            // Replaces the whole entry, so isDead returns to its default.
            if (survivor) *survivor = {.id = survivor->id, .hpPercent = HealthPercentOf(*fighter)};
        }
        param.Set("surviveResult", state);
    }
    ReportResult(ActionType::SurviveBattleResult, param, [this](const ActionResult& reply) {
        const auto confirmedResult = reply.Get<BattleResult>("battleResult");
        ShowBattleResult(confirmedResult);
        bUI->ShowNoStarResult(
            confirmedResult, [this] { LeaveBattle(); }, reply.Record<NetBattleAward>("awardInfo"));
    });
}

static const SceneTemplate survival("SurviveBattle", [] { BattleScene{.stages = 1}.Build<SurviveBattleManager>(); });
