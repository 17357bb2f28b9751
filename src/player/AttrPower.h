#pragma once
#include "config/fighters/FighterAttrMap.h"

// The contribution of the attributes to the power of a hero or lord. Float rounding depends on the order of the
// additions, and the server does the same: don't reorder them.
template <class Info>
float AttrPower(const Info& info) {
    const auto attr = [&](FighterAttrEnum type) { return info.GetCurAttr(type); };
    using enum FighterAttrEnum;
    float power = attr(Hp) / 22 + attr(Power_physical);
    power += attr(Power_magical);
    power += (attr(Armor_physical) + attr(Armor_magical)) * 3.7f;
    power += (attr(Crit_physical) + attr(Crit_magical) + attr(Dodge)) / 15;
    power += (attr(Suck_blood) + (attr(Resistance_physical) +
                                  (attr(Chuantou_physical) + attr(Chuantou_magical) + attr(Resistance_magical)))) /
             10;
    return attr(HpRecovery_changeStage) / 20 + power;
}
