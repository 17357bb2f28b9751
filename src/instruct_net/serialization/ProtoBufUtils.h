#pragma once

#include <google/protobuf/message_lite.h>

#include <string>
#include <string_view>

// Turns messages into Protocol Buffers bytes and back. Long ones may be packed: four zero bytes, then a gzip stream.
namespace ProtoBufUtils {

using Message = google::protobuf::MessageLite;

extern int CompressOutLength;  // bytes; longer ones are packed when that is asked for, none at 0 or less

std::string SerializeAutoGZip(const Message& message, bool autoUseGzip);
inline std::string ProtobufSerialize(const Message& message) {
    return SerializeAutoGZip(message, true);
}
void DeserializeAutoGZip(std::string_view data, Message& message);  // throws what it can't read
bool IsCompressed(std::string_view data);

// In a file of the writable folder.
bool Serialize(const Message& message, const std::string& serializeFilePath);
void Deserialize(const std::string& serializeFilePath, Message& message);

template <class T>
T ProtobufDeserialize(std::string_view data) {
    T message;
    DeserializeAutoGZip(data, message);
    return message;
}

}  // namespace ProtoBufUtils
