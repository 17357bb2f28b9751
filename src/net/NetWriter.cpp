/*
 * Collects the fields of one request as text in a single static state and turns it into the data
 * to send. A reset starts the text anew with the counter and session values, the write functions
 * append pairs, and PostData signs and escapes a copy. PostData leaves the text in place, so a
 * reset must follow before the next message. Setting the user, session or time also resets, which
 * discards fields already written.
 */
#include "net/NetWriter.h"

#include "platform/base/Format.h"
#include "platform/base/Text.h"
#include "platform/services/Digests.h"

struct NetWriter::State {
    std::string url;
    std::string sessionId;
    std::string sessionTime;
    std::string md5Key;
    uint64_t userId = 0;
    int messageCounter = 1;
    std::string requestFields;

    State() { Reset(); }

    // The counter runs one ahead of the text: the constructor writes MsgId=1 and leaves 2, so
    // MsgId() subtracts one.
    void Reset() {
        requestFields = Format("MsgId={0}&Sid={1}&Uid={2}&St={3}", messageCounter, sessionId, userId, sessionTime);
        ++messageCounter;
    }
};

NetWriter::State& NetWriter::state() {
    static State state;
    return state;
}

void NetWriter::resetData() {
    state().Reset();
}

void NetWriter::setUserID(uint64_t value) {
    state().userId = value;
    resetData();
}

void NetWriter::setSessionID(const std::string& value) {
    state().sessionId = value;
    resetData();
}

void NetWriter::setStime(const std::string& value) {
    state().sessionTime = value;
    resetData();
}

void NetWriter::SetMd5Key(const std::string& key) {
    state().md5Key = key;
}

void NetWriter::SetUrl(const std::string& url) {
    state().url = url;
}

uint64_t NetWriter::UserID() {
    return state().userId;
}

const std::string& NetWriter::GetUrl() {
    return state().url;
}

int NetWriter::MsgId() {
    return state().messageCounter - 1;
}

bool NetWriter::IsSocket() {
    return state().url.find("http") == std::string::npos;
}

void NetWriter::writeInt32(std::string_view key, int value) {
    Write(key, std::to_string(value));
}

void NetWriter::writeWord(std::string_view key, int value) {
    Write(key, std::to_string(value));
}

void NetWriter::writeByte(std::string_view key, int value) {
    Write(key, std::to_string(value));
}

void NetWriter::writeInt64(std::string_view key, uint64_t value) {
    Write(key, std::to_string(value));
}

void NetWriter::writeFloat(std::string_view key, float value) {
    Write(key, ToText(value));
}

void NetWriter::writeBool(std::string_view key, bool value) {
    Write(key, value ? "True" : "False");
}

void NetWriter::writeString(std::string_view key, std::string_view value) {
    // Keeps a '&' or '=' in the value from looking like another pair. PostData escapes the whole
    // text once more.
    Write(key, Text::UrlEscape(value));
}

void NetWriter::Write(std::string_view key, std::string_view value) {
    std::string& text = state().requestFields;
    text += '&';
    text += key;
    text += '=';
    text += value;
}

std::string NetWriter::Fields() {
    const std::string& text = state().requestFields;
    // Skips the leading session values; empty until an action id has been written.
    const size_t start = text.find("&actionId=");
    return start == std::string::npos ? "" : text.substr(start);
}

std::string NetWriter::PostData() {
    const std::string& text = state().requestFields;
    // The signature covers the unescaped text. The key only enters the hash and isn't sent.
    const std::string escaped = Text::UrlEscape(text + "&sign=" + Digests::Md5Hex(text + state().md5Key));
    if (!IsSocket()) return "d=" + escaped;
    std::string frame;
    // Counts "?d=" but not the four length bytes, lowest first: 10 escaped bytes give 13, 0, 0, 0.
    const auto length = static_cast<uint32_t>(escaped.size() + 3);
    for (int shift = 0; shift < 32; shift += 8) frame += static_cast<char>(length >> shift);
    return frame + "?d=" + escaped;
}
