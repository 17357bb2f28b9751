#pragma once
#include <string>

#include "platform/services/DataRequest.h"

// Requests over HTTP and HTTPS. Any number run at once and end in any order; none of them holds up a frame. An error
// status, a connection that breaks and an answer that is cut short are errors, so are a server that sends no byte for
// 30 seconds, an answer that takes longer than five minutes in all, and one larger than 64 MB (16 MB to a form). A form
// is posted once and never again, whatever becomes of its connection.
namespace Http {

DataRequestPtr Get(const std::string& address);
DataRequestPtr Post(const std::string& address, std::string form);  // "application/x-www-form-urlencoded"

// Waits for the answer, at most that many seconds.
DataRequest GetNow(const std::string& address, double limit);

// Whether an address leads to this very machine, which needs no network.
bool IsThisMachine(const std::string& address);

void Poll();  // once a frame: moves all requests on
int Left();   // how many haven't ended
void SetSilenceLimit(double seconds);
void SetTimeLimit(double seconds);  // of a whole answer
void GiveUp();                      // all requests that are on their way; nobody hears of them any more

}  // namespace Http
