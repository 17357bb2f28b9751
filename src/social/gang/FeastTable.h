#pragma once

class Painter;
class PartyItem;

// Paints one of the gang's feasts: its half of the room and its table. A closed feast is dark; the length of the candle
// shows the remaining time.
namespace FeastTable {

void PaintRoom(Painter& painter, const PartyItem& feast);
void PaintTable(Painter& painter, const PartyItem& feast);
void PaintPillar(Painter& painter);

}  // namespace FeastTable
