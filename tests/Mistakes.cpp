#include <gtest/gtest.h>

#include "platform/base/Mistake.h"

// A mistake of the code's fails the test that ran into it. One that means to do so says
// EXPECT_NONFATAL_FAILURE(..., "what is wrong").
static const bool heard = [] {
    OnMistake([](const std::string& what, const std::source_location& place) {
        ADD_FAILURE_AT(place.file_name(), static_cast<int>(place.line())) << what;
    });
    return true;
}();
