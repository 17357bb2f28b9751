#pragma once
#include <cstdint>

// So many of an item or of a currency: an entry of a reply, of a cost or of an award in a table.
struct NetItemInfo {
    int16_t typeID = 0;
    int num = 0;
};
