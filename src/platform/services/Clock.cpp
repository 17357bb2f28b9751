/*
 * Supplies the wall time and converts it to and from local dates. The system's wall clock is read
 * only at the first unfrozen query; later times add the uptime to it, so setting the phone's clock
 * during the run has no effect. One atomic value overrides this time while it is frozen. Date and
 * StartOfToday go through Now and follow it, whereas Uptime keeps running.
 */
#include "platform/services/Clock.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>
#include <limits>

namespace {

constexpr int64_t NotFrozen = std::numeric_limits<int64_t>::min();

std::atomic<int64_t> frozenTime = NotFrozen;

// Reads a clock that can't be set, unlike the wall clock.
std::chrono::nanoseconds PreciseUptime() {
    timespec time{};
    ::clock_gettime(CLOCK_BOOTTIME, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

// The wall clock, read once, and continued with the uptime.
int64_t SteadyWallTime() {
    static const auto startOfUptime = std::chrono::system_clock::now().time_since_epoch() - PreciseUptime();
    return std::chrono::floor<std::chrono::seconds>(startOfUptime + PreciseUptime()).count();
}

}  // namespace

DateParts DateTime::Local() const {
    const std::time_t time = seconds;
    std::tm parts{};
    // An unset or unconvertible time gives the default parts, 0001-01-01 00:00:00, so two unset
    // times count as the same day.
    if (!IsSet() || !::localtime_r(&time, &parts)) return {};
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec};
}

DateTime DateTime::FromLocal(const DateParts& parts) {
    // The month is clamped first, since the last day depends on it: 2023-02-31 gives lastDay 28
    // and becomes 2023-02-28.
    const auto month = std::chrono::year(parts.year) / std::clamp(parts.month, 1, 12);
    const auto lastDay = static_cast<unsigned>((month / std::chrono::last).day());
    std::tm time{};
    time.tm_year = parts.year - 1900;
    time.tm_mon = static_cast<int>(static_cast<unsigned>(month.month())) - 1;
    time.tm_mday = std::clamp(parts.day, 1, static_cast<int>(lastDay));
    time.tm_hour = std::clamp(parts.hour, 0, 23);
    time.tm_min = std::clamp(parts.minute, 0, 59);
    time.tm_sec = std::clamp(parts.second, 0, 59);
    time.tm_isdst = -1;  // lets the system determine daylight saving time for that date
    return {std::mktime(&time)};
}

bool DateTime::IsSameDay(DateTime other) const {
    const DateParts a = Local(), b = other.Local();
    return a.year == b.year && a.month == b.month && a.day == b.day;
}

double Clock::Uptime() {
    return std::chrono::duration<double>(PreciseUptime()).count();
}

int64_t Clock::Now() {
    // Loads the value once: with a second load, an Unfreeze in between could make this return
    // NotFrozen as a time.
    const int64_t currentFrozenTime = frozenTime;
    return currentFrozenTime == NotFrozen ? SteadyWallTime() : currentFrozenTime;
}

int64_t Clock::StartOfToday() {
    const DateParts today = Date().Local();
    return DateTime::FromLocal({today.year, today.month, today.day}).seconds;
}

DateTime Clock::Date() {
    return {Now()};
}
void Clock::Freeze(int64_t seconds) {
    frozenTime = seconds;
}
void Clock::Advance(int64_t seconds) {
    // Without a preceding Freeze, this stops the clock at the current time plus the seconds.
    Freeze(Now() + seconds);
}
void Clock::Unfreeze() {
    frozenTime = NotFrozen;
}
