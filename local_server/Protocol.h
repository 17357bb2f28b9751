#pragma once

#include <bit>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace local_server {

// Status codes in the head of a reply. The client shows the text that is sent with them.
enum Status { Success = 0, Refused = 1, BadRequest = 2, LoggedOut = 9401 };

// Thrown to refuse a request.
struct Refusal {
    int status;
    std::string text;
};

[[noreturn]] void Refuse(const std::string& text, int status = Refused);

// The fields of a request in their original order; a key can occur several times.
class Parameters {
public:
    void Add(std::string key, std::string value) { fields.emplace_back(std::move(key), std::move(value)); }

    // Getters refuse the request if the field is missing or isn't a number.
    int64_t Long(std::string_view key) const;
    int Int(std::string_view key) const;
    std::string Text(std::string_view key) const;

    std::vector<std::pair<std::string, std::string>> fields;
};

// The contents of a request whose signature is valid.
struct Message {
    int msgId = 0;
    int actionId = 0;
    std::string sessionId;
    int64_t userId = 0;
    Parameters parameters;
};

Message ReadMessage(const std::string& body);
std::string UnescapeUrl(std::string_view text);

// The body of a reply, written field by field in little-endian order. Numbers are truncated to their width.
class Body {
public:
    Body& Int(int64_t value) { return AppendNumber(value, 4); }
    Body& Short(int64_t value) { return AppendNumber(value, 2); }
    Body& Byte(int64_t value) { return AppendNumber(value, 1); }
    Body& Float(float value) { return AppendNumber(std::bit_cast<int32_t>(value), 4); }
    Body& Date(int64_t seconds) { return AppendNumber(seconds, 8); }
    Body& Text(std::string_view text);

    // A record starts with its size, so that a client can skip fields that it doesn't know.
    template <class Write>
    Body& Record(Write write) {
        size_t start = bytes.size();
        Int(0);
        write();
        Body size;
        size.Int(bytes.size() - start);
        bytes.replace(start, size.bytes.size(), size.bytes);
        return *this;
    }

    template <class Items, class Write>
    Body& List(const Items& items, Write write) {
        Int(items.size());
        for (const auto& item : items) Record([&] { write(item); });
        return *this;
    }

    std::string bytes;

private:
    Body& AppendNumber(int64_t value, int byteCount);
};

// Assembles a complete reply from head and body.
std::string WriteReply(const Message& message, int status, std::string_view text, std::string_view time,
                       const Body& body);

}  // namespace local_server
