/*
 * Checks automatic casting on two levels. The first tests work on BattleStrategy alone: they
 * change a lineup or remove entries and compare priorities and the next fighter to cast. The
 * others enter a battle, unlock and switch on automatic play, and watch who casts, either through
 * cast events or by comparing each fighter's current skill from frame to frame. Those battles pit
 * the player against a level 99 enemy, so that the fight outlasts the observation.
 */
#include <gmock/gmock.h>

#include "battle/Battle.h"
#include "battle/fighter/FighterView.h"
#include "battle/lord/Lord.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "skills/BaseSkill.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class AutoCastTest : public Battle {
protected:
    // Uses the type id as the hero's id too, so tests can look up entries with the same numbers
    // with which they build the lineup.
    static std::shared_ptr<FighterInfo> Hero(int typeId) {
        auto hero = std::make_shared<FighterInfo>(ConfigManager::fighterConfig.GetConfigByID(typeId));
        hero->id = typeId;
        return hero;
    }

    // The automatic cast order as pairs of priority and fighter id. An empty entry has the id -1.
    static std::vector<std::pair<int, int>> CastOrder(const BattleStrategy& plan) {
        std::vector<std::pair<int, int>> order;
        for (const auto& entry : plan.CastList()) order.emplace_back(entry->Priority, entry->FighterId);
        return order;
    }

    // Records the ids of the user's fighters in the order in which they cast their special skills.
    struct Casts : Tracked {
        std::vector<int> who;
        Casts() {
            // The event is raised for ordinary skills too, so the skill is compared with the
            // caster's special skill. The event has to come from a Fighter, since the result of
            // the cast is used without a null check.
            const auto note = [this](BaseEventBody& info) {
                const auto* fighter = dynamic_cast<Fighter*>(info.dispather());
                if (fighter->IsOnUserSide() && info.eventData().Object<BaseSkill>() == fighter->specialSkill)
                    who.push_back(fighter->attribute->id);
            };
            EventManager::AddEventListener(CustomEventType::Fighter_start_cast, {this, note});
        }
    };
};

}  // namespace

TEST_F(AutoCastTest, AutoCastOrderKeepsPrioritiesWhenHeroesChange) {
    const int maxCasts = BattleStrategy::MaxStrategySkillCnt();
    BattleStrategy::Lineup lineup;
    for (const int type : {111, 112, 113, 114, 115, 116}) lineup.push_back(Hero(type));
    BattleStrategy plan;
    plan.UpdateWithFighter(lineup);
    // The order holds no more entries than the game allows. With a limit of 4, for example, six
    // heroes would give four entries.
    EXPECT_EQ(plan.CastList().size(), static_cast<size_t>(std::min(maxCasts, 6)));

    // Leaves heroes 111 and 112. The update has to drop the entries of the other four.
    lineup.resize(2);
    plan.UpdateWithFighter(lineup);
    EXPECT_TRUE(BattleStrategy::IsStrategyComplete(lineup, &plan));
    EXPECT_EQ(plan.GetFighterSkill(113), nullptr);
    lineup[0] = Hero(121);
    // The plan still names 111 and doesn't know 121, so it no longer fits the lineup.
    EXPECT_FALSE(BattleStrategy::IsStrategyComplete(lineup, &plan));
    plan.UpdateWithFighter(lineup);  // the new hero takes the first free place in the cast order
    EXPECT_EQ(plan.GetFighterSkill(121)->Priority, 1);
    // 121 got the place 1 that 111 left behind, and 112 keeps 2 instead of moving up.
    EXPECT_EQ(plan.GetFighterSkill(112)->Priority, 2);

    const auto clone = plan.Clone();
    EXPECT_EQ(CastOrder(*clone), CastOrder(plan));
    // Removing an entry from the copy must not touch the original, so the two can't share one
    // list.
    clone->RemoveSkill(clone->GetFighterSkill(112));
    EXPECT_TRUE(plan.GetFighterSkill(112));
    // No hero is available, so all entries go. An empty plan counts as complete for an empty
    // lineup.
    plan.CleanNotAvailbleSkill({});
    EXPECT_THAT(plan.CastList(), IsEmpty());
    EXPECT_TRUE(BattleStrategy::IsStrategyComplete({}, &plan));
}

TEST_F(AutoCastTest, AutoCastOrderContinuesAfterHeroesAreRemoved) {
    BattleStrategy plan;
    // Makes the fighters 10, 20 and 30, who cast in this order.
    for (int i = 1; i <= 3; ++i) plan.AddSkill(std::make_shared<AutoCastSkillInfo>(1, 10 * i, false, i));
    const auto next = [&] {
        const auto entry = plan.GetNextCastSkillInfo();
        return entry ? entry->FighterId : 0;
    };
    EXPECT_EQ(next(), 10);
    EXPECT_EQ(next(), 20);
    // 10 stands before the current position, so the position has to move back by one with the
    // list. Otherwise 30 would be skipped and 20 would cast twice in a row.
    plan.RemoveSkillAndMoveIndex(plan.GetFighterSkill(10));
    EXPECT_EQ(next(), 30);
    EXPECT_EQ(next(), 20);
    plan.RemoveSkillAndMoveIndex(plan.GetFighterSkill(30));  // this hero was next to cast, and last in the order
    // The position pointed past the end after the removal and has to wrap to the start.
    EXPECT_EQ(next(), 20);
    plan.RemoveSkillAndMoveIndex(plan.GetFighterSkill(20));
    // An empty order gives a null entry, which next turns into 0.
    EXPECT_EQ(next(), 0);
}

TEST_F(AutoCastTest, AutoPlayWaitsForTheStunnedHeroWhoseTurnIsNext) {
    Enter({.heroes = {122, 124, 125}, .stages = {{212}}, .level = 1, .enemyLevel = 99, .time = 600});
    // Moves the chapter progress past the point at which automatic play is unlocked; before that,
    // the button just shows a toast.
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 0);
    ASSERT_TRUE(WaitForFight());
    for (Fighter* fighter : Manager().allFighter) fighter->wudi = true;
    std::vector<int> plan;
    for (const auto& record : Manager().userFighterList)
        if (record->specialSkill) plan.push_back(record->attribute->id);
    ASSERT_EQ(plan.size(), 3u);

    Casts casts;
    Tap("autoPlayBtn");
    ASSERT_TRUE(WaitFor([&] { return casts.who.size() >= 3; }, 10));
    // The first three casts are one full round: each hero once, in whatever order automatic play
    // uses.
    std::vector<int> round(casts.who.begin(), casts.who.begin() + 3);
    EXPECT_THAT(round, testing::UnorderedElementsAreArray(plan));

    Fighter* held = nullptr;  // the fighter who is stunned when it is his turn to cast
    // The round repeats, so the next caster follows from the number of casts so far. After 4
    // casts, for example, 4 % 3 = 1 selects the second caster of the round.
    const int turn = round[casts.who.size() % 3];
    for (Fighter* fighter : Manager().userFighterList)
        if (fighter->attribute->id == turn) held = fighter;
    // The stun outlasts the five seconds of waiting. During this time no other hero may cast in
    // his place, since automatic play waits and doesn't skip him.
    held->ActStun(20);
    casts.who.clear();
    Seconds(5);
    EXPECT_THAT(casts.who, IsEmpty());
    // Ends the stun early. The held hero must then be the first to cast.
    held->stunTime = 0;
    Seconds(3);
    ASSERT_FALSE(casts.who.empty());
    EXPECT_EQ(casts.who.front(), turn);

    // A hero who falls when it is his turn, and is revived, keeps his place.
    held->BeenSeckill();
    held->StopDead();
    // Gives automatic play time to notice that he has fallen. He has to be registered with the
    // manager again before he is revived.
    Seconds(2.5f);
    Manager().Register(held);
    held->Revive(1);
    casts.who.clear();
    Seconds(5);
    EXPECT_THAT(casts.who, testing::Contains(turn));
}

// 张飞 begins his skill 挑战 at about the time at which automatic play wants to cast his ultimate.
TEST_F(AutoCastTest, AutoPlayDoesNotInterruptAHerosOwnSkill) {
    Enter({.heroes = {122, 123, 125}, .stages = {{212}}, .enemyLevel = 99, .time = 600});
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 0);
    ASSERT_TRUE(WaitForFight());
    for (Fighter* fighter : Manager().allFighter) fighter->wudi = true;
    Tap("autoPlayBtn");
    // Both maps hold what was seen in the previous frame. std::exchange reads the old value and
    // stores the new one in a single step.
    std::map<const Fighter*, const BaseSkill*> previousCasts;
    std::map<const Fighter*, float> clipSeconds;
    int ownSkills = 0, ultimates = 0;
    // 1800 frames, which are 30 seconds of play.
    for (int i = 0; i < 30 * 60; ++i) {
        Frames();
        for (const Fighter* fighter : Manager().userFighterList) {
            if (fighter->IsLord()) continue;
            const BaseSkill* cast = fighter->CurrentCast();
            const BaseSkill* previousCast = std::exchange(previousCasts[fighter], cast);
            const float previousClipSeconds =
                std::exchange(clipSeconds[fighter], fighter->view->body.animator->ClipSeconds());
            // Only the frame in which a new skill begins matters. The clip time must come from the
            // frame before, since the animator may already be playing the new clip.
            if (cast == previousCast || !cast) continue;
            ++(cast == fighter->specialSkill ? ultimates : ownSkills);
            constexpr float LastHitSeconds = 0.8f;
            // A skill may directly follow another only if the earlier clip had run for 0.8
            // seconds. The tolerance of 0.02 covers the one frame (about 0.017 seconds) between
            // two looks.
            EXPECT_TRUE(!previousCast || previousClipSeconds >= LastHitSeconds - 0.02f)
                << fighter->attribute->id << " at frame " << i;
        }
    }
    // Enough casts of both kinds must have occurred, or the check in the loop would have had
    // hardly anything to judge.
    EXPECT_GT(ownSkills, 3);
    EXPECT_GT(ultimates, 3);
}

// Each ultimate pauses the battle, so automatic play must only cast it once or twice in 20 seconds.
TEST_F(AutoCastTest, AutoPlayCastsTheLordsUltimateAtMostTwiceInTwentySeconds) {
    struct Ultimates : Tracked {
        int count = 0;
        void OnEvent(BaseEventBody&) { ++count; }
    } ultimates;
    Enter({.heroes = {121}, .stages = {{212}}, .level = 1, .enemyLevel = 99, .beast = 12, .time = 600});
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 0);
    ASSERT_TRUE(WaitForFight());
    for (Fighter* fighter : Manager().allFighter) fighter->wudi = true;
    // Listens before automatic play is switched on, so that an immediate first cast is counted
    // too.
    EventManager::AddEventListener(CustomEventType::Lord_Start_UltimateCast, {&ultimates, &Ultimates::OnEvent});
    Tap("autoPlayBtn");
    Seconds(20);
    // The lower bound matters as well: without it, the test would pass if automatic play didn't
    // cast the ultimate at all.
    EXPECT_GE(ultimates.count, 1);
    EXPECT_LE(ultimates.count, 2);
}
