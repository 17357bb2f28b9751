#pragma once
#include <functional>

// The way back from other threads and from outside services: what is posted here runs on the main thread, in order,
// when the frame loop polls next.
namespace Outside {

void Post(std::function<void()> call);  // from any thread
void Poll();                            // once a frame

}  // namespace Outside
