#pragma once

#include <cstdint>

// The clocks of the frame loop. Scaled time follows the game's speed and stands still while the game is paused.
// Pause is a factor of its own over the scale that skills set; resuming also sets that scale to 1. Hold is a third one,
// after which everything goes on as it was.
struct Time {
    static constexpr float StepLength = 0.02f;

    static float Delta();          // of this frame, scaled; within a fixed step the length of the step
    static float UnscaledDelta();  // the same in real seconds
    static double Now();           // since the start, scaled
    static double RealNow();       // since the start, unscaled
    // The same two for what sways, drifts and burns by itself. They fit a float however long the game runs: after an
    // hour they begin anew with the next scene, where nobody sees it.
    static float Sway();
    static float RealSway();
    static int64_t Frame();

    static float Scale();  // 0 while paused
    static void SetScale(float scale);
    static void Pause();
    static void Resume();
    static void Hold(bool value);
    static bool IsPaused();  // or held
};
