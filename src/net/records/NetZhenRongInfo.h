#pragma once
#include <string>
#include <vector>

#include "net/records/NetFighterInfo.h"

// A lineup in the format of the server.
struct NetZhenRongInfo {
    std::vector<int> shangzhengFigherIdList;  // ids of the heroes, in the order of the lineup
    int activeSkill1 = 0;
    int activeSkill2 = 0;
    int passiveSkill1 = 0;
    int passiveSkill2 = 0;
    int inBattleBeastTypeId = 0;
};

// Another player's lineup, for display.
struct NetPlayerZhenInfo {
    std::string nickName;
    std::string icon;
    int lordLv = 0;
    int powerNum = 0;
    std::vector<NetFighterBriefInfo> shangzhenPlayerList;
};
