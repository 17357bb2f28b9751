#pragma once

#include <cstdint>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "instruct_net/serialization/ProtoObject.pb.h"
#include "platform/services/Clock.h"

// A decimal number as it is written, so that no digit gets lost.
struct Decimal {
    std::string digits;
    bool operator==(const Decimal&) const = default;
};

// Holds one value of any simple kind and can travel as a Protocol Buffers message. A value that is set leaves those of
// other kinds in their slots; the first slot that holds one is what is read.
class ProtoObject {
public:
    using Bytes = std::vector<uint8_t>;
    using Any = std::variant<std::monostate, uint8_t, bool, int16_t, int32_t, int64_t, float, Decimal, double, char16_t,
                             std::string, DateTime, Bytes, std::u32string>;

    ProtoObject() = default;
    explicit ProtoObject(const Any& value) { SetValue(value); }

    void SetValue(const Any& value);  // none is a value too
    template <class Enum>
    requires std::is_enum_v<Enum>
    void SetValue(Enum value) { SetValue(static_cast<int32_t>(value)); }
    Any Value() const;
    std::string ToString() const;  // empty without a value

    ProtoObjectSlots slots;  // as it travels
};
