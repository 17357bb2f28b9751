#pragma once

#include <functional>
#include <string>

// Connects the game with the anti-addiction SDK, which checks players' ages and limits the playing time of minors.
struct AntiAddictionHelper {
    using AgeCheckHandler = std::function<void(int code, const std::string& text)>;

    static void Init(const std::string& gameId, bool useTimeLimit, bool usePaymentLimit, bool showSwitchAccount,
                     AgeCheckHandler resultAction);
    static void StartIDCheck(const std::string& userId);
    static void RepeatIDCheck();  // for the same user
    static void EnterGame();
    static void ExitGame();
};
