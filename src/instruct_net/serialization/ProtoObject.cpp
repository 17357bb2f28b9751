/*
 * Converts a variant of simple types to the slots of a Protocol Buffers message and back, and
 * formats it as text. SetValue picks the slot by the type held in the variant, and Value finds the
 * type again by asking which slot is present. ToString works on the result of Value, so it follows
 * the same choice of slot.
 */
#include "instruct_net/serialization/ProtoObject.h"

#include <algorithm>

#include "platform/base/Format.h"
#include "platform/base/Text.h"

static std::string EncodeUtf8(const std::u32string& characters) {
    std::string text;
    for (const char32_t character : characters) Text::Append(text, character);
    return text;
}

// A lead byte starts a new character with its payload bits; each continuation byte shifts that
// character by six bits and adds its own six. For example, E4 B8 BB gives 0x4, then 0x138, then
// 0x4E3B.
static std::u32string DecodeUtf8(const std::string& text) {
    std::u32string characters;
    for (const char byte : text) {
        const auto code = static_cast<uint8_t>(byte);
        // A continuation byte at the very start has no character to extend. It goes to the other
        // branch, since back() must not be called on an empty string.
        if ((code & 0xC0) == 0x80 && !characters.empty()) {
            characters.back() = characters.back() << 6 | (code & 0x3F);
        } else {
            // Removes the bits that tell the length of the sequence: 7 payload bits remain for one
            // byte, 5 for two, 4 for three and 3 for four.
            const int leadByteMask = code < 0x80 ? 0x7F : code < 0xE0 ? 0x1F : code < 0xF0 ? 0x0F : 0x07;
            characters += static_cast<char32_t>(code & leadByteMask);
        }
    }
    return characters;
}

void ProtoObject::SetValue(const Any& value) {
    // There is an overload for each alternative of Any. A new alternative needs its own, or it
    // could be converted to a neighbouring number type and land in the wrong slot.
    struct {
        ProtoObjectSlots& slots;
        void operator()(std::monostate) { slots.set_is_null(true); }
        void operator()(uint8_t v) { slots.set_byte_value(v); }
        void operator()(bool v) { slots.set_bool_value(v); }
        void operator()(int16_t v) { slots.set_short_value(v); }
        void operator()(int32_t v) { slots.set_int_value(v); }
        void operator()(int64_t v) { slots.set_long_value(v); }
        void operator()(float v) { slots.set_float_value(v); }
        void operator()(const Decimal& v) { slots.set_decimal_value(v.digits); }
        void operator()(double v) { slots.set_double_value(v); }
        void operator()(char16_t v) { slots.set_char_value(v); }
        void operator()(const std::string& v) { slots.set_text_value(v); }
        void operator()(DateTime v) { slots.set_time_value(v.seconds); }
        void operator()(const Bytes& v) { slots.set_bytes_value(v.data(), v.size()); }
        void operator()(const std::u32string& v) { slots.set_chars_value(EncodeUtf8(v)); }
    } setSlot{slots};
    std::visit(setSlot, value);
}

ProtoObject::Any ProtoObject::Value() const {
    // The order of these tests decides if several slots are set: null wins over the others, and
    // text comes last.
    if (slots.has_is_null()) return {};
    // The casts select the alternative of the variant, so that a uint8_t comes back as uint8_t and
    // not as a wider integer.
    if (slots.has_byte_value()) return static_cast<uint8_t>(slots.byte_value());
    if (slots.has_bool_value()) return slots.bool_value();
    if (slots.has_short_value()) return static_cast<int16_t>(slots.short_value());
    if (slots.has_int_value()) return slots.int_value();
    if (slots.has_long_value()) return static_cast<int64_t>(slots.long_value());
    if (slots.has_float_value()) return slots.float_value();
    if (slots.has_decimal_value()) return Decimal{slots.decimal_value()};
    if (slots.has_double_value()) return slots.double_value();
    if (slots.has_char_value()) return static_cast<char16_t>(slots.char_value());
    if (slots.has_time_value()) return DateTime{slots.time_value()};
    if (slots.has_bytes_value()) return Bytes(slots.bytes_value().begin(), slots.bytes_value().end());
    // Kept apart from the text slot, although both hold encoded text, so that the value returns as
    // std::u32string and not as std::string.
    if (slots.has_chars_value()) return DecodeUtf8(slots.chars_value());
    if (slots.has_text_value()) return slots.text_value();
    return {};
}

std::string ProtoObject::ToString() const {
    struct {
        std::string operator()(std::monostate) const { return ""; }
        std::string operator()(bool v) const { return v ? "True" : "False"; }
        std::string operator()(const Decimal& v) const { return v.digits; }
        std::string operator()(char16_t v) const { return EncodeUtf8(std::u32string(1, v)); }
        std::string operator()(const std::string& v) const { return v; }
        std::string operator()(DateTime v) const { return std::to_string(v.seconds); }
        std::string operator()(const Bytes& v) const { return {v.begin(), v.end()}; }
        std::string operator()(const std::u32string& v) const { return EncodeUtf8(v); }
        std::string operator()(float v) const { return Format("{0:g}", v); }
        std::string operator()(double v) const { return Format("{0:g}", v); }
        std::string operator()(int64_t v) const { return std::to_string(v); }
    } formatValue;
    return std::visit(
        [&](const auto& value) {
            // The smaller integers are widened first, since a call with int32_t would be ambiguous
            // between the overloads for int64_t, bool, char16_t and the floating-point types. bool
            // and char16_t count as integral too, but must keep their own overloads: otherwise
            // true would become "1" and the letter A "65".
            if constexpr (std::is_integral_v<std::decay_t<decltype(value)>> &&
                          !std::is_same_v<std::decay_t<decltype(value)>, bool> &&
                          !std::is_same_v<std::decay_t<decltype(value)>, char16_t>) {
                return formatValue(static_cast<int64_t>(value));
            } else {
                return formatValue(value);
            }
        },
        Value());
}
