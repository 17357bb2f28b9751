#pragma once
#include <string>

#include "platform/base/Format.h"
#include "platform/base/Log.h"

// Formatted log lines: LogUtils::LogWarning("{0} of {1}", done, all).
struct LogUtils {
    template <class... Values>
    static void Log(std::string_view str, const Values&... param) {
        ::Log::Line(Format(str, param...));
    }
    template <class... Values>
    static void LogWarning(std::string_view str, const Values&... param) {
        ::Log::Warning(Format(str, param...));
    }
    template <class... Values>
    static void LogError(std::string_view str, const Values&... param) {
        ::Log::Error(Format(str, param...));
    }
    // Returns the text with the time of day and the frame number in front.
    static std::string GetLogFormat(std::string_view str);
};
