#pragma once
#include <string>
#include <vector>

// A friend whom the player has beaten and who works for the player now. All times are seconds.
struct Slaver {
    int slaveId = 0;
    std::string nickName;
    std::string prefabName;  // as which the friend walks through the city
    std::string icon;
    int remainCompressTimes = 0;
    int remainCompressCDTime = 0;
    bool isSpeedup = false;
    int level = 0;
    int speed = 0;  // gold per hour
    int compressTotalTimes = 0;
    bool isBuyCompressCD = false;
    int slaveTime = 0;  // served so far
    int output = 0;     // gold
};

struct SlaverListModel {
    int compressTotalTimesToday = 0;
    std::vector<Slaver> slavers;
};
