/*
 * Keeps the client's picture of the survival run: its islands, the progress, the restarts left and
 * the health of the lineup. Nothing here sends a request; callers hand in new values and the views
 * read the result. InitStageInfo has to run before UpdateProgress, which works out the statuses
 * from the stored islands.
 */
#include "modes/survival/SurviveLogicManager.h"

#include <algorithm>

#include "app/EventManager.h"
#include "config/fighters/FighterConfig.h"
#include "net/records/NetZhenRongInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"

SurviveZhenRongInfo::SurviveZhenRongInfo() : normalZhenRongInfo(std::make_shared<ZhenRongInfo>()) {}

void SurviveZhenRongInfo::InitFromNet(const NetZhenRongInfo& lineup, const SurviveFighterInfo& lord,
                                      OrderedMap<int, SurviveFighterInfo> fighters) {
    surviveFighterMap = std::move(fighters);
    surviveLordInfo = lord;
    normalZhenRongInfo->UpdateFromNet(lineup);
    // Needs the new health map and the new lineup, so it comes last. Heroes without a health entry
    // are dropped like dead ones.
    std::erase_if(normalZhenRongInfo->shangzhenFighterList, [this](const auto& fighter) {
        const SurviveFighterInfo* state = surviveFighterMap.Find(fighter->id);
        return !state || state->isDead;
    });
}

bool SurviveZhenRongInfo::IsAnyoneWounded() const {
    // Health is a fraction here, so 0.99 already counts as wounded.
    const auto isWounded = [](const SurviveFighterInfo& state) { return state.isDead || state.hpPercent < 1; };
    return isWounded(surviveLordInfo) ||
           std::ranges::any_of(surviveFighterMap, [&](const auto& entry) { return isWounded(entry.second); });
}

bool SurviveZhenRongInfo::AreAllHeroesDead() const {
    const auto isDead = [](const auto& entry) { return entry.second.isDead; };
    const auto isUnavailable = [&](const auto& entry) {
        return isDead(entry) || UserInfo::ZhenFaManager->IsFighterInZhenFa(entry.first);
    };
    // At least one hero must be dead: one dead and the rest in the formation gives true, all in
    // the formation but none dead gives false. An empty map also gives false.
    return std::ranges::any_of(surviveFighterMap, isDead) && std::ranges::all_of(surviveFighterMap, isUnavailable);
}

bool SurviveLogicManager::HasBegun() const {
    // Level records start out as Complete, so this is meaningful only after UpdateStageStatuses
    // has marked them.
    const auto isWon = [](const SurviveLevelInfo& level) { return level.curStatus == SurviveStatus::Complete; };
    return curStatus != Status::InProgress || std::ranges::any_of(stageMap, [&](const auto& stage) {
               return std::ranges::any_of(stage.second.levelList, isWon);
           });
}

void SurviveLogicManager::UpdateResetInfo(int resetCnt, int needDiamond) {
    CanResetTimes = resetCnt;
    resetDiamondNeed = needDiamond;
}

void SurviveLogicManager::InitStageInfo(const std::vector<SurviveStageInfo>& stageInfo) {
    stageMap.Clear();
    for (const SurviveStageInfo& stage : stageInfo) stageMap.Add(stage.id, stage);
}

void SurviveLogicManager::UpdateProgress(Status status, int cStage, int cLevel, bool reward) {
    const Status previousStatus = std::exchange(curStatus, status);
    curStageId = cStage;
    curLevelId = cLevel;
    anyExtraReward = reward;
    UpdateStageStatuses();
    // The event marks a completion seen during play. The first call only sets init, so a run that
    // was already complete at the start raises no event, and neither does a repeated Complete.
    const bool wasIncomplete = std::exchange(init, true) && previousStatus != Status::Complete;
    if (wasIncomplete && curStatus == Status::Complete)
        EventManager::DispatchSimpleEvent(CustomEventType::SurrviewBattleComplete);
}

// With current = 3, 2 is complete, 3 is being fought and 4 is locked.
static SurviveStatus Compare(int one, int current) {
    return one < current ? SurviveStatus::Complete : one > current ? SurviveStatus::Lock : SurviveStatus::Fighting;
}

// Marks islands and levels as completed, current or locked. Islands are ordered as the server sent them, levels by id.
void SurviveLogicManager::UpdateStageStatuses() {
    const SurviveStageInfo* current = stageMap.Find(curStageId);
    // If the current island is unknown, all statuses stay as they were.
    if (!current) return;
    const int index = current->index;
    for (auto& [id, stage] : stageMap) {
        stage.curStatus = Compare(stage.index, index);
        // Level ids are compared only on the current island; elsewhere the levels take over the
        // status of their island.
        for (SurviveLevelInfo& level : stage.levelList)
            level.curStatus =
                stage.curStatus == SurviveStatus::Fighting ? Compare(level.typeId, curLevelId) : stage.curStatus;
    }
}
