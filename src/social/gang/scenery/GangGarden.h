#pragma once

class Painter;

// Paints the gang's garden: its background, and the NPCs and objects that can be tapped, each around the centre of its
// tap area.
namespace GangGarden {

void DrawGround(Painter& painter);
void DrawDiceKeeper(Painter& painter);
void DrawSteward(Painter& painter);
void DrawChest(Painter& painter);  // the chest for donations
void DrawFeastHost(Painter& painter);
void DrawTrader(Painter& painter);
void DrawBoardGamePlayers(Painter& painter);  // two players at a board game

}  // namespace GangGarden
