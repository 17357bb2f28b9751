/*
 * Passes the game's calls on to the anti-addiction SDK and remembers the user of the last check,
 * so that it can be repeated without the id. StartIDCheck has to come before RepeatIDCheck, which
 * would otherwise send no id.
 */
#include "login/channel/AntiAddictionHelper.h"

#include "platform/services/AntiAddiction.h"

void AntiAddictionHelper::Init(const std::string& gameId, bool useTimeLimit, bool usePaymentLimit,
                               bool showSwitchAccount, AgeCheckHandler resultAction) {
    // The code reaches the handler unchanged, while an empty text is replaced to give it something
    // to display.
    AntiAddiction::Current().Init(
        gameId, {useTimeLimit, usePaymentLimit, showSwitchAccount},
        [resultAction](int code, const std::string& extra) { resultAction(code, extra.empty() ? "提示" : extra); },
        [](const std::string&) {});
}

static std::string s_checkedUserId;

void AntiAddictionHelper::StartIDCheck(const std::string& userId) {
    s_checkedUserId = userId;
    RepeatIDCheck();
}
void AntiAddictionHelper::RepeatIDCheck() {
    AntiAddiction::Current().StartAgeCheck(s_checkedUserId, false);
}
void AntiAddictionHelper::EnterGame() {
    AntiAddiction::Current().EnterGame();
}
void AntiAddictionHelper::ExitGame() {
    AntiAddiction::Current().LeaveGame();
}
