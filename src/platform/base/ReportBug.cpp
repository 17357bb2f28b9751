#include "platform/base/ReportBug.h"

#include "platform/base/Log.h"

static std::function<void(const std::string&, const std::source_location&)>& Hearer() {
    static std::function<void(const std::string&, const std::source_location&)> hearer;
    return hearer;
}

void ReportBug(std::string_view what, std::source_location place) {
    Log::Assertion(what, place);
    if (Hearer()) Hearer()(std::string(what), place);
}

void OnBugReported(std::function<void(const std::string&, const std::source_location&)> handler) {
    Hearer() = std::move(handler);
}
