#include "platform/base/Tracked.h"

#include <stdexcept>
#include <string>

#include "platform/base/Log.h"
#include "platform/base/Mistake.h"

void detail::LogThrown(const char* what) {
    try {
        throw;
    } catch (const std::logic_error& error) {
        Mistake(std::string(what) + ": " + error.what());
    } catch (const std::exception& error) {
        Log::Exception(std::string(what) + ": " + error.what());
    } catch (...) {
        Log::Exception(std::string(what) + ": unknown error");
    }
}
