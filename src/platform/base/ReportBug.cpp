/*
 * Logs a bug as an assertion with the caller's location, then passes it to the handler if one is
 * set.
 */
#include "platform/base/ReportBug.h"

#include "platform/base/Log.h"

static std::function<void(const std::string&, const std::source_location&)>& BugHandler() {
    static std::function<void(const std::string&, const std::source_location&)> handler;
    return handler;
}

void ReportBug(std::string_view message, std::source_location location) {
    Log::Assertion(message, location);
    if (BugHandler()) BugHandler()(std::string(message), location);
}

// Replaces the previous handler; after an empty one, bugs are only logged.
void SetBugHandler(std::function<void(const std::string&, const std::source_location&)> handler) {
    BugHandler() = std::move(handler);
}
