/*
 * Runs coroutines and delayed calls on the game's frames. StartRoutine moves a coroutine into a
 * shared RoutineState, lists it and runs it to its first wait; ResumeDueRoutines, which
 * World::Frame calls after the frame hooks, continues those whose wait is over. Ending a routine
 * marks its state and frees the coroutine, but the list entry stays until ResumeDueRoutines
 * removes it, so indices into the list remain valid in between. A RoutineHandle refers to the
 * state weakly and doesn't keep it alive.
 */
#include "platform/scene/Routine.h"

#include <algorithm>
#include <vector>

#include "platform/scene/Component.h"
#include "platform/scene/Time.h"
#include "platform/scene/WorldState.h"

struct RoutineState : std::enable_shared_from_this<RoutineState> {
    using Handle = std::coroutine_handle<Routine::promise_type>;

    explicit RoutineState(Routine routine) : handle(std::exchange(routine.m_handle, nullptr)) {}
    ~RoutineState() {
        if (handle) handle.destroy();
    }

    Component* owner = nullptr;
    std::string name;
    Handle handle;
    bool isExecuting = false;
    bool hasEnded = false;
    double waitStartTime = 0;  // start of the current wait in seconds, on the scaled or real clock
    int64_t waitStartFrame = 0;

    // A wait lasts at least until the next frame, even Seconds(0). The small tolerance absorbs
    // rounding in the summed clocks: Seconds(2) begun at 10 is due once Now() reaches 11.9999999.
    bool IsDue() const {
        const Routine::Wait& wait = handle.promise().wait;
        if (waitStartFrame == Time::Frame()) return false;
        switch (wait.kind) {
            case Routine::Wait::Frame: return true;
            case Routine::Wait::Scaled: return Time::Now() - waitStartTime >= wait.seconds - 1e-7;
            case Routine::Wait::Real: return Time::RealNow() - waitStartTime >= wait.seconds - 1e-7;
            case Routine::Wait::Condition: return !wait.condition || wait.condition();
        }
        return true;
    }

    // Runs until the next wait. If the routine stops itself or destroys its owner, it still continues to that point;
    // its frame is only freed afterwards.
    void Run() {
        const std::shared_ptr<RoutineState> self = shared_from_this();
        isExecuting = true;
        handle.resume();
        isExecuting = false;
        // A call of End during resume has only set hasEnded, so End is repeated here, now that the
        // coroutine is suspended and may be destroyed.
        if (hasEnded || handle.done()) {
            End();
            return;
        }
        // Must be the clock that IsDue reads for this kind of wait. The wait counts from the
        // moment the coroutine suspends.
        waitStartTime = handle.promise().wait.kind == Routine::Wait::Real ? Time::RealNow() : Time::Now();
        waitStartFrame = Time::Frame();
    }

    void End() {
        hasEnded = true;
        if (isExecuting || !handle) return;
        handle.destroy();
        handle = nullptr;
    }
};

namespace {

std::vector<std::shared_ptr<RoutineState>> s_allRoutines;

struct DelayedCall {
    Ref<Component> owner;
    double dueTime;
    int64_t waitStartFrame;  // frame in which the wait started
    std::function<void()> call;
};

std::vector<DelayedCall> s_delayedCalls;

template <class Match>
void EndRoutinesWhere(const Match& matches) {
    // Ending a routine destroys its local variables, whose destructors may start others and grow
    // the list, so the loop goes by index and reads the size anew.
    for (size_t i = 0; i < s_allRoutines.size(); ++i) {
        if (s_allRoutines[i]->hasEnded || !matches(*s_allRoutines[i])) continue;
        const auto routine = s_allRoutines[i];  // keeps the routine alive if it is removed from the list
        routine->End();
    }
}

}  // namespace

// Afterwards the coroutine reaches its final suspension, so Run sees it as done and ends it like
// one that returned.
void Routine::promise_type::unhandled_exception() {
    detail::LogException("routine");
}

Routine::Wait Until(std::function<bool()> condition) {
    return {Routine::Wait::Condition, 0, std::move(condition)};
}

Routine::Wait Until(const bool* condition) {
    return Until([condition] { return *condition; });
}

Routine::Wait Until(RoutineHandle other) {
    return Until([other] { return !other.IsRunning(); });
}

bool RoutineHandle::IsRunning() const {
    const std::shared_ptr<RoutineState> state = m_state.lock();
    return state && !state->hasEnded;
}

void RoutineHandle::Stop() {
    if (const std::shared_ptr<RoutineState> state = m_state.lock()) state->End();
}

RoutineHandle Component::StartRoutine(Routine routine, std::string name) {
    if (IsDestroyed() || !IsActive()) return {};
    auto state = std::make_shared<RoutineState>(std::move(routine));
    state->owner = this;
    state->name = std::move(name);
    // Listed before it runs, so that its first part can already be stopped by name or through its
    // owner.
    s_allRoutines.push_back(state);
    m_hasRoutines = true;
    state->Run();
    return RoutineHandle(state);
}

void Component::StopRoutines(std::string_view name) {
    EndRoutinesWhere([&](const RoutineState& routine) { return routine.owner == this && routine.name == name; });
}

// Disabling the owner doesn't cancel the call; it is dropped once the owner reference is empty.
void Component::After(float seconds, std::function<void()> call) {
    if (!IsDestroyed()) s_delayedCalls.push_back({this, Time::Now() + seconds, Time::Frame(), std::move(call)});
}

void Component::StopAllRoutines() {
    if (m_hasRoutines) EndRoutinesWhere([&](const RoutineState& routine) { return routine.owner == this; });
}

void ResumeDueRoutines() {
    const size_t count = s_allRoutines.size();
    for (size_t i = 0; i < count; ++i) {
        const std::shared_ptr<RoutineState> routine = s_allRoutines[i];
        if (!routine->hasEnded && routine->IsDue()) routine->Run();
    }
    std::erase_if(s_allRoutines, [](const std::shared_ptr<RoutineState>& routine) { return routine->hasEnded; });

    if (s_delayedCalls.empty()) return;
    // Due calls are moved out first, because a call can use After, which would change
    // s_delayedCalls during the erasure.
    std::vector<DelayedCall> dueCalls;
    std::erase_if(s_delayedCalls, [&](DelayedCall& call) {
        if (!call.owner) return true;
        if (call.waitStartFrame == Time::Frame() || Time::Now() < call.dueTime - 1e-7) return false;
        dueCalls.push_back(std::move(call));
        return true;
    });
    for (DelayedCall& call : dueCalls) {
        if (call.owner) CallSafely("delayed call", call.call);
    }
}
