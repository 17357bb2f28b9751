/*
 * Plain data of a login reply: the session, the user and the account's roles, with defaults until
 * they are filled in.
 */
#pragma once
#include <string>
#include <vector>

struct LoginRoleInfo {
    int UserRoleId = 0;
    std::string nickName;
    int roleTypeId = 0;
    int vipLv = 0;
    int payTotal = 0;
    int RoleCreateTime = 0;  // Unix time
    int roleLv = 0;
};

struct LoginResponse {
    std::string SessionID;
    std::string UserID;  // a number as text
    bool anyRole = false;
    std::vector<LoginRoleInfo> RoleList;
};
