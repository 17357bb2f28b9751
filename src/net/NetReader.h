#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/services/Clock.h"

// The header of a reply.
struct PackageHead {
    int StatusCode = 0;
    int MsgId = 0;
    std::string Description;  // message for the player
    int ActionId = 0;
    std::string StrTime;
};

// Reads the header and the fields of a reply. The data isn't trusted: a read beyond the end is logged and returns an
// empty value, and no record can reach beyond the record that contains it.
class NetReader {
public:
    static constexpr int NetSuccess = 0;
    // Status code: the session isn't valid any more. Far from the small numbers that servers use for other refusals.
    static constexpr int NetLoggedOut = 9401;

    // Sets a complete reply; returns false if its header is malformed.
    bool pushNetStream(std::string_view reply);
    // Sets the body of a reply, without the header.
    void SetBuffer(std::string body);
    const std::string& Buffer() const { return m_body; }

    bool Success() const { return m_hasHeader && m_header.StatusCode == NetSuccess; }
    int StatusCode() const { return m_hasHeader ? m_header.StatusCode : 10000; }
    const std::string& Description() const { return m_header.Description; }
    const std::string& StrTime() const { return m_header.StrTime; }
    int ActionId() const { return m_header.ActionId; }
    int RmId() const { return m_header.MsgId; }

    int getInt();
    uint32_t getUInt() { return static_cast<uint32_t>(getInt()); }
    int64_t getLong();
    int64_t readInt64() { return getLong(); }
    uint64_t getULong() { return static_cast<uint64_t>(getLong()); }
    int16_t getShort();
    int16_t getWORD() { return getShort(); }
    uint16_t getUShort() { return static_cast<uint16_t>(getShort()); }
    uint8_t getByte();
    int8_t getSByte() { return static_cast<int8_t>(getByte()); }
    float getFloat();
    double getDouble();
    std::string getString(int length);
    std::string readString() { return getString(getInt()); }
    std::string readBytes(int length) { return getString(length); }
    std::string readBytes() { return readString(); }
    int ReverseInt();  // reads a big-endian integer
    std::string ReadReverseString() { return getString(ReverseInt()); }
    DateTime getDateTime();

    // Whether the fields read so far match the data. Missing: the data ended before a field. Excess: the body or a
    // record has more bytes than were read.
    enum class BodyLengthState { Complete, Missing, Excess };
    BodyLengthState DecodeError() const { return m_bodyLengthState; }
    BodyLengthState FinishDecoding();  // call after the last field; detects unread data
    // Whether the body or record goes on: newer servers can add fields at its end.
    bool HasMore() const { return m_position < ReadableEnd(); }
    int ValueCount() const { return m_valueCount; }  // number of values read so far
    int ValueCountBeforeMismatch() const { return m_valueCountBeforeMismatch; }

    // A record starts with its size, so that newer servers can add fields. Each recordBegin needs a recordEnd, even if
    // recordBegin returned false because the record is empty.
    bool recordBegin();
    void recordEnd();

    // A list is a count and its elements, which are either records or plain fields. Reading stops at the end of the
    // enclosing record, whatever the count says.
    template <class Read>
    void Records(Read read) {
        Records(getInt(), read);
    }
    template <class Read>
    void Records(int count, Read read) {
        Items(count, [&] {
            recordBegin();
            read();
            recordEnd();
        });
    }
    template <class Read>
    void Items(Read read) {
        Items(getInt(), read);
    }
    template <class Read>
    void Items(int count, Read read) {
        for (int i = 0; i < count; ++i) {
            const size_t previousPosition = m_position;
            if (previousPosition < ReadableEnd()) read();
            if (m_position == previousPosition) return SetMismatch(BodyLengthState::Missing);
        }
    }

    // Reads a list of records into a vector. `read` decodes one record; it is a member function of NetReader, or a
    // function with this reader as its argument.
    template <class Read>
    auto RecordList(Read read) {
        std::vector<std::invoke_result_t<Read, NetReader&>> list;
        Records([&] { list.push_back(std::invoke(read, *this)); });
        return list;
    }
    template <class Read>
    auto ItemList(Read read) {
        std::vector<std::invoke_result_t<Read, NetReader&>> list;
        Items([&] { list.push_back(std::invoke(read, *this)); });
        return list;
    }

private:
    // Log messages for reads beyond the body and beyond the record; {0} is the action id.
    struct OutOfRangeMessages {
        const char* beyondBody;
        const char* beyondRecord;
    };

    void SetMismatch(BodyLengthState fit) {
        if (m_bodyLengthState != BodyLengthState::Complete) return;
        m_bodyLengthState = fit;
        m_valueCountBeforeMismatch = m_valueCount;
    }
    size_t ReadableEnd() const { return m_recordEnds.empty() ? m_body.size() : m_recordEnds.back(); }
    const char* TakeBytes(size_t byteCount, const OutOfRangeMessages& messages);  // null if there aren't enough bytes
    template <class T>
    T ReadNumber(const OutOfRangeMessages& messages);

    bool m_hasHeader = false;
    PackageHead m_header;
    std::string m_body;
    size_t m_position = 0;
    BodyLengthState m_bodyLengthState = BodyLengthState::Complete;
    int m_valueCount = 0, m_valueCountBeforeMismatch = 0;
    std::vector<size_t> m_recordEnds;
};
