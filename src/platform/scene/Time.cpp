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
    double swayBegin = 0;
    double realSwayBegin = 0;
    int64_t frame = 0;
    float scale = 1;
    bool paused = false;
    bool held = false;
    double notYetStepped = 0;
    float realStep = 0;  // length of a fixed step in real seconds
    bool inStep = false;
};

Clocks clocks;

// Maximum length of a frame in seconds. Longer ones are cut off, so that the game doesn't jump after the phone was
// asleep.
constexpr float LongestFrame = 0.3f;

void BeginSwayAnew(double after) {
    if (clocks.now - clocks.swayBegin > after) clocks.swayBegin = clocks.now;
    if (clocks.realNow - clocks.realSwayBegin > after) clocks.realSwayBegin = clocks.realNow;
}

}  // namespace

float Time::Delta() {
    return clocks.inStep ? StepLength : clocks.delta;
}
float Time::UnscaledDelta() {
    return clocks.inStep ? clocks.realStep : clocks.unscaledDelta;
}
double Time::Now() {
    return clocks.now;
}
double Time::RealNow() {
    return clocks.realNow;
}
float Time::IdleTime() {
    return static_cast<float>(clocks.now - clocks.swayBegin);
}
float Time::RealIdleTime() {
    return static_cast<float>(clocks.realNow - clocks.realSwayBegin);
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
    clocks.paused = true;
}
void Time::Hold(bool value) {
    clocks.held = value;
}
bool Time::IsPaused() {
    return clocks.paused || clocks.held;
}

void Time::Resume() {
    clocks.paused = false;
    clocks.scale = 1;
}

// The number of the frame keeps growing, since caches compare it with that of their last update.
void ResetClocks() {
    clocks = {.frame = clocks.frame + 1};
}

void AdvanceClocks(float realSeconds) {
    clocks.unscaledDelta = realSeconds;
    clocks.delta = std::min(realSeconds * Time::Scale(), LongestFrame);
    clocks.now += clocks.delta;
    clocks.realNow += realSeconds;
    BeginSwayAnew(8 * 3600);  // restarts the time of idle animations after 8 hours, to keep it precise as a float
    ++clocks.frame;
    clocks.notYetStepped += clocks.delta;
    clocks.realStep = Time::Scale() > 0 ? Time::StepLength / Time::Scale() : 0;
}

void ClocksEnterScene() {
    BeginSwayAnew(3600);
}

int DueSteps() {
    const int due = static_cast<int>((clocks.notYetStepped + 1e-6) / Time::StepLength);
    clocks.notYetStepped -= due * static_cast<double>(Time::StepLength);
    return due;
}

float StepFraction() {
    return std::clamp(static_cast<float>(clocks.notYetStepped) / Time::StepLength, 0.0f, 1.0f);
}

void BeginStep() {
    clocks.inStep = true;
}
void EndStep() {
    clocks.inStep = false;
}
