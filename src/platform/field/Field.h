#pragma once

class Painter;

// Draws the loaded scenes as their cameras see them: the main camera first, then those that effects bring.
struct Field {
    static void Draw(Painter& painter);
};
