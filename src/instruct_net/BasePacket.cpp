#include "instruct_net/BasePacket.h"

#include <cstring>
#include <stdexcept>

#include "instruct_net/ByteTool.h"
#include "platform/base/Format.h"

namespace {

BasePacket::Head& Current() {
    static BasePacket::Head head;
    return head;
}

template <class T>
void Append(std::string& bytes, T value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof(value));
}

template <class T>
T At(const std::string& bytes, size_t place) {
    T value;
    std::memcpy(&value, bytes.data() + place, sizeof(value));
    return value;
}

}  // namespace

const BasePacket::Head& BasePacket::CurrentHead() {
    return Current();
}

void BasePacket::ForgetHead() {
    Current() = {};
}

void BasePacket::TakeHead() const {
    Head& current = Current();
    current.version = head.version;
    current.sessionId = head.sessionId;
    if (current.userId == NoUser) current.userId = head.userId;
}

std::string BasePacket::toBytes() const {
    const Head& current = Current();
    std::string bytes;
    bytes.reserve(getPacketLen());
    Append(bytes, current.version);
    Append(bytes, instruct);
    Append(bytes, static_cast<uint32_t>(data.size()));
    bytes += current.sessionId;
    Append(bytes, current.userId);
    return bytes + data;
}

std::optional<BasePacket> BasePacket::Cut(std::string& received) {
    constexpr size_t InstructAt = VERSION_LEN, LengthAt = InstructAt + INST_LEN, SessionAt = LengthAt + DATA_LENGTH_LEN,
                     UserAt = SessionAt + SESSIONID_LEN;
    if (received.size() < HEAD_LEN) return {};
    const auto length = At<uint32_t>(received, LengthAt);
    if (length > LargestBody) throw std::runtime_error(Format("a packet with {0} bytes", length));
    if (received.size() - HEAD_LEN < length) return {};
    BasePacket packet;
    packet.instruct = At<uint16_t>(received, InstructAt);
    packet.head = {At<uint16_t>(received, 0), received.substr(SessionAt, SESSIONID_LEN), At<int>(received, UserAt)};
    packet.data = received.substr(HEAD_LEN, length);
    received.erase(0, HEAD_LEN + length);
    return packet;
}

std::string BasePacket::toDataString() const {
    const std::string head = Format("[data_length]{0}\n|[inst]{1}", data.size(), instruct);
    return data.empty() ? head : head + "\n|[data]" + ByteTool::BytesToString(data, ",");
}
