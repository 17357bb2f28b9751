/*
 * Runs work on threads that can be asked to stop, and lets threads wait for an event. The data of
 * signals and workers is in a shared state, so a running thread doesn't depend on the object that
 * started it. Stop requests the end through the stop token and then joins, so it blocks until the
 * work notices the token or returns by itself. PeriodicTimer is a loop in such a worker.
 */
#include "platform/services/Threads.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "platform/base/Tracked.h"

struct Signal::State {
    mutable std::mutex mutex;
    mutable std::condition_variable condition;
    bool isOn = false;
};

Signal::Signal() : m_state(std::make_shared<State>()) {}

void Signal::Set() {
    std::lock_guard lock(m_state->mutex);
    m_state->isOn = true;
    m_state->condition.notify_all();
}

void Signal::Reset() {
    std::lock_guard lock(m_state->mutex);
    m_state->isOn = false;
}

bool Signal::IsSet() const {
    std::lock_guard lock(m_state->mutex);
    return m_state->isOn;
}

bool Signal::Wait(int milliseconds) const {
    std::unique_lock lock(m_state->mutex);
    return m_state->condition.wait_for(lock, std::chrono::milliseconds(milliseconds), [&] { return m_state->isOn; });
}

struct Worker::State {
    std::stop_source stopSource;
    std::atomic<bool> isRunning = true;
    std::mutex mutex;
    std::thread thread;
};

Worker::Worker(std::function<void(std::stop_token)> work) : m_state(std::make_shared<State>()) {
    // The thread may already run before its handle is stored. Stop takes the same mutex, so it
    // can't find an empty handle here.
    std::lock_guard lock(m_state->mutex);
    m_state->thread = std::thread([state = m_state, work = std::move(work)] {
        CallSafely("thread", [&] { work(state->stopSource.get_token()); });
        state->isRunning = false;
    });
}

Worker::~Worker() {
    Stop();
}

Worker& Worker::operator=(Worker&& other) noexcept {
    Stop();
    m_state = std::move(other.m_state);
    return *this;
}

void Worker::Stop() {
    // Taking the state out first makes a second call return at once, and keeps the state alive if
    // the worker is destroyed meanwhile.
    const std::shared_ptr<State> state = std::move(m_state);
    m_state = nullptr;
    if (!state) return;
    state->stopSource.request_stop();
    std::thread thread;
    {
        std::lock_guard lock(state->mutex);
        thread.swap(state->thread);
    }
    // A thread can't join itself, so work that stops its own worker is detached and ends when it
    // returns.
    if (thread.get_id() == std::this_thread::get_id())
        thread.detach();
    else if (thread.joinable())
        thread.join();
}

bool Worker::IsRunning() const {
    return m_state && m_state->isRunning;
}

PeriodicTimer::PeriodicTimer(int firstMilliseconds, int periodMilliseconds, std::function<void()> call)
    : m_worker([=, call = std::move(call)](std::stop_token stop) {
          std::mutex mutex;
          std::condition_variable_any stopCondition;
          std::unique_lock lock(mutex);
          auto nextCallTime = std::chrono::steady_clock::now() + std::chrono::milliseconds(firstMilliseconds);
          while (true) {
              // The predicate is constantly false, so a spurious wake-up doesn't end the wait: the
              // call time or a stop request does.
              stopCondition.wait_until(lock, stop, nextCallTime, [] { return false; });
              if (stop.stop_requested()) return;
              // With a period of 1000 ms, a call that takes 2500 ms is followed by the next one at
              // once.
              call();
              // Missed calls aren't made up for, for example after the phone was asleep.
              nextCallTime = std::max(nextCallTime + std::chrono::milliseconds(periodMilliseconds),
                                      std::chrono::steady_clock::now());
          }
      }) {}
