/*
 * Holds the replies to a login, to the creation of a role and to the heartbeat. ResponseLogin
 * keeps its data in one LoginInfo, which ResetOptionalFields replaces as a whole, so role fields
 * that a packet leaves out have their defaults.
 */
#pragma once

#include "instruct_net/BaseResponse.h"

enum class LoginStaus { SUCCESS = 0, NO_THIS_ACCOUNT = 1, WRONG_PASSWORD = 2, ALREADY_LOGIN = 3 };

struct LoginInfo {
    LoginStaus status{};
    bool anyRole = false;
    std::string nickname;
    uint16_t userId = 0;
    int vipLv = 0;
    int totalPaid = 0;
};

// The reply to a login with an account or through an app store.
struct ResponseLogin : PacketResponse {
    LoginInfo data;

    void ResetOptionalFields() override { data = {}; }
    void Fields(PacketBody& body) override;
    void Apply() override;
};

enum class CreateRoleStatus { Success = 0, RepeatNickName = 1, NoSuchRole = 2 };
struct Rp_CreateRole : PacketResponse {
    CreateRoleStatus status{};
    void Fields(PacketBody& body) override;
};

struct Rp_HeartBeat : StatusResponse<> {};
