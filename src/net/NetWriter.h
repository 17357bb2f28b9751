#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Builds a request: key-value pairs that start with the message counter, session and user id, continue with the
// message's fields and end with a signature. There is a single instance, so requests are built one after the other on
// the main thread.
class NetWriter {
public:
    // Starts the next request and increments the message counter.
    static void resetData();

    static void setUserID(uint64_t value);
    static void setSessionID(const std::string& value);
    static void setStime(const std::string& value);
    static void SetUrl(const std::string& url);
    static void SetMd5Key(const std::string& key);  // key for the signature of requests; none by default

    static uint64_t UserID();
    static const std::string& GetUrl();
    static int MsgId();  // message counter of the current request
    // Whether the address uses TCP, which is the case for every address without "http".
    static bool IsSocket();

    static void writeInt32(std::string_view key, int value);
    static void writeWord(std::string_view key, int value);
    static void writeByte(std::string_view key, int value);
    static void writeInt64(std::string_view key, uint64_t value);
    static void writeFloat(std::string_view key, float value);
    static void writeBool(std::string_view key, bool value);
    static void writeString(std::string_view key, std::string_view value);

    static std::string Fields();  // fields of the current message, starting with its action id
    // Returns the complete request: signed, URL-escaped and, for TCP, preceded by its length.
    static std::string PostData();

private:
    struct State;
    static State& state();
    static void Write(std::string_view key, std::string_view value);
};
