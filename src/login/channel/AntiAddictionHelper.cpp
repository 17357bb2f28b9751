#include "login/channel/AntiAddictionHelper.h"

#include "platform/services/AntiAddiction.h"

void AntiAddictionHelper::Init(const std::string& gameId, bool useTimeLimit, bool usePaymentLimit,
                               bool showSwitchAccount, AgeCheckHandler resultAction) {
    AntiAddiction::Current().Init(
        gameId, {useTimeLimit, usePaymentLimit, showSwitchAccount},
        [resultAction](int code, const std::string& extra) { resultAction(code, extra.empty() ? "提示" : extra); },
        [](const std::string&) {});
}

void AntiAddictionHelper::StartIDCheck(const std::string& userId) {
    AntiAddiction::Current().StartAgeCheck(userId, false);
}
void AntiAddictionHelper::EnterGame() {
    AntiAddiction::Current().EnterGame();
}
void AntiAddictionHelper::ExitGame() {
    AntiAddiction::Current().LeaveGame();
}
