#pragma once

#include <string>

#include "app/BaseEventBody.h"

// Event that starts a login with one of the game's own accounts.
class LoginEventBody : public BaseEventBody {
public:
    LoginEventBody(std::string account, std::string pwd, CustomEventType type)
        : BaseEventBody(type), Account(std::move(account)), Pwd(std::move(pwd)) {}

    std::string Account;
    std::string Pwd;
};
