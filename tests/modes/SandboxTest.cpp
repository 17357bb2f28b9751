/*
 * Loads the sandbox battle scene directly by name, waits until the fight is running and checks
 * that five fighters stand on each side.
 */
#include "Game.h"
#include "battle/flow/BattleManager.h"
#include "platform/scene/Scenes.h"

class SandboxTest : public Game {};

TEST_F(SandboxTest, SandboxBattleStartsWithoutAServer) {
    StartEmpty(false);
    Scenes::Load("TestArenaBattle");
    ASSERT_TRUE(WaitForScene("ArenaBattle"));
    EXPECT_TRUE(WaitFor([] { return BattleManager::instance()->curState == BattleState::Fighting; }));
    EXPECT_EQ(BattleManager::instance()->userFighterList.size(), 5u);
    EXPECT_EQ(BattleManager::instance()->enemyFighterList.size(), 5u);
}
