#pragma once

#include <cstdint>

// Game time and real time, advanced once per frame. Game time ("scaled") runs at the speed that SetScale sets, and
// stops during a pause and while it is on hold. Resume also resets the speed to 1; SetOnHold(false) leaves it
// unchanged.
struct Time {
    static constexpr float FixedStepSeconds = 0.02f;

    static float Delta();          // scaled length of this frame; during a fixed step the length of the step
    static float UnscaledDelta();  // real length of this frame or step, independent of the time scale
    static double Now();           // scaled seconds since the start
    static double RealNow();       // unscaled seconds since the start
    // Now and RealNow for idle animations, as floats. They restart when a scene begins after an hour, so that they stay
    // precise enough.
    static float IdleAnimationTime();
    static float RealIdleAnimationTime();
    static int64_t Frame();

    static float Scale();  // 0 while paused
    static void SetScale(float scale);
    static void Pause();
    static void Resume();
    static void SetOnHold(bool value);
    static bool IsPaused();  // also true after SetOnHold(true)
};
