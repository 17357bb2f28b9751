/*
 * Turns messages into bytes and back, with an optional gzip layer that the reading side recognises
 * from the data itself, so the two sides need no agreed flag. The file functions write plain
 * bytes, but read through the same detection.
 */
#include "instruct_net/serialization/ProtoBufUtils.h"

#include <stdexcept>

#include "platform/services/Files.h"
#include "platform/services/Gzip.h"

int ProtoBufUtils::CompressOutLength = 10240;

// The length is given because a bare literal would end at its first zero byte and leave an empty
// marker.
static constexpr std::string_view CompressionMarker{"\0\0\0\0", 4};

std::string ProtoBufUtils::SerializeAutoGZip(const Message& message, bool autoUseGzip) {
    std::string bytes = message.SerializeAsString();
    // Without the first test, a limit of 0 would compress every message that isn't empty. With
    // 10240, a message of 10240 bytes stays plain and one of 10241 is compressed.
    const bool isOverSizeLimit = CompressOutLength > 0 && bytes.size() > static_cast<size_t>(CompressOutLength);
    return autoUseGzip && isOverSizeLimit ? std::string(CompressionMarker) + Gzip::Compress(bytes) : bytes;
}

bool ProtoBufUtils::IsCompressed(std::string_view data) {
    constexpr size_t MinCompressedSize = 14;
    // Plain messages aren't mistaken for compressed ones: Protocol Buffers has no field number 0,
    // so a valid message doesn't start with a zero byte.
    return data.size() >= MinCompressedSize && data.starts_with(CompressionMarker) &&
           data.substr(CompressionMarker.size()).starts_with("\x1F\x8B");
}

void ProtoBufUtils::DeserializeAutoGZip(std::string_view data, Message& message) {
    std::string decompressed;
    if (IsCompressed(data)) {
        auto bytes = Gzip::Decompress(data.substr(CompressionMarker.size()));
        if (!bytes) throw std::runtime_error("ProtoBuf deserialize type:" + message.GetTypeName() + " error");
        // data is only a view, so the decompressed bytes are kept in a variable that lives until
        // the parsing below is done.
        decompressed = std::move(*bytes);
        data = decompressed;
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
