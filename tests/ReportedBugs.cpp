#include <gtest/gtest.h>

#include "platform/base/ReportBug.h"

// A call of ReportBug fails the current test. Tests that expect one use EXPECT_NONFATAL_FAILURE(..., "part of its
// text").
static const bool heard = [] {
    SetBugHandler([](const std::string& what, const std::source_location& place) {
        ADD_FAILURE_AT(place.file_name(), static_cast<int>(place.line())) << what;
    });
    return true;
}();
