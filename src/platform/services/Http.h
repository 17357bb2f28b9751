#pragma once
#include <string>

#include "platform/services/DataRequest.h"

// Asynchronous HTTP and HTTPS requests, which can run in parallel and never block a frame. Errors are: an error status,
// a broken connection, an incomplete response, 20 seconds without data, more than five minutes in total, and a response
// above 64 MB (16 MB for posts). A post is never sent twice, even if its connection breaks.
namespace Http {

DataRequestPtr Get(const std::string& address);
DataRequestPtr Post(const std::string& address, std::string form);  // form: "application/x-www-form-urlencoded"

// Blocks until the response arrives.
DataRequest GetBlocking(const std::string& address, double maxSeconds);

// Whether the address is on the loopback interface, which works without a network.
bool IsLoopback(const std::string& address);

void Poll();  // completes finished requests; call it once per frame
int PendingRequestCount();
void SetIdleTimeout(double seconds);
void SetTotalTimeout(double seconds);  // maximum duration of a request
void AbortAllRequests();               // cancels all pending requests; their isDone stays false

}  // namespace Http
