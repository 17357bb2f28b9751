#pragma once
#include <compare>
#include <cstdint>

// A date and time of day as the player's clock shows it.
struct DateParts {
    int year = 1, month = 1, day = 1;
    int hour = 0, minute = 0, second = 0;
};

// A moment in whole seconds since 1970 (UTC). One that was never set lies in year 1.
struct DateTime {
    static constexpr int64_t Unset = -62135596800;

    int64_t seconds = Unset;

    bool IsSet() const { return seconds != Unset; }
    DateParts Local() const;
    static DateTime FromLocal(const DateParts& parts);  // what the calendar lacks becomes the nearest that it has
    bool IsSameDay(DateTime other) const;               // in local time
    auto operator<=>(const DateTime&) const = default;
};

// The wall clock. Frame time is another matter and belongs to the scene.
namespace Clock {

int64_t Now();           // whole seconds since 1970
int64_t StartOfToday();  // in local time
DateTime Date();         // now, as a date

// For tests: the clock stands at this moment until it is set again or let go.
void Set(int64_t seconds);
void Advance(int64_t seconds);
void LetGo();

}  // namespace Clock
