#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The request that is being built: a text of pairs that starts with the message counter, the session and the user, gets
// the message's fields and ends with its sign. There is one for the whole run, so requests are built one after the
// other, on the main thread.
class NetWriter {
public:
    // Starts the next request's text; the counter grows by one.
    static void resetData();

    static void setUserID(uint64_t value);
    static void setSessionID(const std::string& value);
    static void setStime(const std::string& value);
    static void SetUrl(const std::string& url);
    static void SetMd5Key(const std::string& key);  // is hashed behind the text; there is none unless it is set

    static uint64_t UserID();
    static const std::string& GetUrl();
    static int MsgId();  // of the text that is being built
    // Whether requests travel over a TCP connection, as they do to every address without "http".
    static bool IsSocket();

    static void writeInt32(std::string_view key, int value);
    static void writeWord(std::string_view key, int value);
    static void writeByte(std::string_view key, int value);
    static void writeInt64(std::string_view key, uint64_t value);
    static void writeFloat(std::string_view key, float value);
    static void writeBool(std::string_view key, bool value);
    static void writeString(std::string_view key, std::string_view value);

    static std::string Fields();  // of the message that is being built, from its action id on
    // The finished request, signed, escaped and, for a TCP connection, led by its length.
    static std::string PostData();

private:
    struct State;
    static State& state();
    static void Write(std::string_view key, std::string_view value);
};
