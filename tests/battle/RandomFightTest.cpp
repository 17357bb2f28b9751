/*
 * Lets random teams fight on a bare battlefield and watches their total health and the values of
 * each fighter. Everything random is drawn after Random::Seed with the test's parameter, so a seed
 * leads to the same teams again. The first test plays ten fights per seed and looks for standstill
 * and values out of range. The second plays one fight at two speeds and compares the outcomes.
 */
#include <cmath>

#include "battle/Battlefield.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "platform/base/Random.h"
#include "platform/scene/Time.h"

// Random fights between any heroes of the tables, at any level and speed. They must not stall, and all values must stay
// in their ranges.
class RandomFightTest : public Battlefield, public testing::WithParamInterface<int> {
protected:
    // Places one to five fighters of level 1 to 60 on each side, since Random::Range excludes its
    // upper bound. The returned text lists them as hero:level with a bar after each side, so that
    // a failure message names the teams.
    std::string PlaceRandomFighters() {
        std::vector<int> heroes;
        for (const auto& [id, config] : ConfigManager::fighterConfig.GetAllConfig()) heroes.push_back(id);
        std::string who;
        for (const BattleSide side : {BattleSide::User, BattleSide::Enemy}) {
            for (int count = Random::Range(1, 6); count > 0; --count) {
                const int hero = heroes[Random::Range(0, static_cast<int>(heroes.size()))];
                const int level = Random::Range(1, 61);
                Place(side, hero, level);
                who += std::to_string(hero) + ":" + std::to_string(level) + " ";
            }
            who += "| ";
        }
        return who;
    }

    int Health() {
        int sum = 0;
        for (const Fighter* fighter : field->allFighter) sum += fighter->attribute->curHp;
        return sum;
    }

    void CheckRanges() {
        for (const Fighter* fighter : field->allFighter) {
            if (!fighter->IsSelfValid()) continue;  // skips fighters who are dead or being revived
            const FighterBattleAttribute& record = *fighter->attribute;
            ASSERT_GT(record.curHp, 0) << record.name;
            ASSERT_LE(record.curHp, record.maxHp) << record.name;
            ASSERT_GT(record.curAttackInterval, 0) << record.name;
            ASSERT_GE(fighter->view->motionSpeed, 0) << record.name;
            const glm::vec3 position = fighter->gameObject->Position();
            ASSERT_TRUE(std::abs(position.x) < 200 && std::abs(position.y) < 20 && std::abs(position.z) < 200)
                << record.name;
        }
    }
};

TEST_P(RandomFightTest, RandomFightsDoNotStallAndKeepValuesInRange) {
    Random::Seed(static_cast<uint32_t>(GetParam()));
    for (int fight = 0; fight < 10; ++fight) {
        Clear();
        SCOPED_TRACE(PlaceRandomFighters());
        field->ChangeGameSpeed(static_cast<BattleSpeedLevel>(Random::Range(0, 4)));
        StartFight();
        // Weak fighters may need more than 60 seconds to win, but the total health must change every ten seconds.
        int health = Health();
        for (int seconds = 0; field->curState == BattleState::Fighting && seconds < 60; ++seconds) {
            Seconds(1);
            CheckRanges();
            // A failed ASSERT in CheckRanges leaves only that method, so the test has to stop
            // itself here.
            if (HasFatalFailure()) return;
            // The counter is 9 when ten seconds have passed, then 19 and so on, so health is
            // compared over full ten seconds.
            if (seconds % 10 != 9) continue;
            const int now = Health();
            ASSERT_NE(now, health) << "after " << seconds << " s";
            health = now;
        }
    }
}

TEST_P(RandomFightTest, FightTakesTheSameCourseInHalfTheTimeAtTwiceTheSpeed) {
    const auto fight = [&](BattleSpeedLevel speed) {
        // Seeding again for each run gives both fights the same teams and the same sequence of
        // random numbers.
        Random::Seed(static_cast<uint32_t>(GetParam()));
        Clear();
        PlaceRandomFighters();
        field->ChangeGameSpeed(speed);
        StartFight();
        float seconds = 0;
        // Real seconds times the speed are battle seconds, so both runs stop at the same point of
        // the battle: 30 real seconds at speed 1, but 15 at speed 2.
        while (field->curState == BattleState::Fighting && Time::Speed() * seconds < 30) {
            Seconds(0.1f);
            seconds += 0.1f;
        }
        return std::pair(Health(), Time::Speed() * seconds);
    };
    const auto [health, seconds] = fight(BattleSpeedLevel::Normal);
    const auto [healthAfterFastFight, fastSeconds] = fight(BattleSpeedLevel::V_VeryFast);
    EXPECT_EQ(healthAfterFastFight, health);
    // At double speed, a step of 0.1 real seconds covers 0.2 battle seconds, so the end of the
    // fight can be noticed that much later.
    EXPECT_NEAR(fastSeconds, seconds, 0.21f);
}

INSTANTIATE_TEST_SUITE_P(Chance, RandomFightTest, testing::Range(0, 4));
