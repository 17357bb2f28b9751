#pragma once

#include <functional>
#include <string>

// The game's side of the service that checks who plays and how long minors do.
struct AntiAddictionHelper {
    using ResultAction = std::function<void(int code, const std::string& text)>;

    static void Init(const std::string& gameId, bool useTimeLimit, bool usePaymentLimit, bool showSwitchAccount,
                     ResultAction resultAction);
    static void StartIDCheck(const std::string& userId);
    static void EnterGame();
    static void ExitGame();
};
