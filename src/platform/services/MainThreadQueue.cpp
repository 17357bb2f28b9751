#include "platform/services/MainThreadQueue.h"

#include <mutex>
#include <vector>

#include "platform/base/Tracked.h"

namespace {

std::mutex mutex;
std::vector<std::function<void()>> pendingCalls;

}  // namespace

void MainThreadQueue::Post(std::function<void()> call) {
    std::lock_guard lock(mutex);
    pendingCalls.push_back(std::move(call));
}

void MainThreadQueue::Poll() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(mutex);
        calls.swap(pendingCalls);  // functions that are added during these calls run in the next frame
    }
    for (const auto& call : calls) CallSafely("answer from outside", call);
}
