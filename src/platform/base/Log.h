#pragma once
#include <functional>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

enum class LogType { Error = 0, Assertion = 1, Warning = 2, Line = 3, Exception = 4 };

struct LogLine {
    LogType type = LogType::Line;
    std::string text;
    std::string location;  // file:line of the caller
};

// The program's log; thread-safe. Never log keys, passwords or session ids.
namespace Log {

using Location = std::source_location;

void Line(std::string_view text, Location location = Location::current());
void Warning(std::string_view text, Location location = Location::current());
void Error(std::string_view text, Location location = Location::current());
void Assertion(std::string_view text, Location location = Location::current());
void Exception(std::string_view text, Location location = Location::current());

// Sets the only handler, which is called on the logging thread; an empty one removes it.
void SetLineHandler(std::function<void(const LogLine&)> handler);

// Whether lines are also printed to the terminal; true by default.
void SetPrintsToTerminal(bool value);

// The last 200 lines, oldest first.
std::vector<LogLine> LastLines();
bool Contains(std::string_view text);

}  // namespace Log
