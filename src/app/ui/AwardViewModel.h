#pragma once
#include <string>

enum class AwardViewType {
    Gold = 0,
    Diamond = 1,
    Strength = 2,
    LordExp = 3,
    Item = 4,
    Currency = 5,
    GangDonate = 2001
};

// One reward as the windows show it.
struct AwardViewModel {
    AwardViewType type = AwardViewType::Gold;
    std::string typeIconName;  // the sprite of an item, the id of a currency as text
    int awardNum = 0;
};
