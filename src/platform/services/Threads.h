#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <stop_token>

// An event that one thread sets and other threads wait for.
class Signal {
public:
    Signal();
    void Set();
    void Reset();
    bool IsSet() const;
    bool Wait(int milliseconds) const;  // returns false after a timeout

private:
    struct State;
    std::shared_ptr<State> m_state;  // shared by all copies of the signal
};

// A thread. Stopping requests its end and waits for it, unless it is called from the thread itself.
class Worker {
public:
    Worker() = default;
    explicit Worker(std::function<void(std::stop_token)> work);
    ~Worker();
    Worker(Worker&&) noexcept = default;
    Worker& operator=(Worker&& other) noexcept;

    void Stop();
    bool IsRunning() const;

private:
    struct State;
    std::shared_ptr<State> m_state;
};

// Calls a function periodically on its own thread until it is stopped or destroyed, which the function itself may do.
class PeriodicTimer {
public:
    PeriodicTimer() = default;
    PeriodicTimer(int firstMilliseconds, int periodMilliseconds, std::function<void()> call);

    void Stop() { m_worker.Stop(); }
    bool IsRunning() const { return m_worker.IsRunning(); }

private:
    Worker m_worker;
};
