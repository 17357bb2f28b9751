#include "social/gang/GangTexts.h"

#include <string_view>

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "social/gang/GangSceneManager.h"

using namespace TextManger;

void HandleDataError() {
    if (GangSceneManager* manager = GangSceneManager::Instance()) {
        manager->CheckMembership();
    } else {
        SimpleTip::ShowTip(DataError);
    }
}

// Shows the text for a result code; the first text belongs to code 1. Nothing is shown for codes without a text.
template <class State>
static bool ShowRefusalText(State result, std::initializer_list<std::string_view> texts) {
    const int code = static_cast<int>(result);
    if (code == 0) return false;
    if (code < 0 || code > std::ssize(texts)) return true;
    const std::string_view text = texts.begin()[code - 1];
    if (text == DataError) {
        HandleDataError();
    } else if (!text.empty()) {
        SimpleTip::ShowTip(std::string(text));
    }
    return true;
}

bool ShowRefusal(CreateGangState result) {
    return ShowRefusalText(result, {UserLvNotArrive, DiamondNotArrive, DataError, UserHasCreatedGang});
}
bool ShowRefusal(JoinGangState result) {
    return ShowRefusalText(
        result, {"", UserLvNotArrive, UserIsJoinSomeGang, ApplyTimesUp, GangMemberEnough, DataError, UserHasApplyed});
}
bool ShowRefusal(QuickJoinGangState result) {
    return ShowRefusalText(result, {QuickJoinFail});
}
bool ShowRefusal(CancelGangApplyState result) {
    return ShowRefusalText(result, {DataError});
}
bool ShowRefusal(GangAgreeApplyState result) {
    return ShowRefusalText(result, {GangMemberEnough, DataError});
}
bool ShowRefusal(GangRefuseApplyState result) {
    return ShowRefusalText(result, {DataError});
}
bool ShowRefusal(ChangeGangLogoState result) {
    return ShowRefusalText(result, {NoAuthority, GangSameLogo, DataError});
}
bool ShowRefusal(ActiveTransferGangState result) {
    return ShowRefusalText(result, {NoAuthority, DataError});
}
bool ShowRefusal(KikOutGangState result) {
    return ShowRefusalText(result, {NoAuthority, DataError});
}
bool ShowRefusal(AppointGangDeputyMgrState result) {
    return ShowRefusalText(result, {NoAuthority, DeputyMgrEnough, DataError});
}
bool ShowRefusal(CancelGangDeputyMgrState result) {
    return ShowRefusalText(result, {NoAuthority, DataError});
}
bool ShowRefusal(DissolveGangState result) {
    return ShowRefusalText(result, {NoAuthority, DataError});
}
bool ShowRefusal(SettingGangJoinLimitState result) {
    return ShowRefusalText(result, {NoAuthority, DataError});
}
bool ShowRefusal(GangDonateState result) {
    return ShowRefusalText(result,
                           {DonateTimesOver, GoldNotEnough, DiamondNotEnough, NotAllowedJoinGangActivity, DataError});
}
bool ShowRefusal(GangStartDiceState result) {
    return ShowRefusalText(result, {OnThrowing, GangDiceTimesEnoughDesc, TodayExitSomeGang, DataError});
}
bool ShowRefusal(GangDiceChangeThrowState result) {
    return ShowRefusalText(result, {NotStartThrow, DiamondNotEnough, TodayExitSomeGang, AllSixError, DataError});
}
bool ShowRefusal(GangDiceCompleteState result) {
    return ShowRefusalText(result, {NotStartThrow, DataError});
}
bool ShowRefusal(GangPartyInfoState result) {
    return ShowRefusalText(result, {TodayExitSomeGang, DataError});
}
bool ShowRefusal(OpenGangPartyState result) {
    return ShowRefusalText(
        result, {GangActivityHasOpend, PlayerOpenedGangPartyToday, TodayExitSomeGang, DiamondNotEnough, DataError});
}
bool ShowRefusal(JoinGangPartyState result) {
    return ShowRefusalText(result, {GangPartyNotExist, GangPartyPlayerJoinTimesEnough, TodayExitSomeGang,
                                    CannotJoinSelfOpenedGangParty, DataError});
}
