/*
 * Copies packet fields to or from raw bytes, as m_isReading decides. Reading takes bytes off the
 * front of m_inputBytes and writing appends them, so both sides must visit the fields in the same
 * order.
 */
#include "instruct_net/PacketBody.h"

#include <limits>
#include <stdexcept>

void PacketBody::ThrowTooShort() {
    throw std::runtime_error("the packet's body is shorter than its fields");
}

void PacketBody::Write(const void* bytes, size_t count) {
    m_outputBytes.append(static_cast<const char*>(bytes), count);
}

int PacketBody::WriteCount(size_t count) {
    // The count is stored in a signed 16-bit number, so 32767 is the limit.
    if (count > static_cast<size_t>(std::numeric_limits<int16_t>::max()))
        throw std::length_error("too many for a list");
    auto number = static_cast<int16_t>(count);
    Write(&number, sizeof(number));
    return number;
}

// Only reading uses count, and a negative one reads as 0; writing appends the whole text.
void PacketBody::Bytes(std::string& text, int count) {
    if (!m_isReading) return Write(text.data(), text.size());
    const auto size = static_cast<size_t>(std::max(count, 0));
    if (m_inputBytes.size() < size) ThrowTooShort();
    text = m_inputBytes.substr(0, size);
    m_inputBytes.remove_prefix(size);
}

void PacketBody::Field(std::string& text) {
    if (text.size() > MaxSize && !m_isReading) throw std::length_error("a text that no packet can hold");
    auto size = static_cast<uint16_t>(text.size());
    // Writes the length before the text, or replaces size with the length read: "abc" is stored as
    // 3 and three bytes.
    ReadOrWriteNumber(size);
    Bytes(text, size);
}

std::string PacketBody::CheckSize(std::string body) {
    if (body.size() > MaxSize) throw std::length_error("a body that no packet can hold");
    return body;
}
