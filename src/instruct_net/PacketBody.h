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

// An int that travels in 2 bytes.
struct Short {
    int& value;
};
// A flag that is true for one number alone.
struct IsNumber {
    bool& value;
    int16_t number;
};
// A flag that is the first of its 2 bytes alone.
struct FirstByte {
    bool& value;
};
// Numbers that travel in 2 bytes each.
struct ShortList {
    std::vector<int>& values;
};

// The body of a packet, field by field. One list of fields serves both ways: reading fills them, writing sends them.
//
//     void Fields(PacketBody& body, NetChangeItemInfo& item) { body(Short{item.typeId}, item.changeNum, item.curNum); }
//
// A field's type says how it travels: 16-bit numbers, flags and enumerations in 2 bytes, int and float in 4, texts and
// lists behind a 16-bit count, records as their own Fields say. Reading beyond the end throws, and so does writing what
// no count can tell.
class PacketBody {
public:
    static constexpr size_t Largest = 0xFFFF;  // bytes, of a body as of a text

    PacketBody() = default;  // to be written
    explicit PacketBody(std::string_view toRead) : m_left(toRead), m_isReading(true) {}

    template <class... T>
    void operator()(T&&... fields) {
        (Field(fields), ...);
    }
    // A list whose items have fields of their own here.
    template <class T, class Each>
    void List(std::vector<T>& list, const Each& each) {
        const int count = Count(list.size());
        if (m_isReading) {
            list.clear();
            list.reserve(std::min<size_t>(count, m_left.size()));
            for (int i = 0; i < count; ++i) each(list.emplace_back());
        } else {
            for (T& item : list) each(item);
        }
    }
    // How many follow: none for a number below 1.
    int Count(size_t toWrite) { return m_isReading ? std::max<int>(Read<int16_t>(), 0) : WriteCount(toWrite); }
    // So many bytes without a count of their own.
    void Bytes(std::string& text, int count);
    // A number that nobody keeps.
    void Unused() {
        int16_t value = 0;
        Number(value);
    }

    bool IsReading() const { return m_isReading; }
    std::string_view Left() const { return m_left; }
    std::string Take() { return Fitting(std::move(m_written)); }  // what was written
    static std::string Fitting(std::string body);                 // refuses more than a packet can hold

private:
    void Field(int16_t& value) { Number(value); }
    void Field(uint16_t& value) { Number(value); }
    void Field(int& value) { Number(value); }
    void Field(float& value) { Number(value); }
    void Field(double& value) { Number(value); }
    void Field(int64_t& value) { Number(value); }
    void Field(uint64_t& value) { Number(value); }
    void Field(Short& field) { field.value = As<int16_t>(field.value); }
    void Field(bool& value) { value = As<int16_t>(value) != 0; }
    void Field(FirstByte& field) { field.value = (As<int16_t>(field.value) & 0xFF) != 0; }
    void Field(IsNumber& field) {
        field.value = As<int16_t>(field.value ? field.number : 1 - field.number) == field.number;
    }
    void Field(std::string& text);
    void Field(ShortList& list) {
        List(list.values, [this](int& value) { value = As<int16_t>(value); });
    }
    template <class T>
    void Field(std::vector<T>& list) {
        List(list, [this](T& item) { Field(item); });
    }
    template <class T>
    requires std::is_enum_v<T>
    void Field(T& value) { value = static_cast<T>(As<int16_t>(static_cast<int>(value))); }
    template <class T>
    requires std::is_class_v<T>
    void Field(T& record) { Fields(*this, record); }

    template <class T>
    void Number(T& value) {
        if (m_isReading) {
            value = Read<T>();
        } else {
            Write(&value, sizeof(value));
        }
    }
    // Travels as a T, whatever it is kept in.
    template <class T>
    T As(int value) {
        T number = static_cast<T>(value);
        Number(number);
        return number;
    }
    template <class T>
    T Read() {
        if (m_left.size() < sizeof(T)) TooShort();
        T value;
        std::memcpy(&value, m_left.data(), sizeof(T));
        m_left.remove_prefix(sizeof(T));
        return value;
    }
    // Out of line, or reading gets slower too.
    void Write(const void* bytes, size_t count);
    int WriteCount(size_t count);
    [[noreturn]] static void TooShort();

    std::string_view m_left;
    std::string m_written;
    bool m_isReading = false;
};
