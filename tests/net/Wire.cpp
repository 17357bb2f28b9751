#include "net/Wire.h"

#include <cstring>
#include <sstream>
#include <vector>

namespace {

struct Parser {
    std::istringstream text;
    std::string token;

    static std::string Value(char kind, const std::string& value) {
        if (kind == 't') return Wire::Text(value);
        if (kind == 'f') {
            const float number = std::stof(value);
            std::string bytes(4, 0);
            std::memcpy(bytes.data(), &number, 4);
            return bytes;
        }
        const int width = kind == 'd' ? 8 : kind == 's' || kind == 'e' ? 2 : kind == 'b' ? 1 : 4;
        return Wire::Number(std::stoll(value), width);
    }

    static std::string Framed(const std::string& record) {
        return Wire::Number(static_cast<int64_t>(record.size()) + 4, 4) + record;
    }

    // Reads fields up to one of the ends.
    void Fields(std::string& bytes, std::string& expected, std::string_view ends) {
        while (text >> token) {
            if (token.size() == 1 && ends.find(token[0]) != std::string_view::npos) return;
            Field(bytes, expected);
        }
    }

    void Field(std::string& bytes, std::string& expected) {
        const size_t split = token.find_first_of("=?@");
        const char how = split == std::string::npos ? ' ' : token[split];
        const std::string key = how == ' ' ? "" : token.substr(0, split);
        std::string value = how == ' ' ? token : token.substr(split + 1);
        std::string shown = value;
        if (how == '?') {
            if (std::isdigit(value[0])) value.erase(0, 1);
            shown = shown == value ? (value.substr(1) == "0" ? "0" : "1") : shown.substr(0, 1);
        }
        if (value == "[" || value == "(") {
            shown = "[" + List(bytes, value == "[") + "]";
        } else if (value == "{") {
            std::string record, nothing;
            Fields(record, nothing, "}");
            bytes += Framed(record);
        } else if (how != '@' && !value.empty()) {
            if (how == '=' && (value[0] == 'e' || value[0] == 'E')) shown = "i" + value.substr(1);
            if (value[0] == 'i' && value.ends_with("/s")) {
                shown.erase(shown.size() - 2);
                value = "s" + shown.substr(1);
            }
            bytes += Value(value[0], value.substr(1));
        }
        if (how != ' ') expected += (expected.empty() ? "" : " ") + key + how + shown;
    }

    std::string List(std::string& bytes, bool framed) {
        std::string all, shown;
        int count = 0;
        do {
            std::string item, expected;
            Fields(item, expected, framed ? "]|" : ")|");
            if (item.empty()) continue;
            all += framed ? Framed(item) : item;
            shown += (count++ ? "|" : "") + expected;
        } while (token == "|");
        token.clear();  // the end was this list's
        bytes += Wire::Number(count, 4) + all;
        return shown;
    }
};

}  // namespace

Wire::Wire(std::string_view text) {
    Parser parser{std::istringstream(std::string(text)), ""};
    parser.Fields(bytes, expected, "");
}

std::string Wire::Show(const ActionResult& result) {
    std::string shown;
    result.Foreach([&](const std::string& key, const std::any& value) {
        shown += (shown.empty() ? "" : " ") + key;
        if (const auto* number = std::any_cast<int>(&value)) {
            shown += "=i" + std::to_string(*number);
        } else if (const auto* word = std::any_cast<int16_t>(&value)) {
            shown += "=s" + std::to_string(*word);
        } else if (const auto* byte = std::any_cast<uint8_t>(&value)) {
            shown += "=b" + std::to_string(*byte);
        } else if (const auto* flag = std::any_cast<bool>(&value)) {
            shown += *flag ? "?1" : "?0";
        } else if (const auto* words = std::any_cast<std::string>(&value)) {
            shown += "=t" + *words;
        } else if (const auto* date = std::any_cast<DateTime>(&value)) {
            shown += "=d" + std::to_string(date->seconds);
        } else if (const auto* list = std::any_cast<std::vector<ActionResult>>(&value)) {
            std::string items;
            for (const ActionResult& item : *list) items += (&item == list->data() ? "" : "|") + Show(item);
            shown += "=[" + items + "]";
        } else {
            shown += "@";
        }
        return true;
    });
    return shown;
}

std::string Wire::Number(int64_t value, int width) {
    std::string bytes;
    for (int i = 0; i < width; ++i) bytes += static_cast<char>(value >> (8 * i));
    return bytes;
}

std::string Wire::Text(std::string_view text) {
    return Number(static_cast<int64_t>(text.size()), 4) + std::string(text);
}

std::string Wire::Reply(int status, int msgId, std::string_view description, int actionId, std::string_view body) {
    const std::string rest = Number(status, 4) + Number(msgId, 4) + Text(description) + Number(actionId, 4) +
                             Text("12:00") + std::string(body);
    return Number(static_cast<int64_t>(rest.size()) + 4, 4) + rest;
}

std::string Wire::Unescape(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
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
    const size_t start = text.find('&', text.find("&actionId=") + 1);
    return text.substr(start, text.rfind("&sign=") - start);
}
