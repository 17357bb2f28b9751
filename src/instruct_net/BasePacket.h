#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A packet of the instruct protocol: a head of 44 bytes, little-endian, and a body.
//
//     2 version | 2 instruct | 4 length of the body | 32 session id | 4 user id | body
//
// The session and user id of the last received head are sent with every later packet. The first head identifies the
// player; a log-out clears it.
struct BasePacket {
    static constexpr int VERSION_LEN = 2, INST_LEN = 2, DATA_LENGTH_LEN = 4, SESSIONID_LEN = 32, USER_ID_LEN = 4;
    static constexpr int HEAD_LEN = VERSION_LEN + INST_LEN + DATA_LENGTH_LEN + SESSIONID_LEN + USER_ID_LEN;
    static constexpr uint32_t MaxBodySize = uint32_t{16} << 20;  // larger bodies from a peer are refused
    static constexpr int NoUserId = -1;

    struct Header {
        uint16_t version = 100;
        std::string sessionId = std::string(SESSIONID_LEN, '\0');
        int userId = NoUserId;
    };
    static const Header& CurrentHeader();
    static int userID() { return CurrentHeader().userId; }  // the player's id in this protocol
    static void ClearHeader();

    uint16_t instruct = 0;
    std::string data;
    Header header;  // only set in a received packet

    std::string toBytes() const;
    void CopyToCurrentHeader() const;  // later packets are sent with this one's session and user id
    std::string toDataString() const;
    static int GetTemplateID(int key) { return key / 100; }
    size_t getPacketLen() const { return HEAD_LEN + data.size(); }

    // Removes the first complete packet from the buffer and returns it; nullopt while it is incomplete. Throws if the
    // bytes can't be a packet.
    static std::optional<BasePacket> ExtractPacket(std::string& received);
};
