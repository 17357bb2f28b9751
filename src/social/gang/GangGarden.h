#pragma once

class Painter;

// The peach garden where a gang meets: all of it, and each of those who keep something there, behind his table. They
// are painted around the middles of their areas.
namespace GangGarden {

void PaintGround(Painter& painter);
void PaintDiceKeeper(Painter& painter);
void PaintSteward(Painter& painter);
void PaintChest(Painter& painter);  // for what is given
void PaintHost(Painter& painter);
void PaintTrader(Painter& painter);
void PaintPlayers(Painter& painter);  // two at their game

}  // namespace GangGarden
