#pragma once
#include "config/texts/TextConfig.h"

class Painter;

// What one does with a slave: kindly by day, harshly by night.
namespace Deeds {

const char* NameOf(TextConfigType deed);
bool IsKind(TextConfigType deed);
void Draw(Painter& painter, TextConfigType deed);  // around (0, 0), some 130 wide

}  // namespace Deeds
