// Fails the running test if a reply doesn't match its message, since then the client or the server has a bug.
#include <gtest/gtest.h>

#include "net/GameAction.h"

static const bool decodeErrorsFail = [] {
    GameAction::OnDecodeError() = [](const std::string& text) { ADD_FAILURE() << text; };
    return true;
}();
