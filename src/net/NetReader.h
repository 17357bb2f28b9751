#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/services/Clock.h"

// What leads every reply.
struct PackageHead {
    int StatusCode = 0;
    int MsgId = 0;
    std::string Description;  // the server's words to the player
    int ActionId = 0;
    std::string StrTime;
};

// One reply: its head, and its body to be read field by field. Everything in it comes from the peer, so nothing is
// trusted: a read beyond the end is logged and gives an empty value, a record never reaches beyond what it lies in.
class NetReader {
public:
    static constexpr int NetSuccess = 0;
    static constexpr int NetLoggedOut = 3;  // the server doesn't know the session (any more)

    // Takes a whole reply; false when it has no head that can be read.
    bool pushNetStream(std::string_view reply);
    // Takes a body alone.
    void SetBuffer(std::string body);
    const std::string& Buffer() const { return m_body; }

    bool Success() const { return m_hasHead && m_head.StatusCode == NetSuccess; }
    int StatusCode() const { return m_hasHead ? m_head.StatusCode : 10000; }
    const std::string& Description() const { return m_head.Description; }
    const std::string& StrTime() const { return m_head.StrTime; }
    int ActionId() const { return m_head.ActionId; }
    int RmId() const { return m_head.MsgId; }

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
    int ReverseInt();  // with the highest byte first
    std::string ReadReverseString() { return getString(ReverseInt()); }
    DateTime getDateTime();

    // Whether what was read is what there is: fields may be missing, or bytes left over, in the records too.
    enum class Fit { Whole, Missing, LeftOver };
    Fit Misfit() const { return m_fit; }
    Fit Finish();                                          // nothing more will be read
    int Values() const { return m_values; }                // numbers and texts that were read so far
    int ValuesThatFit() const { return m_valuesThatFit; }  // once it doesn't fit

    // A record leads with its size, so its reader may know fewer fields than the server sends. Every begin has its end,
    // whatever it answered.
    bool recordBegin();
    void recordEnd();

    // A list is a count and its items, each a record or, unframed, field after field. It ends with what it lies in,
    // however many it promises.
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
            const size_t before = m_position;
            if (before < End()) read();
            if (m_position == before) return Note(Fit::Missing);
        }
    }

    // The same as a vector of what `read` makes of each; it is a function that takes this reader, or one of its own.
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
    // What is logged of a read beyond the body and of one beyond the record; {0} is the action id.
    struct Lines {
        const char* beyondBody;
        const char* beyondRecord;
    };

    void Note(Fit fit) {
        if (m_fit != Fit::Whole) return;
        m_fit = fit;
        m_valuesThatFit = m_values;
    }
    size_t End() const { return m_records.empty() ? m_body.size() : m_records.back(); }
    const char* Take(size_t width, const Lines& lines);  // null when there is too little
    template <class T>
    T Number(const Lines& lines);

    bool m_hasHead = false;
    PackageHead m_head;
    std::string m_body;
    size_t m_position = 0;
    Fit m_fit = Fit::Whole;
    int m_values = 0, m_valuesThatFit = 0;
    std::vector<size_t> m_records;  // where the open ones end
};
