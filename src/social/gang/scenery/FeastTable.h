#pragma once

class Painter;
class PartyItem;

// Paints one of the gang's feasts: its half of the room and its table. A closed feast is dark; the length of the candle
// shows the remaining time.
namespace FeastTable {

void DrawRoom(Painter& painter, const PartyItem& feast);
void DrawTable(Painter& painter, const PartyItem& feast);
void DrawPillar(Painter& painter);

}  // namespace FeastTable
