#pragma once

class Painter;
class PartyItem;

// A feast in the gang's house: its half of the room, and the table with all that lies on it. What is closed lies in the
// dark; the candle is as long as the time that is left.
namespace FeastTable {

void PaintRoom(Painter& painter, const PartyItem& feast);
void PaintTable(Painter& painter, const PartyItem& feast);
void PaintPillar(Painter& painter);

}  // namespace FeastTable
