#pragma once

#include <cstdint>

enum class CurrencyType;

// Returns whether the player has this amount of gold or diamonds; if not, shows a message.
bool CheckFunds(CurrencyType type, int64_t cost);
