#include "platform/services/Threads.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "platform/base/Tracked.h"

struct Signal::State {
    mutable std::mutex mutex;
    mutable std::condition_variable changed;
    bool on = false;
};

Signal::Signal() : m_state(std::make_shared<State>()) {}

void Signal::Set() {
    std::lock_guard lock(m_state->mutex);
    m_state->on = true;
    m_state->changed.notify_all();
}

void Signal::Reset() {
    std::lock_guard lock(m_state->mutex);
    m_state->on = false;
}

bool Signal::IsSet() const {
    std::lock_guard lock(m_state->mutex);
    return m_state->on;
}

bool Signal::Wait(int milliseconds) const {
    std::unique_lock lock(m_state->mutex);
    return m_state->changed.wait_for(lock, std::chrono::milliseconds(milliseconds), [&] { return m_state->on; });
}

struct Worker::State {
    std::stop_source stop;
    std::atomic<bool> running = true;
    std::mutex mutex;
    std::thread thread;
};

Worker::Worker(std::function<void(std::stop_token)> work) : m_state(std::make_shared<State>()) {
    std::lock_guard lock(m_state->mutex);
    m_state->thread = std::thread([state = m_state, work = std::move(work)] {
        Guarded("thread", [&] { work(state->stop.get_token()); });
        state->running = false;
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
    const std::shared_ptr<State> state = std::move(m_state);
    m_state = nullptr;
    if (!state) return;
    state->stop.request_stop();
    std::thread thread;
    {
        std::lock_guard lock(state->mutex);
        thread.swap(state->thread);
    }
    if (thread.get_id() == std::this_thread::get_id())
        thread.detach();
    else if (thread.joinable())
        thread.join();
}

bool Worker::IsRunning() const {
    return m_state && m_state->running;
}

PeriodicTimer::PeriodicTimer(int firstMilliseconds, int periodMilliseconds, std::function<void()> call)
    : m_worker([=, call = std::move(call)](std::stop_token stop) {
          std::mutex mutex;
          std::condition_variable_any stopped;
          std::unique_lock lock(mutex);
          auto next = std::chrono::steady_clock::now() + std::chrono::milliseconds(firstMilliseconds);
          while (true) {
              stopped.wait_until(lock, stop, next, [] { return false; });
              if (stop.stop_requested()) return;
              call();
              // Missed calls aren't made up for, for example after the phone was asleep.
              next = std::max(next + std::chrono::milliseconds(periodMilliseconds), std::chrono::steady_clock::now());
          }
      }) {}
