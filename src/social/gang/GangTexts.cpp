/*
 * Turns the result codes of gang requests into texts for the player and tells the caller whether
 * to stop. Each ShowRefusal overload passes its texts, in the order of the enumeration's codes
 * from 1 on, to a shared template that picks one. The chosen text then decides the reaction: if it
 * means that the displayed gang is outdated and the garden is open, the gang is reloaded and the
 * text travels along as the reason; otherwise it appears as a tip.
 */
#include "social/gang/GangTexts.h"

#include <string_view>

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "social/gang/GangSceneManager.h"

using namespace TextManger;

// These texts also act as signals: choosing one of them in a list below makes the garden reload.
static constexpr const char *MemberHasLeft = "这位成员已离开帮派", *ApplicationIsOver = "这份申请已经失效";

// True for reasons that mean that the game shows an outdated gang.
static bool IsGangOutdated(std::string_view reason) {
    // The comparison is by content, so rewording a text is harmless, but giving an unrelated
    // reason the same wording would trigger a reload for it.
    return reason == DataError || reason == NoAuthority || reason == DeputyMgrEnough || reason == MemberHasLeft ||
           reason == ApplicationIsOver;
}

static void ShowReason(const std::string& reason) {
    GangSceneManager* garden = GangSceneManager::Instance();
    // Outside the garden there is nothing to reload, and even an outdated gang leads to a plain
    // tip.
    if (garden && IsGangOutdated(reason)) {
        garden->ReloadGang(reason);
    } else {
        SimpleTip::ShowTip(reason);
    }
}

void HandleDataError() {
    ShowReason(DataError);
}

// Shows the text for a result code; the first text belongs to code 1. Unknown codes are refusals, too.
template <class State>
static bool ShowRefusalText(State result, std::initializer_list<const char*> texts) {
    const int code = static_cast<int>(result);
    if (code == 0) return false;
    // Code 2 of GangAgreeApplyState picks the text at index 1, ApplicationIsOver. Code 2 of
    // QuickJoinGangState, which has one text, falls back to DataError, as do negative codes.
    ShowReason(0 < code && code <= std::ssize(texts) ? texts.begin()[code - 1] : DataError);
    return true;
}

bool ShowRefusal(CreateGangState result) {
    return ShowRefusalText(result, {UserLvNotArrive, DiamondNotArrive, DataError, UserIsJoinSomeGang});
}
bool ShowRefusal(JoinGangState result) {
    // The first place belongs to ApplySuccess, code 1, and keeps the rest aligned: UserLvNotEnough
    // is 2 and takes the second text.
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
    // Code 2 is a data error, but here it is reported as an expired application, which reloads the
    // garden as well.
    return ShowRefusalText(result, {GangMemberEnough, ApplicationIsOver});
}
bool ShowRefusal(GangRefuseApplyState result) {
    return ShowRefusalText(result, {ApplicationIsOver});
}
bool ShowRefusal(ChangeGangLogoState result) {
    return ShowRefusalText(result, {NoAuthority, GangSameLogo, DataError});
}
bool ShowRefusal(ActiveTransferGangState result) {
    // The data error, code 2, is explained as a member who has left.
    return ShowRefusalText(result, {NoAuthority, MemberHasLeft});
}
bool ShowRefusal(KikOutGangState result) {
    return ShowRefusalText(result, {NoAuthority, MemberHasLeft});
}
bool ShowRefusal(AppointGangDeputyMgrState result) {
    return ShowRefusalText(result, {NoAuthority, DeputyMgrEnough, MemberHasLeft});
}
bool ShowRefusal(CancelGangDeputyMgrState result) {
    return ShowRefusalText(result, {NoAuthority, MemberHasLeft});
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
