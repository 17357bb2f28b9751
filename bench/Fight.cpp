/*
 * Measures single frames of a running battle. StartBattle describes both sides, hands them to the
 * GameManager and runs frames until the fighting begins, so that everything before it stays
 * outside the measurement. FrameOfAFight then times each frame by itself, because an average alone
 * would hide rare slow ones. EmptyGame must be created first, since the fighters are made from the
 * configuration tables.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "EmptyGame.h"
#include "battle/BattleInfo.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/fighters/FighterConfig.h"
#include "config/lords/LordConfig.h"
#include "game/GameManager.h"
#include "platform/base/Random.h"
#include "platform/program/Program.h"

// Targets for a battle of five against five without rendering: at least 200 times real time, and a 99th percentile of
// the frame time below 1.6 ms.

static constexpr float FrameSeconds = 1 / 60.0f;

static std::shared_ptr<FighterBattleAttribute> MakeHero(int typeId) {
    auto record =
        FighterBattleAttribute::GetLocalAttr(*ConfigManager::fighterConfig.GetConfigByID(typeId), 50, 3, 6, 40);
    record->id = typeId;
    record->maxHp *= 20;  // so that no fighter dies during the measurement
    // Taken after the multiplication, so that the hero starts with full health.
    record->curHp = record->maxHp;
    return record;
}

static void StartBattle() {
    auto info = std::make_shared<NormalModeBattleInfo>();
    info->battleTime = 100000;
    // The lord is the fifth fighter beside the four heroes.
    info->allUserFighterList.push_back(ConfigManager::lordData.GetLocalLordAttr(1, 50, 11, 3, 8));
    for (const int hero : {121, 124, 125, 126}) info->allUserFighterList.push_back(MakeHero(hero));
    info->userStrategy = std::make_shared<BattleStrategy>();
    info->userStrategy->SetAsDefault(info->allUserFighterList);
    info->stageQueue.push_back(std::make_shared<NormalModeStageInfo>());
    for (const int hero : {141, 114, 115, 134, 143}) info->stageQueue.front()->allEnemyList.push_back(MakeHero(hero));
    GameManager::m_instance->curBattleInfo = info;
    GameManager::m_instance->GoToBattle(ConfigManager::battleConfig.GetConfigByID(1002));
    BattleManager::OpenAuto = true;
    // Gives up after 3000 frames, 50 seconds of game time, without a message; the caller checks
    // the state.
    for (int i = 0; i < 3000; ++i) {
        Program::Frame(FrameSeconds);
        if (const auto* battle = BattleManager::instance(); battle && battle->curState == BattleState::Fighting) return;
    }
}

static void FrameOfAFight(benchmark::State& state) {
    const EmptyGame game;
    // Seeded before the battle is set up, so that random numbers drawn during the set-up repeat as
    // well.
    Random::Seed(1);
    StartBattle();
    if (!BattleManager::instance() || BattleManager::instance()->curState != BattleState::Fighting)
        state.SkipWithError("the fight didn't begin");
    std::vector<double> frameMilliseconds;
    for (auto _ : state) {
        const auto startTime = std::chrono::steady_clock::now();
        Program::Frame(FrameSeconds);
        frameMilliseconds.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - startTime).count());
    }
    double totalMilliseconds = 0;
    for (const double milliseconds : frameMilliseconds) totalMilliseconds += milliseconds;
    std::ranges::sort(frameMilliseconds);
    // 6000 frames stand for 100,000 ms of game time; if computing them took 400 ms, the result is
    // 250.
    state.counters["times real time"] =
        static_cast<double>(frameMilliseconds.size()) * 1000 * FrameSeconds / totalMilliseconds;
    // Of 6000 sorted times this is index 5940, so 59 frames took at least as long.
    state.counters["slowest of 100 (ms)"] = frameMilliseconds[frameMilliseconds.size() * 99 / 100];
    // 1 if the fight lasted to the end; with 0, the last frames measured something other than
    // fighting.
    state.counters["still fighting"] = BattleManager::instance()->curState == BattleState::Fighting;
}
BENCHMARK(FrameOfAFight)->Unit(benchmark::kMicrosecond)->Iterations(6000);  // 100 seconds at 60 frames per second
