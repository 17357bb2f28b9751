#pragma once

class Painter;

// Paints the background of the gang's garden, and the tables of its keepers around the centres of their tap areas.
namespace GangGarden {

void PaintGround(Painter& painter);
void PaintDiceKeeper(Painter& painter);
void PaintSteward(Painter& painter);
void PaintChest(Painter& painter);  // the chest for donations
void PaintHost(Painter& painter);
void PaintTrader(Painter& painter);
void PaintPlayers(Painter& painter);  // two players at a board game

}  // namespace GangGarden
