#pragma once

struct NetStrengInfo {
    int curStrength = 0;
    int maxStrength = 0;
    int leftCdTime = 0;  // seconds until the next point of stamina
};
