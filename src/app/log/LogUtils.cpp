/*
 * Puts the local time and frame number in front of a log text.
 */
#include "app/log/LogUtils.h"

#include <chrono>

#include "app/util/StringBuilderCache.h"
#include "platform/scene/Time.h"
#include "platform/services/Clock.h"

std::string LogUtils::GetLogFormat(std::string_view str) {
    using Framework_Vetra::Utils::StringBuilderCache;
    using std::chrono::milliseconds;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    const DateParts time = Clock::Date().Local();
    std::string sb = StringBuilderCache::Acquire(256);
    // The remainders keep the milliseconds within the second, so 61234 gives 234, and wrap the
    // frame number to 0-998, so frame 1000 gives 1.
    sb += Format("{0}:{1}:{2}.{3}-{4}: ", time.hour, time.minute, time.second,
                 std::chrono::duration_cast<milliseconds>(now).count() % 1000, Time::Frame() % 999);
    sb += str;
    return StringBuilderCache::GetStringAndRelease(std::move(sb));
}
