#include "modes/survival/SurviveLogicManager.h"

#include "app/EventManager.h"
#include "config/fighters/FighterConfig.h"
#include "net/ActionResult.h"
#include "net/records/NetZhenRongInfo.h"
#include "player/FighterInfo.h"
#include "player/ZhenRongInfo.h"

SurviveZhenRongInfo::SurviveZhenRongInfo() : normalZhenRongInfo(std::make_shared<ZhenRongInfo>()) {}

void SurviveZhenRongInfo::InitFromNet(const NetZhenRongInfo& lineup, const SurviveFighterInfo& lord,
                                      OrderedMap<int, SurviveFighterInfo> fighters) {
    surviveFighterMap = std::move(fighters);
    surviveLordInfo = lord;
    normalZhenRongInfo->UpdateFromNet(lineup);
    std::erase_if(normalZhenRongInfo->shangzhenFighterList, [this](const auto& fighter) {
        const SurviveFighterInfo* state = surviveFighterMap.Find(fighter->id);
        return !state || state->isDead;
    });
}

void SurviveLogicManager::UpdateFromReport(const ActionResult& report) {
    CanResetTimes = report.Short("TodayResetCnt");
    resetDiamondNeed = report.Int("ResetDiamondCost");
    stageMap.Clear();
    for (const SurviveStageInfo& stage : report.List<SurviveStageInfo>("StageList")) stageMap.Add(stage.id, stage);
    UpdateProgress(report, report.Short("CanGetExtraItem") == 1);
}

void SurviveLogicManager::UpdateProgress(const ActionResult& report, bool reward) {
    const Status before = std::exchange(curStatus, static_cast<Status>(report.Short("status")));
    curStageId = report.Short("CurIslandIndex");
    curLevelId = report.Short("CurLevelIndex");
    anyExtraReward = reward;
    UpdateStatuses();
    const bool isNews = std::exchange(init, true) && before != Status::Complete;
    if (isNews && curStatus == Status::Complete)
        EventManager::DispatchSimpleEvent(CustomEventType::SurrviewBattleComplete);
}

static SurviveStatus Compare(int one, int current) {
    return one < current ? SurviveStatus::Complete : one > current ? SurviveStatus::Lock : SurviveStatus::Fighting;
}

// Islands follow each other as the server lists them, levels by their ids.
void SurviveLogicManager::UpdateStatuses() {
    const SurviveStageInfo* current = stageMap.Find(curStageId);
    if (!current) return;
    const int index = current->index;
    for (auto& [id, stage] : stageMap) {
        stage.curStatus = Compare(stage.index, index);
        for (SurviveLevelInfo& level : stage.levelList)
            level.curStatus =
                stage.curStatus == SurviveStatus::Fighting ? Compare(level.typeId, curLevelId) : stage.curStatus;
    }
}
