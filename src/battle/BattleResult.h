/*
 * Defines the two outcomes of a battle with fixed numbers.
 */
#pragma once

enum class BattleResult { Win = 0, Lose = 1 };
