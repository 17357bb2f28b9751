#include "platform/base/Tracked.h"

#include <stdexcept>
#include <string>

#include "platform/base/Log.h"

void detail::LogThrown(const char* what) {
    try {
        throw;
    } catch (const std::exception& error) {
        Log::Exception(std::string(what) + ": " + error.what());
    } catch (...) {
        Log::Exception(std::string(what) + ": unknown error");
    }
}
