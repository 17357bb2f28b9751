#pragma once
#include <cstdint>

// An amount of an item or currency, in replies as well as in costs and rewards of the tables.
struct NetItemInfo {
    int16_t typeID = 0;
    int num = 0;
};
