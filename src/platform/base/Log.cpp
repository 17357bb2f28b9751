/*
 * Builds a line from the text and the caller's place, prints it if wanted, keeps it and then hands
 * it to the handler. The public functions differ only in the type they pass to Write. All of them
 * share one State, whose mutex guards the kept lines and the handler.
 */
#include "platform/base/Log.h"

#include <atomic>
#include <cstdio>
#include <deque>
#include <memory>
#include <mutex>

namespace {

constexpr size_t MaxKeptLines = 200;

struct State {
    std::atomic<bool> printsToTerminal = true;
    std::mutex mutex;
    std::deque<LogLine> lines;
    // Shared, so that a call in progress keeps its handler alive while another thread replaces it.
    std::shared_ptr<std::function<void(const LogLine&)>> handler;
};

// Never destroyed, since threads may still log at the end of the program.
State& GetState() {
    static State& state = *new State;
    return state;
}

void Write(LogType type, std::string_view text, const Log::Location& location) {
    // Indexed by the numeric value of LogType, so both must keep the same order.
    static constexpr const char* typeNames[] = {"error", "assertion", "warning", "line", "exception"};
    const LogLine line{type, std::string(text),
                       std::string(location.file_name()) + ":" + std::to_string(location.line())};
    if (GetState().printsToTerminal)
        std::fprintf(stderr, "%-9s %s  (%s)\n", typeNames[static_cast<int>(type)], line.text.c_str(),
                     line.location.c_str());

    State& state = GetState();
    std::shared_ptr<std::function<void(const LogLine&)>> handler;
    {
        std::lock_guard lock(state.mutex);
        state.lines.push_back(line);
        if (state.lines.size() > MaxKeptLines) state.lines.pop_front();
        // Copied under the lock but called after it is released: the mutex isn't recursive, and
        // the handler may itself log or call LastLines.
        handler = state.handler;
    }
    // Prevents recursion if the handler itself logs. (Initialised with true because some versions of the mold linker
    // create broken executables if all thread-local storage is zero.)
    thread_local bool canCallHandler = true;
    // A line logged by the handler has already been printed and kept here; only the nested call is
    // skipped.
    if (!handler || !canCallHandler) return;
    canCallHandler = false;
    // Exceptions end here, so the flag is restored and logging doesn't throw the handler's errors
    // at its caller.
    try {
        (*handler)(line);
    } catch (...) {
    }
    canCallHandler = true;
}

}  // namespace

void Log::Line(std::string_view text, Location location) {
    Write(LogType::Line, text, location);
}
void Log::Warning(std::string_view text, Location location) {
    Write(LogType::Warning, text, location);
}
void Log::Error(std::string_view text, Location location) {
    Write(LogType::Error, text, location);
}
void Log::Assertion(std::string_view text, Location location) {
    Write(LogType::Assertion, text, location);
}
void Log::Exception(std::string_view text, Location location) {
    Write(LogType::Exception, text, location);
}

void Log::SetLineHandler(std::function<void(const LogLine&)> handler) {
    State& state = GetState();
    std::lock_guard lock(state.mutex);
    // An empty function becomes a null pointer, which is what Write tests.
    state.handler = handler ? std::make_shared<std::function<void(const LogLine&)>>(std::move(handler)) : nullptr;
}

void Log::SetPrintsToTerminal(bool value) {
    GetState().printsToTerminal = value;
}

std::vector<LogLine> Log::LastLines() {
    State& state = GetState();
    std::lock_guard lock(state.mutex);
    return {state.lines.begin(), state.lines.end()};
}

bool Log::Contains(std::string_view text) {
    // Searches a copy, so the lock isn't held meanwhile. Locations aren't searched.
    for (const LogLine& line : LastLines())
        if (line.text.find(text) != std::string::npos) return true;
    return false;
}
