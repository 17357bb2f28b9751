/*
 * Decodes a reply from a byte buffer. pushNetStream parses the header and passes the rest to
 * SetBuffer; the get functions then read from m_position onwards, and TakeBytes checks each read
 * against the end of the body and of the innermost open record. The ends of open records form a
 * stack that recordBegin and recordEnd maintain. A read that doesn't fit gives an empty value and
 * notes a mismatch instead of throwing, so decoding runs on and FinishDecoding reports the
 * outcome.
 */
#include "net/NetReader.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "platform/base/Format.h"
#include "platform/base/Log.h"

static_assert(std::endian::native == std::endian::little, "the protocol's numbers are read as they lie in memory");

namespace {

// Parses the header of a reply. The lengths of its texts are checked, since the data isn't trusted.
struct HeaderParser {
    std::string_view remaining;
    bool hasFailed = false;

    std::string_view TakeBytes(size_t count) {
        if (count > remaining.size()) {
            hasFailed = true;
            // Dropping the rest makes later reads of one or more bytes fail too, so the caller can
            // check hasFailed once at the end.
            remaining = {};
            return {};
        }
        const std::string_view bytes = remaining.substr(0, count);
        remaining.remove_prefix(count);
        return bytes;
    }
    int Int() {
        int value = 0;
        const std::string_view bytes = TakeBytes(sizeof(value));
        std::copy(bytes.begin(), bytes.end(), reinterpret_cast<char*>(&value));
        return value;
    }
    // A negative length counts as 0 and gives an empty text.
    std::string Text() { return std::string(TakeBytes(static_cast<size_t>(std::max(0, Int())))); }
};

}  // namespace

bool NetReader::pushNetStream(std::string_view reply) {
    HeaderParser parser{reply};
    const int length = parser.Int();
    m_header.StatusCode = parser.Int();
    m_header.MsgId = parser.Int();
    m_header.Description = parser.Text();
    m_header.ActionId = parser.Int();
    m_header.StrTime = parser.Text();
    // The length covers the whole reply including itself. With two empty texts, the header is six
    // integers, so a reply without a body must say 24.
    m_hasHeader = !parser.hasFailed && length >= 0 && static_cast<size_t>(length) == reply.size();
    if (!m_hasHeader) {
        // Clears fields that were parsed before the error, so that none of them can be taken for a
        // real header.
        m_header = {};
        Log::Error(Format(" Failed: NetReader's pushNetStream parse head error: buffer Length {0}", reply.size()));
    }
    SetBuffer(m_hasHeader ? std::string(parser.remaining) : std::string());
    return m_hasHeader;
}

void NetReader::SetBuffer(std::string body) {
    m_body = std::move(body);
    m_position = 0;
    m_bodyLengthState = BodyLengthState::Complete;
    m_valueCount = m_valueCountBeforeMismatch = 0;
    m_recordEnds.clear();
}

const char* NetReader::TakeBytes(size_t byteCount, const OutOfRangeMessages& messages) {
    // m_position never passes the end, so the subtraction can't wrap, whereas adding a huge
    // byteCount to the position could.
    if (byteCount > m_body.size() - m_position) {
        Log::Line(Format(messages.beyondBody, ActionId()));
        SetMismatch(BodyLengthState::Missing);
        return nullptr;
    }
    // The bytes exist but belong to what follows the record. With the record's end at 20 and the
    // position at 18, getInt fails and moves to 20.
    if (byteCount > ReadableEnd() - m_position) {
        Log::Line(Format(messages.beyondRecord, ActionId()));
        SetMismatch(BodyLengthState::Missing);
        m_position = ReadableEnd();  // skips the rest of the record
        return nullptr;
    }
    const char* bytes = m_body.data() + m_position;
    m_position += byteCount;
    return bytes;
}

template <class T>
T NetReader::ReadNumber(const OutOfRangeMessages& lines) {
    T value = 0;
    if (const char* bytes = TakeBytes(sizeof(T), lines)) {
        // Copied because a field can start at an address that isn't aligned for T.
        std::memcpy(&value, bytes, sizeof(T));
        ++m_valueCount;
    }
    return value;
}

int NetReader::getInt() {
    return ReadNumber<int>({" Failed: 长度越界 NetReader: getInt{0}", " Failed: 记录长度越界 NetReader: getInt{0}"});
}

int16_t NetReader::getShort() {
    return ReadNumber<int16_t>({" Failed: 长度越界 NetReader: getShort", " Failed: 记录长度越界 NetReader: getShort"});
}

uint8_t NetReader::getByte() {
    return ReadNumber<uint8_t>({" Failed: 长度越界  NetReader: getBYTE ", " Failed: 记录长度越界 NetReader: getBYTE"});
}

float NetReader::getFloat() {
    return ReadNumber<float>({" Failed: 长度越界 NetReader: getFloat", " Failed: 记录长度越界 NetReader: getFloat"});
}

int64_t NetReader::getLong() {
    return ReadNumber<int64_t>({" Failed: 长度越界 NetReader: getLong", " Failed: 记录长度越界 NetReader: getLong"});
}

double NetReader::getDouble() {
    return ReadNumber<double>({" Failed: 长度越界 NetReader: getDouble", " Failed: 记录长度越界 NetReader: getDouble"});
}

int NetReader::ReverseInt() {
    // The bytes 00 00 00 05 are first read as 0x05000000, and the swap makes them 5.
    return static_cast<int>(__builtin_bswap32(getUInt()));
}

std::string NetReader::getString(int count) {
    // A length of zero or less is an empty text, not a mismatch.
    if (count <= 0) return {};
    const auto length = static_cast<size_t>(count);
    const char* bytes =
        TakeBytes(length, {" Failed: 长度越界 NetReader: getString", " Failed: 记录长度越界 NetReader: getString"});
    return bytes ? std::string(bytes, length) : std::string();
}

DateTime NetReader::getDateTime() {
    const char* bytes = TakeBytes(
        sizeof(int64_t), {" Failed: 长度越界 NetReader: getDateTime", " Failed: 记录长度越界 NetReader: getDateTime"});
    if (!bytes) return {};
    ++m_valueCount;
    constexpr int64_t maxSeconds = 253402300799;  // end of the year 9999
    int64_t seconds;
    std::memcpy(&seconds, bytes, sizeof(seconds));
    return {std::clamp(seconds, DateTime::Unset, maxSeconds)};
}

bool NetReader::recordBegin() {
    const size_t start = m_position;
    const size_t end = ReadableEnd();
    if (end - start < 4) {
        Log::Line(" Failed: 长度越界 NetReader: recordBegin ");
        SetMismatch(BodyLengthState::Missing);
        // Pushed even on failure, since the caller still calls recordEnd, which would otherwise
        // close the enclosing record.
        m_recordEnds.push_back(end);
        m_position = end;
        return false;
    }
    const auto size = static_cast<size_t>(std::max(4, getInt()));
    --m_valueCount;  // the size of a record doesn't count as a value
    // The size includes its own four bytes: a record at 10 with size 12 ends at 22, or at 20 if
    // the enclosing record ends there. Sizes below 4 count as 4, an empty record.
    m_recordEnds.push_back(start + std::min(size, end - start));
    return size > 4;
}

NetReader::BodyLengthState NetReader::FinishDecoding() {
    // SetMismatch keeps the first mismatch, so an earlier Missing isn't replaced by Excess.
    if (m_position < m_body.size()) SetMismatch(BodyLengthState::Excess);
    return m_bodyLengthState;
}

void NetReader::recordEnd() {
    if (m_recordEnds.empty()) return;
    if (m_position < m_recordEnds.back()) SetMismatch(BodyLengthState::Excess);
    // Jumps over fields that weren't read, so the next record starts at the right place.
    m_position = m_recordEnds.back();
    m_recordEnds.pop_back();
}
