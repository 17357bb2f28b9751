#pragma once
#include <memory>
#include <string>

// Something asked of the network or of a file. Once it is done there are either its bytes or an error, a text that
// players can read. Wait for `done` frame by frame.
struct DataRequest {
    std::string address;
    bool done = false;
    std::string bytes;
    std::string error;

    bool Failed() const { return !error.empty(); }
    std::string Text() const;  // the bytes without a byte-order mark
};
using DataRequestPtr = std::shared_ptr<DataRequest>;
