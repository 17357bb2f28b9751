/*
 * Holds the game and real clocks, which World::Frame advances once per frame through
 * AdvanceClocks. The game time gained is also collected for fixed steps: TakeDueStepCount takes
 * out the whole steps, and FixedStepFraction reports what remains. Between BeginStep and EndStep,
 * the two deltas give the length of a step instead of that of the frame.
 */
#include "platform/scene/Time.h"

#include <algorithm>

#include "platform/scene/StepFraction.h"
#include "platform/scene/WorldState.h"

namespace {

struct Clocks {
    float unscaledDelta = 0;
    float delta = 0;
    double now = 0;
    double realNow = 0;
    double idleAnimationNow = 0;
    double idleAnimationStart = 0;
    double realIdleAnimationStart = 0;
    int64_t frame = 0;
    float scale = 1;
    float speed = 1;
    bool isPaused = false;
    bool isOnHold = false;
    double secondsSinceLastStep = 0;
    float realStepSeconds = 0;
    bool isInFixedStep = false;
};

Clocks clocks;

// Maximum length of a frame in seconds. Longer ones are cut off, so that the game doesn't jump after the phone was
// asleep.
constexpr float MaxFrameSeconds = 0.3f;

// Moves the start of each clock separately. The clocks stay doubles, and only the difference
// becomes a float.
void RestartIdleAnimationTime(double maxIdleSeconds) {
    if (clocks.idleAnimationNow - clocks.idleAnimationStart > maxIdleSeconds)
        clocks.idleAnimationStart = clocks.idleAnimationNow;
    if (clocks.realNow - clocks.realIdleAnimationStart > maxIdleSeconds) clocks.realIdleAnimationStart = clocks.realNow;
}

}  // namespace

float Time::Delta() {
    return clocks.isInFixedStep ? FixedStepSeconds : clocks.delta;
}
float Time::UnscaledDelta() {
    return clocks.isInFixedStep ? clocks.realStepSeconds : clocks.unscaledDelta;
}
double Time::Now() {
    return clocks.now;
}
double Time::RealNow() {
    return clocks.realNow;
}
float Time::IdleAnimationTime() {
    return static_cast<float>(clocks.idleAnimationNow - clocks.idleAnimationStart);
}
float Time::RealIdleAnimationTime() {
    return static_cast<float>(clocks.realNow - clocks.realIdleAnimationStart);
}
int64_t Time::Frame() {
    return clocks.frame;
}
float Time::Scale() {
    return IsPaused() ? 0 : clocks.scale;
}
void Time::SetScale(float scale) {
    clocks.scale = std::max(scale, 0.0f);
}
// Slow motion replaces the speed instead of multiplying it: at speed 2, a scale of 0.5 gives 0.5,
// and a scale of 1 gives 2. While paused, the result is 0.
float Time::Speed() {
    return Scale() == 1 ? clocks.speed : Scale();
}
void Time::SetSpeed(float speed) {
    clocks.speed = speed;
}
void Time::Pause() {
    clocks.isPaused = true;
}
void Time::SetOnHold(bool value) {
    clocks.isOnHold = value;
}
bool Time::IsPaused() {
    return clocks.isPaused || clocks.isOnHold;
}

// Leaves the hold and the speed as they are, so time stays stopped if it is on hold.
void Time::Resume() {
    clocks.isPaused = false;
    clocks.scale = 1;
}

// The number of the frame keeps growing, since caches compare it with that of their last update.
void ResetClocks() {
    clocks = {.frame = clocks.frame + 1};
}

void AdvanceClocks(float realSeconds) {
    clocks.unscaledDelta = std::min(realSeconds, MaxFrameSeconds);
    clocks.delta = std::min(realSeconds * Time::Speed(), MaxFrameSeconds);
    clocks.now += clocks.delta;
    // Not cut off, unlike the game time: after 60 seconds asleep, this grows by 60 and now by at
    // most 0.3.
    clocks.realNow += realSeconds;
    clocks.idleAnimationNow += std::min(realSeconds * Time::Scale(), MaxFrameSeconds);
    RestartIdleAnimationTime(
        8 * 3600);  // restarts the time of idle animations after 8 hours, to keep it precise as a float
    ++clocks.frame;
    clocks.secondsSinceLastStep += clocks.delta;
    // At speed 2, a step of 0.02 game seconds takes 0.01 real seconds. The check avoids a division
    // by zero while time is stopped.
    clocks.realStepSeconds = Time::Speed() > 0 ? Time::FixedStepSeconds / Time::Speed() : 0;
}

void ResetIdleAnimationTime() {
    RestartIdleAnimationTime(3600);
}

int TakeDueStepCount() {
    // The tolerance counts a step that rounding left just short of complete. With 0.05 seconds
    // collected, 2 steps are due and 0.01 remains, a fraction of 0.5. The remainder can become
    // slightly negative, which FixedStepFraction clamps to 0.
    const int stepCount = static_cast<int>((clocks.secondsSinceLastStep + 1e-6) / Time::FixedStepSeconds);
    clocks.secondsSinceLastStep -= stepCount * static_cast<double>(Time::FixedStepSeconds);
    return stepCount;
}

float FixedStepFraction() {
    return std::clamp(static_cast<float>(clocks.secondsSinceLastStep) / Time::FixedStepSeconds, 0.0f, 1.0f);
}

void BeginStep() {
    clocks.isInFixedStep = true;
}
void EndStep() {
    clocks.isInFixedStep = false;
}
