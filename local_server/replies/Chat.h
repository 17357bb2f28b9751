#pragma once

#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

struct ChatMessage {
    int index = 0;
    int roleId = 0;
    int level = 1;
    int vipLevel = 0;
    std::string name;
    std::string text;
    int64_t time = 0;
};

// A chat channel: the world chat or the notices.
struct Channel {
    std::vector<ChatMessage> messages;
    int lastMessageIndex = 0;        // number of the latest message
    int64_t nextNpcMessageTime = 0;  // time of the next message by an NPC lord

    void AddMessage(const World& world, const Role& role, const std::string& text);
};
struct Chat : Channel {};
struct Notices : Channel {};

}  // namespace local_server
