/*
 * Static shorthands for day comparison, the unset check and the seconds value, all forwarded to
 * DateTime.
 */
#pragma once
#include "platform/services/Clock.h"

struct DateUtil {
    static bool IsSameDay(DateTime date1, DateTime date2) { return date1.IsSameDay(date2); }
    static bool IsDefault(DateTime date) { return !date.IsSet(); }
    static int64_t DateTimeToUnixStamp(DateTime time) { return time.seconds; }
};
