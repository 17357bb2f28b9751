/*
 * Puts the player into battles and plays them through for the tests. A battle either comes from a
 * Setup, built locally without the server's knowledge, or is requested from the server by Begin;
 * both ways end in the same Enter, which loads the scene. The waiting methods then advance time in
 * small steps and tap through whatever holds up the fight. The outcome arrives by event and lands
 * in result, which Enter clears for each new battle.
 */
#include "battle/Battle.h"

#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/fighters/FighterConfig.h"
#include "config/lords/LordConfig.h"
#include "game/GameManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/Net.h"
#include "platform/scene/Scenes.h"
#include "player/UserInfo.h"

// Writes the outcome through a reference to the fixture's result, so that object has to outlive
// this one. One handler serves both events and tells them apart by their type.
Battle::Ending::Ending(std::optional<BattleResult>& target) : result(target) {
    const auto over = [this](BaseEventBody& info) {
        result = info.type == CustomEventType::Battle_Win ? BattleResult::Win : BattleResult::Lose;
    };
    EventManager::AddEventListener(CustomEventType::Battle_Win, {this, over});
    EventManager::AddEventListener(CustomEventType::Battle_Lose, {this, over});
}

void Battle::SetUp() {
    StartLoggedIn([](local_server::Role& role) {
        role.level = 60;
        for (local_server::Hero& hero : role.heroes) hero.level = 60;
    });
    // Starts listening before any test can enter a battle, so an early outcome isn't missed.
    m_ending.emplace(result);
}

std::shared_ptr<FighterBattleAttribute> Battle::Monster(int typeId, int level) {
    // One argument grows with every eight levels through integer division: level 1 gives 1, level
    // 40 gives 6 and level 60 gives 8.
    auto record = FighterBattleAttribute::GetLocalAttr(*ConfigManager::fighterConfig.GetConfigByID(typeId), level, 2,
                                                       1 + level / 8, level);
    // The record is identified by its type, so two enemies of the same type have the same id.
    record->id = typeId;
    return record;
}

void Battle::Enter(const Setup& setup) {
    auto info = std::make_shared<NormalModeBattleInfo>();
    info->battleTime = setup.time;
    auto lord = ConfigManager::lordData.GetLocalLordAttr(1, setup.level, setup.beast, 3, 8);
    lord->id = 1;
    info->allUserFighterList.push_back(lord);
    for (const int hero : setup.heroes) info->allUserFighterList.push_back(Monster(hero, setup.level));
    info->userStrategy = std::make_shared<BattleStrategy>();
    // Needs the finished list, since the default cast order is derived from the fighters in it.
    info->userStrategy->SetAsDefault(info->allUserFighterList);
    for (const std::vector<int>& enemies : setup.stages) {
        auto stage = std::make_shared<NormalModeStageInfo>();
        for (const int enemy : enemies) stage->allEnemyList.push_back(Monster(enemy, setup.enemyLevel));
        info->stageQueue.push_back(stage);
    }
    // Ambushers belong to the first stage, so a setup with an ambush needs at least one stage.
    for (const int enemy : setup.ambush)
        info->stageQueue.front()->ambushEnemyList.push_back(Monster(enemy, setup.enemyLevel));
    Enter(info, setup.battle);
}

// The battle info has to be in place before the scene is entered. A failed ASSERT leaves only this
// method, and the calling test goes on.
void Battle::Enter(const std::shared_ptr<BattleInfo>& info, int battle) {
    result.reset();
    GameManager::m_instance->curBattleInfo = info;
    ASSERT_TRUE(GameManager::m_instance->GoToBattle(ConfigManager::battleConfig.GetConfigByID(battle)));
    Frames();
    ASSERT_TRUE(WaitForScene(GameManager::m_instance->currentScene));
}

bool Battle::Begin(int battle) {
    std::shared_ptr<BattleInfo> info;
    bool failed = false;
    Tracked owner;
    bool lineup = false;
    UserInfo::UpdatePVEZhenRong({&owner, [&] { lineup = true; }});
    // The request below contains the player's lineup, so it can't be put together before the
    // lineup has arrived.
    EXPECT_TRUE(WaitFor([&] { return lineup; }));
    const auto begun = [&](ActionResult* reply) { info = reply->Record<BattleInfo>("newBattle"); };
    const BattleType type = ConfigManager::battleConfig.GetConfigByID(battle)->battleType;
    ActionParam param = ActionGeneralTranslate::PushZhenInfoIntoParam(UserInfo::pveZhenRong.get());
    ActionType action = ActionType::PveBattle;
    // The kinds of battle differ in their request and in the name under which the battle's id is
    // sent. Boss and weapon battles share one request and therefore also send their type.
    if (type == BattleType::WeaponBattle || type == BattleType::BossBattle) {
        param.Short("battleType", static_cast<int>(type)).Short("battleConfigId", battle);
        action = ActionType::BossBattle;
    } else if (type == BattleType::GuardBattle) {
        param.Short("battleConfigId", battle);
        action = ActionType::GuardBattleStart;
    } else {
        param.Short("battleTypeId", battle);
    }
    Net::Send(action, {&owner, begun}, param, {&owner, [&] { failed = true; }});
    // Ends on either answer. After a refusal info stays empty, no scene is loaded, and the caller
    // gets false.
    EXPECT_TRUE(WaitFor([&] { return info || failed; }));
    if (info) Enter(info, battle);
    return info != nullptr;
}

void Battle::Continue() {
    for (const char* button : {"dialogue", "changeStageBtn"})
        if (Sees(button)) Tap(button);
}

bool Battle::WaitForFight() {
    // Gives up after 100 steps of 0.2 seconds, which are 20 seconds of play. The return value
    // tells whether the fight has really begun.
    for (int i = 0; i < 100 && Manager().curState != BattleState::Fighting; ++i) {
        Continue();
        Seconds(0.2f);
    }
    return Manager().curState == BattleState::Fighting;
}

std::optional<BattleResult> Battle::FightToTheEnd(float seconds) {
    // Returns at once if the battle has already been decided. If the time runs out, the returned
    // optional is empty, which equals neither Win nor Lose.
    for (float fought = 0; !result && fought < seconds; fought += 0.5f) {
        Continue();
        Seconds(0.5f);
    }
    return result;
}

void Battle::KillAll(BattleSide side) {
    // Works on a copy, because a fighter who is killed leaves the manager's lists while the loop
    // runs.
    const std::vector<Fighter*> all = Manager().GetFriendFighterList(side, FighterAttackType::None);
    for (Fighter* fighter : all) fighter->BeenSeckill();
}
