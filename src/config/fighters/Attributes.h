#pragma once
#include "player/FighterAttrMap.h"

class Row;

// The attributes that many kinds of rows give, always all of them, also those of 0.
namespace Attributes {
FighterAttrMap Bonus(const Row& row);           // fifteen whole numbers: of equipment, suits, the formation
FighterAttrMap BonusPerLevel(const Row& row);   // the same with fractions
FighterAttrMap Initial(const Row& row);         // sixteen whole numbers: what a hero or lord starts with
FighterAttrMap GrowthPerLevel(const Row& row);  // five, with fractions
}  // namespace Attributes
