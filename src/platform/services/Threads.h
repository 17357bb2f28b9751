#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <stop_token>

// An event that one thread sets and others wait for.
class Signal {
public:
    Signal();
    void Set();
    void Reset();
    bool IsSet() const;
    bool Wait(int milliseconds) const;  // false when it stayed off that long

private:
    struct State;
    std::shared_ptr<State> m_state;  // copies are the same event
};

// A thread of its own. Stopping asks it to end and waits until it did, unless the thread stops itself.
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

// Calls again and again on a thread of its own, until it is stopped or destroyed; the call itself may do either.
class PeriodicTimer {
public:
    PeriodicTimer() = default;
    PeriodicTimer(int firstMilliseconds, int periodMilliseconds, std::function<void()> call);

    void Stop() { m_worker.Stop(); }
    bool IsRunning() const { return m_worker.IsRunning(); }

private:
    Worker m_worker;
};
