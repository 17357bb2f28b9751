#pragma once

class Painter;

// Paints the gang's garden: its background, and the NPCs and objects that can be tapped, each around the centre of its
// tap area.
namespace GangGarden {

void PaintGround(Painter& painter);
void PaintDiceKeeper(Painter& painter);
void PaintSteward(Painter& painter);
void PaintChest(Painter& painter);  // the chest for donations
void PaintHost(Painter& painter);
void PaintTrader(Painter& painter);
void PaintPlayers(Painter& painter);  // two players at a board game

}  // namespace GangGarden
