#pragma once

#include <functional>
#include <source_location>
#include <string>
#include <string_view>

// A soft assertion, for states that only a bug can cause, such as an index out of range. The running test fails; the
// released game logs the message and continues, so the caller must handle the case safely:
//
//     if (index >= slots.size()) {
//         ReportBug("there is no slot " + std::to_string(index));
//         return nullptr;
//     }
//
// Invalid data (a missing row, an empty list) isn't a bug: show less instead. A std::logic_error thrown by a handler,
// hook, routine or message is reported in the same way, so `slots.at(index)` is a short form.
void ReportBug(std::string_view message, std::source_location location = std::source_location::current());

// Adds a listener; used by the tests.
void SetBugHandler(std::function<void(const std::string& message, const std::source_location& location)> handler);
