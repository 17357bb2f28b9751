#pragma once

// How much of a fixed step has passed since the last one, from 0 to 1: what moves in steps is drawn on its way.
float SinceStep();
