#pragma once

// Mountains behind a scene that has nothing else to look at; every seed is another range.
void AddScenery(int seed);
