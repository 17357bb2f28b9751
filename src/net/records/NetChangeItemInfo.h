#pragma once

// An item or currency whose count changed: by how much, and the count after it.
struct NetChangeItemInfo {
    int typeId = 0;
    int changeNum = 0;
    int curNum = 0;
};
