#include "net/NetReader.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "platform/base/Format.h"
#include "platform/base/Log.h"

static_assert(std::endian::native == std::endian::little, "the protocol's numbers are read as they lie in memory");

namespace {

// Parses the header of a reply. The lengths of its texts are checked, since the data isn't trusted.
struct HeadParser {
    std::string_view rest;
    bool failed = false;

    std::string_view Bytes(size_t count) {
        if (count > rest.size()) {
            failed = true;
            rest = {};
            return {};
        }
        const std::string_view bytes = rest.substr(0, count);
        rest.remove_prefix(count);
        return bytes;
    }
    int Int() {
        int value = 0;
        const std::string_view bytes = Bytes(sizeof(value));
        std::copy(bytes.begin(), bytes.end(), reinterpret_cast<char*>(&value));
        return value;
    }
    std::string Text() { return std::string(Bytes(static_cast<size_t>(std::max(0, Int())))); }
};

}  // namespace

bool NetReader::pushNetStream(std::string_view reply) {
    HeadParser parser{reply};
    const int length = parser.Int();
    m_head.StatusCode = parser.Int();
    m_head.MsgId = parser.Int();
    m_head.Description = parser.Text();
    m_head.ActionId = parser.Int();
    m_head.StrTime = parser.Text();
    m_hasHead = !parser.failed && length >= 0 && static_cast<size_t>(length) == reply.size();
    if (!m_hasHead) {
        m_head = {};
        Log::Error(Format(" Failed: NetReader's pushNetStream parse head error: buffer Length {0}", reply.size()));
    }
    SetBuffer(m_hasHead ? std::string(parser.rest) : std::string());
    return m_hasHead;
}

void NetReader::SetBuffer(std::string body) {
    m_body = std::move(body);
    m_position = 0;
    m_fit = Fit::Whole;
    m_values = m_valuesThatFit = 0;
    m_records.clear();
}

const char* NetReader::Take(size_t width, const Lines& lines) {
    if (width > m_body.size() - m_position) {
        Log::Line(Format(lines.beyondBody, ActionId()));
        Note(Fit::Missing);
        return nullptr;
    }
    if (width > End() - m_position) {
        Log::Line(Format(lines.beyondRecord, ActionId()));
        Note(Fit::Missing);
        m_position = End();  // skips the rest of the record
        return nullptr;
    }
    const char* bytes = m_body.data() + m_position;
    m_position += width;
    return bytes;
}

template <class T>
T NetReader::Number(const Lines& lines) {
    T value = 0;
    if (const char* bytes = Take(sizeof(T), lines)) {
        std::memcpy(&value, bytes, sizeof(T));
        ++m_values;
    }
    return value;
}

int NetReader::getInt() {
    return Number<int>({" Failed: 长度越界 NetReader: getInt{0}", " Failed: 记录长度越界 NetReader: getInt{0}"});
}

int16_t NetReader::getShort() {
    return Number<int16_t>({" Failed: 长度越界 NetReader: getShort", " Failed: 记录长度越界 NetReader: getShort"});
}

uint8_t NetReader::getByte() {
    return Number<uint8_t>({" Failed: 长度越界  NetReader: getBYTE ", " Failed: 记录长度越界 NetReader: getBYTE"});
}

float NetReader::getFloat() {
    return Number<float>({" Failed: 长度越界 NetReader: getFloat", " Failed: 记录长度越界 NetReader: getFloat"});
}

int64_t NetReader::getLong() {
    return Number<int64_t>({" Failed: 长度越界 NetReader: getLong", " Failed: 记录长度越界 NetReader: getLong"});
}

double NetReader::getDouble() {
    return Number<double>({" Failed: 长度越界 NetReader: getDouble", " Failed: 记录长度越界 NetReader: getDouble"});
}

int NetReader::ReverseInt() {
    return static_cast<int>(__builtin_bswap32(getUInt()));
}

std::string NetReader::getString(int count) {
    if (count <= 0) return {};
    const auto length = static_cast<size_t>(count);
    const char* bytes =
        Take(length, {" Failed: 长度越界 NetReader: getString", " Failed: 记录长度越界 NetReader: getString"});
    return bytes ? std::string(bytes, length) : std::string();
}

DateTime NetReader::getDateTime() {
    const char* bytes = Take(
        sizeof(int64_t), {" Failed: 长度越界 NetReader: getDateTime", " Failed: 记录长度越界 NetReader: getDateTime"});
    if (!bytes) return {};
    ++m_values;
    constexpr int64_t lastSecond = 253402300799;  // end of the year 9999
    int64_t seconds;
    std::memcpy(&seconds, bytes, sizeof(seconds));
    return {std::clamp(seconds, DateTime::Unset, lastSecond)};
}

bool NetReader::recordBegin() {
    const size_t start = m_position;
    const size_t end = End();
    if (end - start < 4) {
        Log::Line(" Failed: 长度越界 NetReader: recordBegin ");
        Note(Fit::Missing);
        m_records.push_back(end);
        m_position = end;
        return false;
    }
    const auto size = static_cast<size_t>(std::max(4, getInt()));
    --m_values;  // the size of a record doesn't count as a value
    m_records.push_back(start + std::min(size, end - start));
    return size > 4;
}

NetReader::Fit NetReader::Finish() {
    if (m_position < m_body.size()) Note(Fit::LeftOver);
    return m_fit;
}

void NetReader::recordEnd() {
    if (m_records.empty()) return;
    if (m_position < m_records.back()) Note(Fit::LeftOver);
    m_position = m_records.back();
    m_records.pop_back();
}
