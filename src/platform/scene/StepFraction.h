#pragma once

// Interpolation factor between fixed steps: the elapsed fraction of the current step, 0 to 1. Objects that move in
// fixed steps are drawn at the interpolated position.
float FixedStepFraction();
