// Fights battles from the configuration tables with a squad of the level that each battle is made for, to check their
// balance:
//
//     benchmarks battles 1001 1010      at normal speed
//     benchmarks battles 1001 1010 4    at the highest of the four speeds: as many victories, in half the time
//
// Prints one line per battle: first the results with the heroes' special skills, then without them. Each gives the
// number of wins, the shortest and the longest duration in seconds, and the average number of the player's fighters who
// died.

#include <algorithm>
#include <cstdio>
#include <map>
#include <optional>
#include <random>
#include <string>

#include "EmptyGame.h"
#include "battle/BattleInfo.h"
#include "battle/MonsterInfo.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/ui/BattleUI.h"
#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/battle/BattleConfig.h"
#include "config/fighters/FighterConfig.h"
#include "config/lords/LordConfig.h"
#include "config/modes/GuardBattleConfig.h"
#include "game/GameManager.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/guard/TDBattleInfo.h"
#include "platform/base/Random.h"
#include "platform/program/Program.h"
#include "platform/scene/Scenes.h"
#include "platform/services/Files.h"
#include "platform/ui/Button.h"
#include "platform/ui/Clicks.h"
#include "player/UserInfo.h"

namespace {

// Returns a different frame length each time, around 1/30 s, as on a phone. With equal ones, all fights of a battle
// would begin alike, and which of two almost simultaneous blows comes first could decide all of them.
std::minstd_rand s_frameLengthGenerator;
float NextFrameSeconds() {
    return std::uniform_real_distribution(0.7f, 1.3f)(s_frameLengthGenerator) / 30;
}

struct BattleEndListener : Tracked {
    std::optional<BattleResult> result;
    BattleEndListener() {
        for (const auto endEvent : {CustomEventType::Battle_Win, CustomEventType::Battle_Lose})
            EventManager::AddEventListener(endEvent, {this, &BattleEndListener::OnBattleEnd});
    }
    void OnBattleEnd(BaseEventBody& info) {
        result = info.type == CustomEventType::Battle_Win ? BattleResult::Win : BattleResult::Lose;
    }
};

// Creates a hero as a typical player of this level has him: stage, stars and unlocked skills match the level.
std::shared_ptr<FighterBattleAttribute> MakePlayerFighter(int typeId, int level) {
    constexpr int MinLevelOfStage[] = {1, 5, 10, 15, 20, 26, 32, 38, 44, 50, 56, 62};
    const int stage = static_cast<int>(std::ranges::upper_bound(MinLevelOfStage, level) - std::begin(MinLevelOfStage));
    const FighterConfig& config = *ConfigManager::fighterConfig.GetConfigByID(typeId);
    const int star = std::min(5, config.initStar + level / 20);
    auto record = FighterBattleAttribute::GetLocalAttr(config, level, star, stage, std::max(1, level * 3 / 4));
    const size_t unlockedSkillCount = stage < 2 ? 0 : stage < 4 ? 1 : stage < 7 ? 2 : 3;
    if (record->normalSkillList.size() > unlockedSkillCount) record->normalSkillList.resize(unlockedSkillCount);
    record->id = typeId;
    return record;
}

std::shared_ptr<FighterBattleAttribute> MakeEnemy(int id) {
    const MonsterInfo& monster = MonsterInfo::GetMonsterInfo(id);
    auto record = FighterBattleAttribute::GetLocalAttr(*ConfigManager::fighterConfig.GetConfigByID(monster.typeID),
                                                       monster.level, monster.star, monster.stage, monster.skillLv);
    record->id = id;
    return record;
}

using StagesByBattle =
    std::map<int, std::map<int, std::shared_ptr<NormalModeStageInfo>>>;  // by battle id and stage index

StagesByBattle ReadBattleStages() {
    StagesByBattle stages;
    ReadRows(Files::ReadAsset("Configs/battleStageConfig.json").Text(), [&](const Row& row) {
        auto stage = std::make_shared<NormalModeStageInfo>();
        if (const int lord = row["enemyLordID"].Int()) stage->allEnemyList.push_back(MakeEnemy(lord));
        for (const int id : row["enemyIDList"].Ints()) stage->allEnemyList.push_back(MakeEnemy(id));
        for (const int id : row["ambushIDList"].Ints()) stage->ambushEnemyList.push_back(MakeEnemy(id));
        stages[row["battleID"].Int()][row["index"].Int()] = stage;
    });
    return stages;
}

struct BattleStatistics {
    int winCount = 0;
    float minSeconds = 1000, maxSeconds = 0, fallenHeroCount = 0;
};

// Creates the set-up of a battle. A guard battle only needs its id, since it creates its waves of enemies itself.
std::shared_ptr<BattleInfo> CreateBattleInfo(const BattleConfig& battle,
                                             const std::map<int, std::shared_ptr<NormalModeStageInfo>>& stages) {
    if (battle.battleType != BattleType::GuardBattle) {
        auto info = std::make_shared<NormalModeBattleInfo>();
        for (const auto& [index, stage] : stages) info->stageQueue.push_back(stage);
        return info;
    }
    auto info = std::make_shared<TDBattleInfo>();
    for (const auto& [typeId, guard] : ConfigManager::guardBattleConfig.ConfigMap())
        if (guard.battleConfigId == battle.typeID) info->typeId = typeId;
    return info;
}

void RunBattle(const BattleConfig& battle, const std::map<int, std::shared_ptr<NormalModeStageInfo>>& stages,
               bool usesSkills, BattleStatistics& statistics) {
    // The player's level: in chapters that of the enemies, in other battles the required level.
    const bool isChapterBattle = battle.battleType <= BattleType::EliteBattle;
    const int level = isChapterBattle ? stages.begin()->second->allEnemyList.back()->level : battle.lvRequire;
    const auto info = CreateBattleInfo(battle, stages);
    info->battleTime = ConfigManager::battleGlobalConfig.GetConfigByType(battle.battleType)->battleTime;
    auto lord = ConfigManager::lordData.GetLocalLordAttr(1, level, 11, 3, 8);
    lord->mana_kill_recovery = 0.5f;
    info->allUserFighterList.push_back(lord);
    for (const int hero : {121, 122, 123, 125})
        if (hero != 125 || level > 1) info->allUserFighterList.push_back(MakePlayerFighter(hero, level));
    const float squadSize = static_cast<float>(info->allUserFighterList.size());
    info->userStrategy = std::make_shared<BattleStrategy>();
    if (usesSkills) info->userStrategy->SetAsDefault(info->allUserFighterList);

    GameManager::m_instance->curBattleInfo = info;
    BattleManager::OpenAuto = true;
    BattleEndListener endListener;
    GameManager::m_instance->GoToBattle(&battle);
    float seconds = 0, standingHeroCount = 0;
    for (int frame = 0; frame < 60000 && !endListener.result; ++frame) {
        const float frameSeconds = NextFrameSeconds();
        Program::Frame(frameSeconds);
        const auto* manager = BattleManager::instance();
        if (!manager || manager->curState != BattleState::Fighting) continue;
        const bool needsAutoPlay = seconds == 0 && battle.battleType == BattleType::GuardBattle;
        if (needsAutoPlay) ClickListener::Of(manager->bUI->autoPlayBtn->gameObject)->Click();
        seconds += frameSeconds;
        standingHeroCount = static_cast<float>(
            std::ranges::count_if(manager->userFighterList, [](const Fighter* fighter) { return !fighter->IsSummon; }));
    }
    statistics.winCount += endListener.result == BattleResult::Win;
    statistics.minSeconds = std::min(statistics.minSeconds, seconds);
    statistics.maxSeconds = std::max(statistics.maxSeconds, seconds);
    statistics.fallenHeroCount += squadSize - standingHeroCount;
    Scenes::Load(EmptyGame::SceneName);
    for (int i = 0; i < 3; ++i) Program::Frame(NextFrameSeconds());
}

}  // namespace

void SetBattleSpeed(int speed) {
    BattleManager::CachedBattleSpeedLevel = static_cast<BattleSpeedLevel>(std::clamp(speed, 1, 4) - 1);
}

int FightBattles(int firstBattleId, int lastBattleId) {
    const EmptyGame game;
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(1, -1);  // unlocks all features
    StagesByBattle stages = ReadBattleStages();
    constexpr int FightsPerBattle = 5;
    for (int id = firstBattleId; id <= lastBattleId; ++id) {
        const BattleConfig* battle = ConfigManager::battleConfig.GetConfigByID(id);
        if (!battle || (battle->battleType != BattleType::GuardBattle && !stages.contains(id))) continue;
        std::printf("%5d", id);
        for (const bool usesSkills : {true, false}) {
            BattleStatistics statistics;
            for (int fight = 0; fight < FightsPerBattle; ++fight) {
                Random::Seed(static_cast<uint32_t>(id + fight));
                s_frameLengthGenerator.seed(static_cast<uint32_t>(id + fight));
                RunBattle(*battle, stages[id], usesSkills, statistics);
            }
            std::printf("  %d of %d won, %3.0f to %3.0f s, %.1f fell", statistics.winCount, FightsPerBattle,
                        statistics.minSeconds, statistics.maxSeconds, statistics.fallenHeroCount / FightsPerBattle);
        }
        std::printf("  %s\n", battle->name.c_str());
        std::fflush(stdout);
    }
    return 0;
}
