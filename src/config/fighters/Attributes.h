#pragma once
#include "config/fighters/FighterAttrMap.h"

class Row;

// Reads the attribute columns that several tables share. The map always has all attributes of its kind, zeros included.
namespace Attributes {
FighterAttrMap Bonus(const Row& row);               // 15 integers: bonus of equipment, of a set or of the formation
FighterAttrMap ReadBonusPerLevel(const Row& row);   // 15 floats: increase of a beast's bonus per level
FighterAttrMap ReadBaseValues(const Row& row);      // 16 integers: the starting values of a hero or lord
FighterAttrMap ReadGrowthPerLevel(const Row& row);  // 5 floats: growth of a hero or lord per level
}  // namespace Attributes
