// A reply that doesn't fit its message is a fault of one of the two sides: every test fails on it.
#include <gtest/gtest.h>

#include "net/GameAction.h"

static const bool misfitsFail = [] {
    GameAction::OnMisfit() = [](const std::string& text) { ADD_FAILURE() << text; };
    return true;
}();
