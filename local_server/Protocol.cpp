/*
 * Turns the text of a request into a Message and assembles the bytes of a reply. ReadMessage
 * removes the outer escapes, compares the signature, splits the fields and moves those of the head
 * out of the parameters. Malformed input ends in Refuse, whose exception leaves the whole call, so
 * callers get either a complete result or none.
 */
#include "Protocol.h"

#include <algorithm>
#include <charconv>

#include "Digests.h"

namespace local_server {

void Refuse(const std::string& text, int status) {
    throw Refusal{status, text};
}

namespace {

// The whole text has to be a number that fits T. Empty text, "12a", a leading blank or plus sign
// and values out of range are refused.
template <class T>
T ReadNumber(const Parameters& parameters, std::string_view key) {
    const std::string text = parameters.Text(key);
    const char* textEnd = text.data() + text.size();
    T value{};
    auto [end, error] = std::from_chars(text.data(), textEnd, value);
    if (error != std::errc() || end != textEnd) Refuse("请求参数错误" + std::string(key), BadRequest);
    return value;
}

}  // namespace

std::string UnescapeUrl(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '+') {
            result += ' ';
        } else if (text[i] == '%') {
            unsigned value = 0;
            const char* digits = text.data() + i + 1;
            // The length is checked first, so that from_chars doesn't read past the end. Both
            // characters must be hexadecimal digits: "%41" becomes "A", while "%4" and "%4x" are
            // refused.
            if (i + 2 >= text.size() || std::from_chars(digits, digits + 2, value, 16).ptr != digits + 2) {
                Refuse("请求格式错误", BadRequest);
            }
            result += static_cast<char>(value);
            i += 2;
        } else {
            result += text[i];
        }
    }
    return result;
}

std::string Parameters::Text(std::string_view key) const {
    // If a key occurs several times, the first value counts.
    for (const auto& [name, value] : fields) {
        if (name == key) return value;
    }
    Refuse("请求缺少参数" + std::string(key), BadRequest);
}

int64_t Parameters::Long(std::string_view key) const {
    return ReadNumber<int64_t>(*this, key);
}

int Parameters::Int(std::string_view key) const {
    return ReadNumber<int>(*this, key);
}

Message ReadMessage(const std::string& body) {
    if (!body.starts_with("d=")) Refuse("请求格式错误", BadRequest);
    std::string text = UnescapeUrl(std::string_view(body).substr(2));

    // The signature covers the fields as they were sent, so it is checked before they are unescaped a second time.
    static const std::string signKey = "&sign=";
    size_t signStart = text.rfind(signKey);
    if (signStart == std::string::npos || Md5(text.substr(0, signStart)) != text.substr(signStart + signKey.size())) {
        Refuse("请求签名错误", BadRequest);
    }

    Message message;
    std::string_view remainingFields = std::string_view(text).substr(0, signStart);
    while (!remainingFields.empty()) {
        // Fields are split before their values are unescaped, so a value can contain an escaped
        // "&" or "=". In "a=1&b", the first round removes four characters including the "&", and
        // the second reads b with an empty value.
        std::string_view pair = remainingFields.substr(0, remainingFields.find('&'));
        remainingFields.remove_prefix(std::min(remainingFields.size(), pair.size() + 1));
        size_t equalsIndex = std::min(pair.find('='), pair.size());
        message.parameters.Add(std::string(pair.substr(0, equalsIndex)),
                               UnescapeUrl(pair.substr(std::min(equalsIndex + 1, pair.size()))));
    }
    message.msgId = message.parameters.Int("MsgId");
    message.actionId = message.parameters.Int("actionId");
    message.sessionId = message.parameters.Text("Sid");
    message.userId = message.parameters.Long("Uid");
    // The head fields have to be read before this, as they are removed here to leave the action's
    // own parameters.
    std::erase_if(message.parameters.fields, [](const auto& pair) {
        return pair.first == "MsgId" || pair.first == "Sid" || pair.first == "Uid" || pair.first == "St" ||
               pair.first == "actionId";
    });
    return message;
}

Body& Body::AppendNumber(int64_t value, int byteCount) {
    // The lowest byte comes first: 258 in four bytes is 02 01 00 00.
    for (int i = 0; i < byteCount; ++i) bytes += static_cast<char>(value >> (8 * i));
    return *this;
}

Body& Body::Text(std::string_view text) {
    // The length counts bytes, not characters, so a Chinese character of three bytes in UTF-8
    // counts as 3.
    Int(text.size());
    bytes += text;
    return *this;
}

std::string WriteReply(const Message& message, int status, std::string_view text, std::string_view time,
                       const Body& body) {
    Body reply;
    // The size at the start covers the whole reply, including its own four bytes. The body follows
    // the head without a length of its own.
    reply.Record([&] {
        reply.Int(status).Int(message.msgId).Text(text).Int(message.actionId).Text(time);
        reply.bytes += body.bytes;
    });
    return reply.bytes;
}

}  // namespace local_server
