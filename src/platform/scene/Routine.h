#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <string>
#include <utility>

class Component;

// A coroutine: game logic that runs over several frames.
//
//     Routine Fighter::DeadProcess() {
//         co_await Seconds(2);
//         Destroy(gameObject);
//     }
//
// Start it with Component::StartRoutine, which runs it up to the first wait. Pass arguments by value, and don't use
// lambdas with captures as routines. GCC 12 miscompiles braced lists and capturing lambdas inside a co_await
// expression: store them in variables first.
class Routine {
public:
    struct Wait {
        enum Kind { Frame, Scaled, Real, Condition } kind = Frame;
        double seconds = 0;
        std::function<bool()> condition = nullptr;
    };

    struct promise_type {
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception();

        std::suspend_always await_transform(Wait nextWait) {
            wait = std::move(nextWait);
            return {};
        }

        Wait wait;
    };

    Routine(Routine&& other) noexcept : m_handle(std::exchange(other.m_handle, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (m_handle) m_handle.destroy();
    }

private:
    friend struct RoutineState;
    explicit Routine(std::coroutine_handle<promise_type> handle) : m_handle(handle) {}

    std::coroutine_handle<promise_type> m_handle;
};

struct RoutineState;

// Stops or queries a started routine. Safe to use when empty or after the routine has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::weak_ptr<RoutineState> state) : m_state(std::move(state)) {}
    bool IsRunning() const;
    void Stop();

private:
    std::weak_ptr<RoutineState> m_state;
};

inline Routine::Wait NextFrame() {
    return {};
}
inline Routine::Wait Seconds(float seconds) {
    return {Routine::Wait::Scaled, seconds};
}
inline Routine::Wait RealSeconds(float seconds) {
    return {Routine::Wait::Real, seconds};
}
Routine::Wait Until(std::function<bool()> condition);  // condition is called once per frame, starting with the next one
Routine::Wait Until(const bool* condition);            // condition must outlive the wait
Routine::Wait Until(RoutineHandle other);              // waits for another routine to end
