/*
 * Turns packets into bytes to send and cuts received bytes back into packets. A single header,
 * shared by the whole process, supplies the version, session and user id that toBytes writes,
 * while a packet's own header is filled by ExtractPacket. CopyToCurrentHeader links the two, so it
 * must run before toBytes for the next packet to carry the received session.
 */
#include "instruct_net/BasePacket.h"

#include <cstring>
#include <stdexcept>

#include "instruct_net/ByteTool.h"
#include "platform/base/Format.h"

namespace {

BasePacket::Header& MutableCurrentHeader() {
    static BasePacket::Header header;
    return header;
}

template <class T>
void AppendValue(std::string& bytes, T value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof(value));
}

template <class T>
T ReadAt(const std::string& bytes, size_t offset) {
    T value;
    std::memcpy(&value, bytes.data() + offset, sizeof(value));
    return value;
}

}  // namespace

const BasePacket::Header& BasePacket::CurrentHeader() {
    return MutableCurrentHeader();
}

void BasePacket::ClearHeader() {
    MutableCurrentHeader() = {};
}

void BasePacket::CopyToCurrentHeader() const {
    Header& currentHeader = MutableCurrentHeader();
    currentHeader.version = header.version;
    currentHeader.sessionId = header.sessionId;
    // Keeps the first user id until ClearHeader, even if a later packet carries another.
    if (currentHeader.userId == NoUserId) currentHeader.userId = header.userId;
}

std::string BasePacket::toBytes() const {
    const Header& currentHeader = MutableCurrentHeader();
    std::string bytes;
    bytes.reserve(getPacketLen());
    AppendValue(bytes, currentHeader.version);
    AppendValue(bytes, instruct);
    AppendValue(bytes, static_cast<uint32_t>(data.size()));
    // Appended without padding: an id that isn't SESSIONID_LEN bytes long would shift the user id
    // and the body.
    bytes += currentHeader.sessionId;
    AppendValue(bytes, currentHeader.userId);
    return bytes + data;
}

std::optional<BasePacket> BasePacket::ExtractPacket(std::string& received) {
    constexpr size_t InstructOffset = VERSION_LEN, LengthOffset = InstructOffset + INST_LEN,
                     SessionOffset = LengthOffset + DATA_LENGTH_LEN, UserOffset = SessionOffset + SESSIONID_LEN;
    if (received.size() < HEAD_LEN) return {};
    const auto length = ReadAt<uint32_t>(received, LengthOffset);
    // Checked before the body is complete, so a corrupt length throws at once instead of waiting
    // for bytes that may never come.
    if (length > MaxBodySize) throw std::runtime_error(Format("a packet with {0} bytes", length));
    // With 50 bytes received and a length of 10, 50 - 44 = 6 is too few: the buffer stays
    // untouched until more arrives.
    if (received.size() - HEAD_LEN < length) return {};
    BasePacket packet;
    packet.instruct = ReadAt<uint16_t>(received, InstructOffset);
    packet.header = {ReadAt<uint16_t>(received, 0), received.substr(SessionOffset, SESSIONID_LEN),
                     ReadAt<int>(received, UserOffset)};
    packet.data = received.substr(HEAD_LEN, length);
    received.erase(0, HEAD_LEN + length);
    return packet;
}

std::string BasePacket::toDataString() const {
    const std::string headerText = Format("[data_length]{0}\n|[inst]{1}", data.size(), instruct);
    return data.empty() ? headerText : headerText + "\n|[data]" + ByteTool::BytesToString(data, ",");
}
