#include "battle/Battlefield.h"

class FighterBattleTest : public Battlefield {};

TEST_F(FighterBattleTest, TwoSquadsFightUntilOneIsGone) {
    Fighter* strong = Place(BattleSide::User, 111, 30);
    Place(BattleSide::User, 113, 30);
    Fighter* weak = Place(BattleSide::Enemy, 112, 5);
    Place(BattleSide::Enemy, 114, 5);
    EXPECT_TRUE(FightToTheEnd());
    EXPECT_EQ(field->curResult, BattleResult::Win);
    EXPECT_TRUE(strong->IsSelfValid());
    EXPECT_FALSE(weak->IsSelfValid());
    Seconds(4);
    EXPECT_FALSE(Exists(weak));  // the fallen are taken away
}
