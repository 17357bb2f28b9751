#pragma once
#include "config/texts/TextConfig.h"

class Painter;

// What a master can do to a slave: three kind and three harsh treatments.
namespace Deeds {

const char* NameOf(TextConfigType deed);
bool IsKind(TextConfigType deed);
void Draw(Painter& painter, TextConfigType deed);  // around the origin, about 130 units wide

}  // namespace Deeds
