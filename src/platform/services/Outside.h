#pragma once
#include <functional>

// The main thread's queue of calls from other threads and from outside services: what is posted here runs in order when
// the frame loop polls next.
namespace Outside {

void Post(std::function<void()> call);  // from any thread
void Poll();                            // once a frame

}  // namespace Outside
