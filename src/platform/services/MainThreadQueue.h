#pragma once
#include <functional>

// Runs functions from other threads and SDKs on the main thread, in order, in the next frame.
namespace MainThreadQueue {

void Post(std::function<void()> call);  // thread-safe
void Poll();                            // called once per frame

}  // namespace MainThreadQueue
