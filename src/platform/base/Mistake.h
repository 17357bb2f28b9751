#pragma once

#include <functional>
#include <source_location>
#include <string>
#include <string_view>

// For what can only be wrong because the code is: a state that can't be, an index that isn't there. The test that runs
// fails with it; the shipped game logs it and goes on, so the caller then does the least that is right:
//
//     if (index >= slots.size()) {
//         Mistake("there is no slot " + std::to_string(index));
//         return nullptr;
//     }
//
// Wrong data (a missing row, an empty list) is none: it shows less. An std::logic_error that a handler, a hook or a
// routine throws counts as one, so `slots.at(index)` says the same in short.
void Mistake(std::string_view what, std::source_location place = std::source_location::current());

// Who else hears of them; the tests do.
void OnMistake(std::function<void(const std::string& what, const std::source_location& place)> handler);
