/*
 * Turns a short description of a server reply into its bytes and, in the same pass, into the text
 * that the decoded result must show. The constructor runs a Parser once over the description; Show
 * renders a decoded ActionResult in the same notation, so that a test can compare two strings.
 * Reply puts a header in front of a body, with Number and Text as the encoders beneath. Unescape
 * and Fields go the other way and take a request apart.
 */
#include "net/Wire.h"

#include <cstring>
#include <sstream>
#include <vector>

namespace {

// Descends recursively through lists and records. All levels share the stream and `token`, so the
// token that ended an inner level is still there for its caller.
struct Parser {
    std::istringstream text;
    int countWidth = 4;
    std::string token;

    std::string Value(const std::string& value) const {
        // The last character chooses the width. The number parsers stop at the suffix: "5s" gives
        // 5 in two bytes, while "5" falls to the default with four.
        switch (value.back()) {
            case '\'': return Wire::Text(std::string_view(value).substr(1, value.size() - 2), countWidth);
            case 's':
            case 'e': return Wire::Number(std::stoll(value), 2);
            case 'b': return Wire::Number(std::stoll(value), 1);
            case 'd': return Wire::Number(std::stoll(value), 8);
            case 'f': {
                const float number = std::stof(value);
                std::string bytes(4, 0);
                // Copies the machine's own byte order, which agrees with Number only where the
                // lowest byte comes first.
                std::memcpy(bytes.data(), &number, 4);
                return bytes;
            }
            default: return Wire::Number(std::stoll(value), 4);
        }
    }

    // The length counts its own four bytes: a record of 6 bytes is preceded by 10.
    static std::string Framed(const std::string& record) {
        return Wire::Number(static_cast<int64_t>(record.size()) + 4, 4) + record;
    }

    // Reads fields until one of the characters in `ends`.
    void Fields(std::string& bytes, std::string& expected, std::string_view ends) {
        while (text >> token) {
            // The end character stays in `token`, by which List tells "|" from a closing bracket.
            // With empty `ends` reading goes on to the end of the text.
            if (token.size() == 1 && ends.find(token[0]) != std::string_view::npos) return;
            Field(bytes, expected);
        }
    }

    void Field(std::string& bytes, std::string& expected) {
        const size_t split = token.find('=');
        // Key and value are copies, because nested calls overwrite `token` before the key is used
        // below.
        const std::string key = split == std::string::npos ? "" : token.substr(0, split);
        const std::string value = key.empty() ? token : token.substr(split + 1);
        std::string shown = value;
        if (value == "[" || value == "(") {
            shown = List(bytes, value == "[");
        } else if (value == "{") {
            std::string record, nothing;
            Fields(record, nothing, "}");
            bytes += Framed(record);
        } else if (value != "true" && value != "false" && value != "record") {
            bytes += Value(value);
            if (value.back() == 'e') shown.pop_back();
        }
        if (!key.empty()) expected += (expected.empty() ? "" : " ") + key + "=" + shown;
    }

    std::string List(std::string& bytes, bool framed) {
        std::string all, shown;
        int count = 0;
        do {
            std::string item, expected;
            Fields(item, expected, framed ? "]|" : ")|");
            // Continues with the loop's condition, so an empty item isn't counted but the list
            // still ends: "[ ]" gives a count of 0.
            if (item.empty()) continue;
            all += framed ? Framed(item) : item;
            shown += (count++ ? "| " : "") + expected + " ";
        } while (token == "|");
        token.clear();  // forgets the closing bracket, so that an outer list doesn't end here too
        bytes += Wire::Number(count, countWidth) + all;
        return "[ " + shown + "]";
    }
};

}  // namespace

Wire::Wire(std::string_view text, int countWidth) {
    Parser parser{std::istringstream(std::string(text)), countWidth, ""};
    parser.Fields(bytes, expected, "");
}

std::string Wire::Show(const ActionResult& result) {
    std::string shown;
    result.Foreach([&](const std::string& key, const std::any& value) {
        shown += (shown.empty() ? "" : " ") + key + "=";
        // any_cast converts nothing, so the suffix reveals the stored type: 5 as int16_t gives
        // "5s", as int "5".
        if (const auto* number = std::any_cast<int>(&value)) {
            shown += std::to_string(*number);
        } else if (const auto* word = std::any_cast<int16_t>(&value)) {
            shown += std::to_string(*word) + "s";
        } else if (const auto* byte = std::any_cast<uint8_t>(&value)) {
            shown += std::to_string(*byte) + "b";
        } else if (const auto* flag = std::any_cast<bool>(&value)) {
            shown += *flag ? "true" : "false";
        } else if (const auto* words = std::any_cast<std::string>(&value)) {
            shown += "'" + *words + "'";
        } else if (const auto* date = std::any_cast<DateTime>(&value)) {
            shown += std::to_string(date->seconds) + "d";
        } else if (const auto* list = std::any_cast<std::vector<ActionResult>>(&value)) {
            std::string items;
            for (const ActionResult& item : *list) items += (items.empty() ? "" : "| ") + Show(item) + " ";
            shown += "[ " + items + "]";
        } else {
            shown += "record";
        }
        return true;
    });
    return shown;
}

std::string Wire::Number(int64_t value, int width) {
    std::string bytes;
    // Lowest byte first: Number(258, 2) gives 02 01. Bytes beyond the width are dropped.
    for (int i = 0; i < width; ++i) bytes += static_cast<char>(value >> (8 * i));
    return bytes;
}

std::string Wire::Text(std::string_view text, int countWidth) {
    return Number(static_cast<int64_t>(text.size()), countWidth) + std::string(text);
}

std::string Wire::Reply(int status, int msgId, std::string_view description, int actionId, std::string_view body) {
    const std::string rest = Number(status, 4) + Number(msgId, 4) + Text(description) + Number(actionId, 4) +
                             Text("12:00") + std::string(body);
    // The total includes its own four bytes: with empty description and body, `rest` has 25 bytes
    // and the reply says 29.
    return Number(static_cast<int64_t>(rest.size()) + 4, 4) + rest;
}

std::string Wire::Unescape(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        // A "%" without two characters after it is copied as it is; "a%3db+c" becomes "a=b c".
        if (text[i] == '%' && i + 2 < text.size()) {
            plain += static_cast<char>(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

std::string Wire::Fields(std::string_view request) {
    const std::string text = Unescape(request);
    // Finds the "&" that ends the action id. "msgId=7&actionId=3&name=Liu&sign=ab" gives
    // "&name=Liu", and a request without further fields gives an empty string.
    const size_t start = text.find('&', text.find("&actionId=") + 1);
    return text.substr(start, text.rfind("&sign=") - start);
}
