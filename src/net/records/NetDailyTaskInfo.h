/*
 * Carries one daily task; curValue stays 0 if getAward is true.
 */
#pragma once

struct NetDailyTaskInfo {
    int typeId = 0;
    int curValue = 0;
    bool getAward = false;
};
