#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A packet of the instruct protocol: a head of 44 bytes, little-endian, and a body.
//
//     2 version | 2 instruct | 4 length of the body | 32 session id | 4 user id | body
//
// What the server's heads say goes out with every later packet. The first one names the player; a log-out forgets him.
struct BasePacket {
    static constexpr int VERSION_LEN = 2, INST_LEN = 2, DATA_LENGTH_LEN = 4, SESSIONID_LEN = 32, USER_ID_LEN = 4;
    static constexpr int HEAD_LEN = VERSION_LEN + INST_LEN + DATA_LENGTH_LEN + SESSIONID_LEN + USER_ID_LEN;
    static constexpr uint32_t LargestBody = uint32_t{16} << 20;  // that is taken from a peer
    static constexpr int NoUser = -1;

    struct Head {
        uint16_t version = 100;
        std::string sessionId = std::string(SESSIONID_LEN, '\0');
        int userId = NoUser;
    };
    static const Head& CurrentHead();
    static int userID() { return CurrentHead().userId; }  // the player's id on this protocol
    static void ForgetHead();

    uint16_t instruct = 0;
    std::string data;
    Head head;  // of one that was received

    std::string toBytes() const;
    void TakeHead() const;  // it counts from now on
    std::string toDataString() const;
    static int GetTemplateID(int key) { return key / 100; }  // of what goes by such a key
    size_t getPacketLen() const { return HEAD_LEN + data.size(); }

    // Takes the first whole packet off the front. None while it is incomplete; one that can't be a packet throws.
    static std::optional<BasePacket> Cut(std::string& received);
};
