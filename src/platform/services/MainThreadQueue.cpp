#include "platform/services/MainThreadQueue.h"

#include <mutex>
#include <vector>

#include "platform/base/Tracked.h"

namespace {

std::mutex mutex;
std::vector<std::function<void()>> waiting;

}  // namespace

void MainThreadQueue::Post(std::function<void()> call) {
    std::lock_guard lock(mutex);
    waiting.push_back(std::move(call));
}

void MainThreadQueue::Poll() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(mutex);
        calls.swap(waiting);  // functions that are added during these calls run in the next frame
    }
    for (const auto& call : calls) Guarded("answer from outside", call);
}
