#pragma once
#include <compare>
#include <cstdint>

// A date and time in the player's time zone.
struct DateParts {
    int year = 1, month = 1, day = 1;
    int hour = 0, minute = 0, second = 0;
};

// A point in time in whole seconds since 1970 (UTC). An unset one is in year 1.
struct DateTime {
    static constexpr int64_t Unset = -62135596800;

    int64_t seconds = Unset;

    bool IsSet() const { return seconds != Unset; }
    DateParts Local() const;
    static DateTime FromLocal(const DateParts& parts);  // clamps invalid dates to the nearest valid one
    bool IsSameDay(DateTime other) const;               // compares in local time
    auto operator<=>(const DateTime&) const = default;
};

// The wall clock; it ignores that the phone's clock is set during the run. For frame time see Time.
namespace Clock {

int64_t Now();           // Unix time
int64_t StartOfToday();  // midnight in local time, as Unix time
DateTime Date();         // date and time of Now()
double Uptime();         // seconds since the phone was started, including the time that it was asleep

// For tests: freezes the clock at a time, until it is changed or released.
void Freeze(int64_t seconds);
void Advance(int64_t seconds);
void Unfreeze();

}  // namespace Clock
