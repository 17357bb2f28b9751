#pragma once

#include <cstdint>

enum class CurrencyType;

// Whether the player has so much gold or so many diamonds. If he hasn't, a message tells him.
bool CheckFunds(CurrencyType type, int64_t cost);
