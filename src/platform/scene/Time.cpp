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
    double idleStart = 0;
    double realIdleStart = 0;
    int64_t frame = 0;
    float scale = 1;
    bool isPaused = false;
    bool isHeld = false;
    double unsteppedTime = 0;
    float realStepLength = 0;
    bool isInStep = false;
};

Clocks clocks;

// Maximum length of a frame in seconds. Longer ones are cut off, so that the game doesn't jump after the phone was
// asleep.
constexpr float MaxFrameSeconds = 0.3f;

void RestartIdleTime(double maxIdleSeconds) {
    if (clocks.now - clocks.idleStart > maxIdleSeconds) clocks.idleStart = clocks.now;
    if (clocks.realNow - clocks.realIdleStart > maxIdleSeconds) clocks.realIdleStart = clocks.realNow;
}

}  // namespace

float Time::Delta() {
    return clocks.isInStep ? StepLength : clocks.delta;
}
float Time::UnscaledDelta() {
    return clocks.isInStep ? clocks.realStepLength : clocks.unscaledDelta;
}
double Time::Now() {
    return clocks.now;
}
double Time::RealNow() {
    return clocks.realNow;
}
float Time::IdleTime() {
    return static_cast<float>(clocks.now - clocks.idleStart);
}
float Time::RealIdleTime() {
    return static_cast<float>(clocks.realNow - clocks.realIdleStart);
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
void Time::Pause() {
    clocks.isPaused = true;
}
void Time::SetOnHold(bool value) {
    clocks.isHeld = value;
}
bool Time::IsPaused() {
    return clocks.isPaused || clocks.isHeld;
}

void Time::Resume() {
    clocks.isPaused = false;
    clocks.scale = 1;
}

// The number of the frame keeps growing, since caches compare it with that of their last update.
void ResetClocks() {
    clocks = {.frame = clocks.frame + 1};
}

void AdvanceClocks(float realSeconds) {
    clocks.unscaledDelta = realSeconds;
    clocks.delta = std::min(realSeconds * Time::Scale(), MaxFrameSeconds);
    clocks.now += clocks.delta;
    clocks.realNow += realSeconds;
    RestartIdleTime(8 * 3600);  // restarts the time of idle animations after 8 hours, to keep it precise as a float
    ++clocks.frame;
    clocks.unsteppedTime += clocks.delta;
    clocks.realStepLength = Time::Scale() > 0 ? Time::StepLength / Time::Scale() : 0;
}

void ResetIdleClocks() {
    RestartIdleTime(3600);
}

int TakeDueSteps() {
    const int stepCount = static_cast<int>((clocks.unsteppedTime + 1e-6) / Time::StepLength);
    clocks.unsteppedTime -= stepCount * static_cast<double>(Time::StepLength);
    return stepCount;
}

float StepFraction() {
    return std::clamp(static_cast<float>(clocks.unsteppedTime) / Time::StepLength, 0.0f, 1.0f);
}

void BeginStep() {
    clocks.isInStep = true;
}
void EndStep() {
    clocks.isInStep = false;
}
