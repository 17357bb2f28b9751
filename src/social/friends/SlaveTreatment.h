#pragma once
#include "config/texts/TextConfig.h"

class Painter;

// What a master can do to a slave: three kind and three harsh treatments.
namespace SlaveTreatment {

const char* GetTreatmentName(TextConfigType treatment);
bool IsKindTreatment(TextConfigType treatment);
// Draws the symbol of a treatment around the origin, about 130 units wide.
void Draw(Painter& painter, TextConfigType treatment);

}  // namespace SlaveTreatment
