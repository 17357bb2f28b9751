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
    std::string place;  // file:line that wrote it
};

// The log of the whole program; lines may come from any thread. No key, password or session id belongs here.
namespace Log {

using Place = std::source_location;

void Line(std::string_view text, Place place = Place::current());
void Warning(std::string_view text, Place place = Place::current());
void Error(std::string_view text, Place place = Place::current());
void Assertion(std::string_view text, Place place = Place::current());
void Exception(std::string_view text, Place place = Place::current());

// One handler, called on the thread that logs; a new one replaces it, an empty one ends it.
void SetHandler(std::function<void(const LogLine&)> handler);

// Whether lines also go to the terminal, as they do unless told otherwise.
void SetEcho(bool value);

// The last 200 lines, oldest first.
std::vector<LogLine> LastLines();
bool Contains(std::string_view text);

}  // namespace Log
