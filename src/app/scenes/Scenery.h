#pragma once

// Adds a mountain range as background for a scene without one; the seed determines its shape.
void AddScenery(int seed);
