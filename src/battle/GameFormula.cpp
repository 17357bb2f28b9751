#include "battle/GameFormula.h"

#include <algorithm>

#include "config/parameters/GameConfig.h"

float GameFormula::AttrLv_2_Percent(int fighterLV, float attrLV) {
    return AttrLv_2_PercentDisplay(fighterLV, attrLV) / 100;
}

float GameFormula::AttrLv_2_PercentDisplay(int fighterLV, float attrLV) {
    if (fighterLV == 0) return 0;
    const auto highest = static_cast<float>(GameGlobalConfig::MaxAttrPercentNum());
    return std::max(0.0f, std::min(highest, attrLV / static_cast<float>(fighterLV)));
}
