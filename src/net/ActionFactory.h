#pragma once

#include <map>
#include <memory>
#include <vector>

#include "net/GameAction.h"

class ActionFactory {
public:
    // Creates the message with this id; returns null if there is none.
    static std::unique_ptr<GameAction> Create(int actionId);
    static std::vector<int> All();

private:
    friend class GameAction;
    struct RegisteredMessage {
        MessageKind kind;
        std::unique_ptr<GameAction> (*create)();
    };
    using Messages = std::map<int, RegisteredMessage>;
    static Messages& lookupType();
};
