#pragma once

// A change of an item or currency: the difference and the new count.
struct NetChangeItemInfo {
    int typeId = 0;
    int changeNum = 0;
    int curNum = 0;
};
