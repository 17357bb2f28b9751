/*
 * Names the sides and states of a battle and flips a side.
 */
#pragma once

enum class BattleSide { User = 0, Enemy = 1, All = 2 };
enum class BattleState { Fighting = 0, NoFight = 1 };

/* All gives User, like Enemy. */
constexpr BattleSide Opposite(BattleSide side) {
    return side == BattleSide::User ? BattleSide::Enemy : BattleSide::User;
}
