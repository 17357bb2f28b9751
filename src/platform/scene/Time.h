#pragma once

#include <cstdint>

// Game time and real time, advanced once per frame. Game time ("scaled") runs at the speed that SetSpeed sets, or
// slower in slow motion, which SetScale starts and which is equally slow at every speed. It stops during a pause and
// while it is on hold. Resume also ends slow motion; SetOnHold(false) doesn't.
struct Time {
    static constexpr float FixedStepSeconds = 0.02f;

    static float Delta();          // scaled length of this frame; during a fixed step the length of the step
    static float UnscaledDelta();  // real length of this frame or step, independent of the time scale
    static double Now();           // scaled seconds since the start
    static double RealNow();       // unscaled seconds since the start
    // Now and RealNow for idle animations, as floats. Neither depends on the speed. They restart when a scene begins
    // after an hour, so that they stay precise enough.
    static float IdleAnimationTime();
    static float RealIdleAnimationTime();
    static int64_t Frame();

    static float Scale();  // below 1 in slow motion, 0 while paused
    static void SetScale(float scale);
    static float Speed();  // game seconds per real second
    static void SetSpeed(float speed);
    static void Pause();
    static void Resume();
    static void SetOnHold(bool value);
    static bool IsPaused();  // also true after SetOnHold(true)
};
