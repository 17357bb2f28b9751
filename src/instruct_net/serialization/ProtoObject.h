#pragma once

#include <cstdint>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "instruct_net/serialization/ProtoObject.pb.h"
#include "platform/services/Clock.h"

// A decimal number kept as text, so that no digit is lost.
struct Decimal {
    std::string digits;
    bool operator==(const Decimal&) const = default;
};

// A value of any simple type that can be sent as a Protocol Buffers message. There is one slot per type. Setting a
// value doesn't clear slots of other types; reading returns the first slot that has a value.
class ProtoObject {
public:
    using Bytes = std::vector<uint8_t>;
    using Any = std::variant<std::monostate, uint8_t, bool, int16_t, int32_t, int64_t, float, Decimal, double, char16_t,
                             std::string, DateTime, Bytes, std::u32string>;

    ProtoObject() = default;
    explicit ProtoObject(const Any& value) { SetValue(value); }

    void SetValue(const Any& value);  // an empty Any is allowed
    template <class Enum>
    requires std::is_enum_v<Enum>
    void SetValue(Enum value) { SetValue(static_cast<int32_t>(value)); }
    Any Value() const;
    std::string ToString() const;  // empty if there is no value

    ProtoObjectSlots slots;  // the value in its serializable form
};
