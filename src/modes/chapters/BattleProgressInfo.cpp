/*
 * Answers from one chapter number and one battle index which battles are won and which comes next.
 * UpdateProgress sets that position and finds its chapter; IsBattled compares a battle's place in
 * the chapter's sequence with it. An object doesn't know whether it holds normal or elite
 * progress, so callers must pass battles of the matching type.
 */
#include "modes/chapters/BattleProgressInfo.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/battle/ChapterConfig.h"
#include "net/records/NetBattleRecord.h"
#include "player/UserInfo.h"

void BattleProgressInfo::UpdateProgress(int chapterId, int netBattleIndex) {
    curChapterId = chapterId;
    curBattleIndex = netBattleIndex;
    config = nullptr;
    // The greatest id not above chapterId wins: with chapters 1 to 5, a chapterId of 6 keeps
    // chapter 5. If none qualifies, config stays null.
    for (const auto& [id, chapter] : ConfigManager::chapterInfoConfig.ConfigMap())
        if (id <= chapterId && (!config || id > config->id)) config = &chapter;
}

void BattleProgressInfo::StoreProgress(const NetBattleProgress& progress) {
    (progress.type == BattleType::CommonBattle ? UserInfo::curCommonBattleProgressInfo
                                               : UserInfo::curEliteBattleProgressInfo)
        ->UpdateProgress(progress.curChpaterId, progress.curBattleIndex);
}

bool BattleProgressInfo::IsBattled(const BattleConfig* battle, bool& readyToBattle) const {
    readyToBattle = false;
    if (!battle) return false;
    const bool common = battle->battleType == BattleType::CommonBattle;
    if (!common && battle->battleType != BattleType::EliteBattle) return false;
    if (curBattleIndex < 0) return true;
    if (!config) return false;
    if (battle->chapterID != curChapterId) return battle->chapterID < curChapterId;
    const auto& sequence = common ? config->commonBattleSequence : config->eliteBattleSequence;
    const auto found = std::ranges::find(sequence, battle->typeID);
    const int position = found == sequence.end() ? -1 : static_cast<int>(found - sequence.begin());
    // With curBattleIndex 2, positions 0 and 1 are won, 2 is ready and 3 is neither.
    readyToBattle = curBattleIndex == position;
    return curBattleIndex > position;
}

// After the last battle of a chapter comes the first one of the next chapter.
static const BattleConfig* GetFollowingBattle(const BattleConfig& battle) {
    const auto battleSequenceOf = [&](int chapterId) {
        const ChapterConfig* chapter = ConfigManager::chapterInfoConfig.GetConfigByID(chapterId);
        if (!chapter) return std::vector<int>();
        return battle.battleType == BattleType::CommonBattle ? chapter->commonBattleSequence
                                                             : chapter->eliteBattleSequence;
    };
    const std::vector<int> own = battleSequenceOf(battle.chapterID), next = battleSequenceOf(battle.chapterID + 1);
    const auto found = std::ranges::find(own, battle.typeID);
    // A distance above 1 means that another battle follows in this chapter. The last battle has
    // distance 1 and an unlisted one 0, and both go on to the next chapter.
    if (std::distance(found, own.end()) > 1) return ConfigManager::battleConfig.GetConfigByID(*(found + 1));
    return next.empty() ? nullptr : ConfigManager::battleConfig.GetConfigByID(next.front());
}

bool BattleProgressInfo::IsNextBattleWon(const BattleConfig* battle) const {
    bool isReady = false;
    // With no following battle, IsBattled gets null and returns false.
    return battle && IsBattled(GetFollowingBattle(*battle), isReady);
}
