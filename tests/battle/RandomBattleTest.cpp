#include "battle/Battle.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "platform/base/Random.h"

// Random battles between any fighters of the tables, at any level and speed. Each must end. If the player loses because
// the time runs out, health must still have changed in the last ten seconds.
class RandomBattleTest : public Battle, public testing::WithParamInterface<int> {
protected:
    static int RandomFighter() {
        std::vector<int> all;
        for (const auto& [id, config] : ConfigManager::fighterConfig.GetAllConfig()) all.push_back(id);
        return all[static_cast<size_t>(Random::Range(0, static_cast<int>(all.size())))];
    }

    static std::vector<int> RandomFighters(int maxCount) {
        std::vector<int> list(static_cast<size_t>(Random::Range(1, maxCount + 1)));
        for (int& fighter : list) fighter = RandomFighter();
        return list;
    }

    int Health() const {
        int sum = 0;
        for (const Fighter* fighter : Manager().allFighter) sum += fighter->attribute->curHp;
        return sum;
    }
};

TEST_P(RandomBattleTest, RandomBattlesEndWithoutStalling) {
    Random::Seed(static_cast<uint32_t>(GetParam()));
    for (int battle = 0; battle < 3; ++battle) {
        Setup setup{.heroes = RandomFighters(4), .level = Random::Range(1, 99), .time = 60};
        setup.enemyLevel = std::clamp(setup.level + Random::Range(-15, 16), 1, 99);
        setup.stages = {RandomFighters(10), RandomFighters(10)};
        setup.beast = 10 * Random::Range(1, 5) + Random::Range(1, 6);
        if (Random::Range(0, 2)) setup.ambush = RandomFighters(4);
        SCOPED_TRACE(testing::PrintToString(setup.heroes) + " " + std::to_string(setup.level) + " against " +
                     testing::PrintToString(setup.stages) + " " + testing::PrintToString(setup.ambush) + " " +
                     std::to_string(setup.enemyLevel));
        Enter(setup);
        Manager().ChangeGameSpeed(static_cast<BattleSpeedLevel>(Random::Range(0, 4)));
        std::vector<int> health;  // total health of all fighters, once a second
        for (int seconds = 0; !result && seconds < 300; ++seconds) {
            Continue();
            Seconds(1);
            if (Manager().curState == BattleState::Fighting) health.push_back(Health());
        }
        ASSERT_TRUE(result);
        if (result == BattleResult::Lose && !Manager().userFighterList.empty()) {  // the time ran out
            ASSERT_GT(health.size(), 10u);
            EXPECT_NE(health.back(), health[health.size() - 10]);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Chance, RandomBattleTest, testing::Range(0, 6));
