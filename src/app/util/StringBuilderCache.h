#pragma once
#include <optional>
#include <string>

namespace Framework_Vetra::Utils {

// Builds texts in a string whose memory is reused. Only for the main thread.
class StringBuilderCache {
public:
    static constexpr size_t MAX_BUILDER_SIZE = 512;

    static std::string Acquire(size_t capacity = 16) {
        std::string sb;
        if (_cache && _cache->capacity() >= capacity) {
            sb.swap(*_cache);
            _cache.reset();
            sb.clear();
        }
        sb.reserve(capacity);
        return sb;
    }
    static std::string GetStringAndRelease(std::string sb) {
        const std::string text = sb;
        if (sb.capacity() <= MAX_BUILDER_SIZE) _cache = std::move(sb);
        return text;
    }

private:
    static inline std::optional<std::string> _cache;
};

}  // namespace Framework_Vetra::Utils
