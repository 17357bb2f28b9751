#pragma once
#include <memory>
#include <string>

// A pending network request or file access. Check isDone once per frame; then either bytes or error is set. The error
// is a text for the player.
struct DataRequest {
    std::string address;
    bool isDone = false;
    std::string bytes;
    std::string error;

    bool Failed() const { return !error.empty(); }
    std::string Text() const;  // the bytes as text, without a byte-order mark
};
using DataRequestPtr = std::shared_ptr<DataRequest>;
