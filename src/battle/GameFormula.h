#pragma once

// The formulas of battles and of growth.
class GameFormula {
public:
    // What an attribute's level is worth at a fighter's level: a fraction, and the same in percent.
    static float AttrLv_2_Percent(int fighterLV, float attrLV);
    static float AttrLv_2_PercentDisplay(int fighterLV, float attrLV);
};
