#pragma once

#include <string>

#include "app/BaseEventBody.h"

// Asks the login to begin with an account of the game's own.
class LoginEventBody : public BaseEventBody {
public:
    LoginEventBody(std::string account, std::string pwd, CustomEventType type)
        : BaseEventBody(type), Account(std::move(account)), Pwd(std::move(pwd)) {}

    std::string Account;
    std::string Pwd;
};
