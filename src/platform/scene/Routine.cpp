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
    bool running = false;
    bool ended = false;
    double begin = 0;  // start of the current wait in seconds, on the scaled or real clock
    int64_t frame = 0;

    bool IsDue() const {
        const Routine::Wait& wait = handle.promise().wait;
        if (frame == Time::Frame()) return false;
        switch (wait.kind) {
            case Routine::Wait::Frame: return true;
            case Routine::Wait::Scaled: return Time::Now() - begin >= wait.seconds - 1e-7;
            case Routine::Wait::Real: return Time::RealNow() - begin >= wait.seconds - 1e-7;
            case Routine::Wait::Condition: return !wait.done || wait.done();
        }
        return true;
    }

    // Runs until the next wait. If the routine stops itself or destroys its owner, it still continues to that point;
    // its frame is only freed afterwards.
    void Run() {
        const std::shared_ptr<RoutineState> hold = shared_from_this();
        running = true;
        handle.resume();
        running = false;
        if (ended || handle.done()) {
            End();
            return;
        }
        begin = handle.promise().wait.kind == Routine::Wait::Real ? Time::RealNow() : Time::Now();
        frame = Time::Frame();
    }

    void End() {
        ended = true;
        if (running || !handle) return;
        handle.destroy();
        handle = nullptr;
    }
};

namespace {

std::vector<std::shared_ptr<RoutineState>>& All() {
    static std::vector<std::shared_ptr<RoutineState>> all;
    return all;
}

struct DelayedCall {
    Ref<Component> owner;
    double due;
    int64_t frame;  // frame in which the wait started
    std::function<void()> call;
};

std::vector<DelayedCall>& Delayed() {
    static std::vector<DelayedCall> delayed;
    return delayed;
}

template <class Match>
void EndMatching(const Match& match) {
    const auto& all = All();
    for (size_t i = 0; i < all.size(); ++i) {
        if (all[i]->ended || !match(*all[i])) continue;
        const std::shared_ptr<RoutineState> routine = all[i];  // keeps the routine alive if it is removed from the list
        routine->End();
    }
}

}  // namespace

void Routine::promise_type::unhandled_exception() {
    detail::LogThrown("routine");
}

Routine::Wait Until(std::function<bool()> done) {
    return {Routine::Wait::Condition, 0, std::move(done)};
}

Routine::Wait Until(const bool* done) {
    return Until([done] { return *done; });
}

Routine::Wait Until(RoutineHandle other) {
    return Until([other] { return !other.IsRunning(); });
}

bool RoutineHandle::IsRunning() const {
    const std::shared_ptr<RoutineState> state = m_state.lock();
    return state && !state->ended;
}

void RoutineHandle::Stop() {
    if (const std::shared_ptr<RoutineState> state = m_state.lock()) state->End();
}

RoutineHandle Component::StartRoutine(Routine routine, std::string name) {
    if (IsGone() || !IsActive()) return {};
    auto state = std::make_shared<RoutineState>(std::move(routine));
    state->owner = this;
    state->name = std::move(name);
    All().push_back(state);
    m_hasRoutines = true;
    state->Run();
    return RoutineHandle(state);
}

void Component::StopRoutines(std::string_view name) {
    EndMatching([&](const RoutineState& routine) { return routine.owner == this && routine.name == name; });
}

void Component::After(float seconds, std::function<void()> call) {
    if (!IsGone()) Delayed().push_back({this, Time::Now() + seconds, Time::Frame(), std::move(call)});
}

void Component::StopAllRoutines() {
    if (m_hasRoutines) EndMatching([&](const RoutineState& routine) { return routine.owner == this; });
}

void StepRoutines() {
    auto& all = All();
    const size_t count = all.size();
    for (size_t i = 0; i < count; ++i) {
        const std::shared_ptr<RoutineState> routine = all[i];
        if (!routine->ended && routine->IsDue()) routine->Run();
    }
    std::erase_if(all, [](const std::shared_ptr<RoutineState>& routine) { return routine->ended; });

    auto& delayed = Delayed();
    if (delayed.empty()) return;
    std::vector<DelayedCall> due;
    std::erase_if(delayed, [&](DelayedCall& call) {
        if (!call.owner) return true;
        if (call.frame == Time::Frame() || Time::Now() < call.due - 1e-7) return false;
        due.push_back(std::move(call));
        return true;
    });
    for (DelayedCall& call : due) {
        if (call.owner) Guarded("delayed call", call.call);
    }
}
