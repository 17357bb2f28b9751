#pragma once

struct ItemConfig;

// An entry of the bag.
struct ItemInfo {
    const ItemConfig* config = nullptr;
    int curNum = 0;  // never below 0
};
