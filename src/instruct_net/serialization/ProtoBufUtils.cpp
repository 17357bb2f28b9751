#include "instruct_net/serialization/ProtoBufUtils.h"

#include <stdexcept>

#include "platform/services/Files.h"
#include "platform/services/Gzip.h"

int ProtoBufUtils::CompressOutLength = 10240;

static constexpr std::string_view Marker{"\0\0\0\0", 4};

std::string ProtoBufUtils::SerializeAutoGZip(const Message& message, bool autoUseGzip) {
    std::string bytes = message.SerializeAsString();
    const bool isLong = CompressOutLength > 0 && bytes.size() > static_cast<size_t>(CompressOutLength);
    return autoUseGzip && isLong ? std::string(Marker) + Gzip::Compress(bytes) : bytes;
}

bool ProtoBufUtils::IsCompressed(std::string_view data) {
    constexpr size_t Shortest = 14;
    return data.size() >= Shortest && data.starts_with(Marker) && data.substr(Marker.size()).starts_with("\x1F\x8B");
}

void ProtoBufUtils::DeserializeAutoGZip(std::string_view data, Message& message) {
    std::string unpacked;
    if (IsCompressed(data)) {
        auto bytes = Gzip::Decompress(data.substr(Marker.size()));
        if (!bytes) throw std::runtime_error("ProtoBuf deserialize type:" + message.GetTypeName() + " error");
        unpacked = std::move(*bytes);
        data = unpacked;
    }
    if (!message.ParseFromArray(data.data(), static_cast<int>(data.size()))) {
        throw std::runtime_error("ProtoBuf deserialize type:" + message.GetTypeName() + " error");
    }
}

bool ProtoBufUtils::Serialize(const Message& message, const std::string& serializeFilePath) {
    return Files::Write(serializeFilePath, message.SerializeAsString());
}

void ProtoBufUtils::Deserialize(const std::string& serializeFilePath, Message& message) {
    const DataRequest file = Files::Read(serializeFilePath);
    if (file.Failed()) throw std::runtime_error(file.error);
    DeserializeAutoGZip(file.bytes, message);
}
