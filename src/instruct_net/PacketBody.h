#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

static_assert(std::endian::native == std::endian::little);

// An int that is sent as 2 bytes.
struct Short {
    int& value;
};
// A flag that is sent as a 16-bit number: true if that equals `number`, false for any other value.
struct FlagAsNumber {
    bool& value;
    int16_t number;
};
// A flag that is sent in the first of 2 bytes.
struct FlagInFirstByte {
    bool& value;
};
// A list of ints that are sent as 2 bytes each.
struct ShortList {
    std::vector<int>& values;
};

// The binary body of a packet. One list of fields is used for reading and writing:
//
//     void Fields(PacketBody& body, NetChangeItemInfo& item) { body(Short{item.typeId}, item.changeNum, item.curNum); }
//
// The encoding follows from a field's type: 2 bytes for 16-bit numbers, flags and enumerations, 4 bytes for int and
// float, texts and lists after a 16-bit count, records by their own Fields. Reading beyond the end throws, and so does
// writing a list that is too long for its count.
class PacketBody {
public:
    static constexpr size_t MaxSize = 0xFFFF;  // maximum size of a body and of a text, in bytes

    PacketBody() = default;  // creates an empty body for writing
    explicit PacketBody(std::string_view bytes) : m_inputBytes(bytes), m_isReading(true) {}

    template <class... T>
    void operator()(T&&... fields) {
        (Field(fields), ...);
    }
    // A list whose elements are encoded by the given function.
    template <class T, class Each>
    void List(std::vector<T>& list, const Each& readOrWriteElement) {
        const int count = Count(list.size());
        if (m_isReading) {
            list.clear();
            list.reserve(std::min<size_t>(count, m_inputBytes.size()));
            for (int i = 0; i < count; ++i) readOrWriteElement(list.emplace_back());
        } else {
            for (T& item : list) readOrWriteElement(item);
        }
    }
    // The element count of a list; a negative count reads as 0.
    int Count(size_t writtenCount) {
        return m_isReading ? std::max<int>(Read<int16_t>(), 0) : WriteCount(writtenCount);
    }
    // Raw bytes without a count.
    void Bytes(std::string& text, int count);
    // A 16-bit number that isn't used.
    void SkipNumber() {
        int16_t value = 0;
        ReadOrWriteNumber(value);
    }

    bool IsReading() const { return m_isReading; }
    std::string Take() { return CheckSize(std::move(m_outputBytes)); }  // returns the serialized bytes
    static std::string CheckSize(std::string body);                     // throws if the body is too large for a packet

private:
    void Field(int16_t& value) { ReadOrWriteNumber(value); }
    void Field(uint16_t& value) { ReadOrWriteNumber(value); }
    void Field(int& value) { ReadOrWriteNumber(value); }
    void Field(float& value) { ReadOrWriteNumber(value); }
    void Field(double& value) { ReadOrWriteNumber(value); }
    void Field(int64_t& value) { ReadOrWriteNumber(value); }
    void Field(uint64_t& value) { ReadOrWriteNumber(value); }
    void Field(Short& field) { field.value = ConvertAs<int16_t>(field.value); }
    void Field(bool& value) { value = ConvertAs<int16_t>(value) != 0; }
    void Field(FlagInFirstByte& field) { field.value = (ConvertAs<int16_t>(field.value) & 0xFF) != 0; }
    void Field(FlagAsNumber& field) {
        field.value = ConvertAs<int16_t>(field.value ? field.number : 1 - field.number) == field.number;
    }
    void Field(std::string& text);
    void Field(ShortList& list) {
        List(list.values, [this](int& value) { value = ConvertAs<int16_t>(value); });
    }
    template <class T>
    void Field(std::vector<T>& list) {
        List(list, [this](T& item) { Field(item); });
    }
    template <class T>
    requires std::is_enum_v<T>
    void Field(T& value) { value = static_cast<T>(ConvertAs<int16_t>(static_cast<int>(value))); }
    template <class T>
    requires std::is_class_v<T>
    void Field(T& record) { Fields(*this, record); }

    template <class T>
    void ReadOrWriteNumber(T& value) {
        if (m_isReading) {
            value = Read<T>();
        } else {
            Write(&value, sizeof(value));
        }
    }
    // Encodes an int as type T.
    template <class T>
    T ConvertAs(int value) {
        T number = static_cast<T>(value);
        ReadOrWriteNumber(number);
        return number;
    }
    template <class T>
    T Read() {
        if (m_inputBytes.size() < sizeof(T)) ThrowTooShort();
        T value;
        std::memcpy(&value, m_inputBytes.data(), sizeof(T));
        m_inputBytes.remove_prefix(sizeof(T));
        return value;
    }
    // Defined in the .cpp file on purpose: inlining Write made reading slower as well.
    void Write(const void* bytes, size_t count);
    int WriteCount(size_t count);
    [[noreturn]] static void ThrowTooShort();

    std::string_view m_inputBytes;
    std::string m_outputBytes;
    bool m_isReading = false;
};
