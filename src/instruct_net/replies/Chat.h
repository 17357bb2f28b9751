#pragma once

#include "instruct_net/BaseResponse.h"

enum class ChatType;

enum class ChatLoginStatus { Success = 0, AlreadyIn = 1, Fail = 2 };
struct Rp_ChatLogin : StatusResponse<ChatLoginStatus> {};

// The reply to a sent chat message. It contains the message's id even if sending has failed.
struct Rp_ChatSendResult : PacketResponse {
    StandardStatus status{};
    int curChatId = 0;
    void Fields(PacketBody& body) override { body(status, curChatId); }
};

// A message from another player, pushed by the server.
struct Rp_ChatRecevied : PacketResponse {
    ChatType type{};
    int fromUserId = 0, fromUserLv = 0;
    std::string fromNickName, content;
    void Fields(PacketBody& body) override { body(type, fromUserId, Short{fromUserLv}, fromNickName, content); }
};

struct Rp_GlobalNotice : PacketResponse {
    std::string noticeContent;
    void Fields(PacketBody& body) override { body(noticeContent); }
};
