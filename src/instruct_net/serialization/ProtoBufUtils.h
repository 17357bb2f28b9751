#pragma once

#include <google/protobuf/message_lite.h>

#include <string>
#include <string_view>

// Serializes messages with Protocol Buffers. Long messages can be compressed: four zero bytes, then a gzip stream.
namespace ProtoBufUtils {

using Message = google::protobuf::MessageLite;

// Size in bytes above which a message is compressed if requested; 0 or less turns compression off.
extern int CompressOutLength;

std::string SerializeAutoGZip(const Message& message, bool autoUseGzip);
inline std::string ProtobufSerialize(const Message& message) {
    return SerializeAutoGZip(message, true);
}
void DeserializeAutoGZip(std::string_view data, Message& message);  // throws if the data can't be decoded
bool IsCompressed(std::string_view data);

// Writes to and reads from a file in the writable folder.
bool Serialize(const Message& message, const std::string& serializeFilePath);
void Deserialize(const std::string& serializeFilePath, Message& message);

template <class T>
T ProtobufDeserialize(std::string_view data) {
    T message;
    DeserializeAutoGZip(data, message);
    return message;
}

}  // namespace ProtoBufUtils
