#pragma once

struct ItemConfig;

// An item and its count in the bag.
struct ItemInfo {
    const ItemConfig* config = nullptr;
    int curNum = 0;  // count in the bag, never negative
};
