#include "social/gang/GangTexts.h"

#include <string_view>

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "social/gang/GangSceneManager.h"

using namespace TextManger;

void TellDataError() {
    if (GangSceneManager* garden = GangSceneManager::Instance()) {
        garden->CheckMembership();
    } else {
        SimpleTip::ShowTip(DataError);
    }
}

// Shows the text for a result code; the first text belongs to code 1. Nothing is shown for codes without a text.
template <class State>
static bool Refuse(State result, std::initializer_list<std::string_view> texts) {
    const int code = static_cast<int>(result);
    if (code == 0) return false;
    if (code < 0 || code > std::ssize(texts)) return true;
    const std::string_view text = texts.begin()[code - 1];
    if (text == DataError) {
        TellDataError();
    } else if (!text.empty()) {
        SimpleTip::ShowTip(std::string(text));
    }
    return true;
}

bool TellRefusal(CreateGangState result) {
    return Refuse(result, {UserLvNotArrive, DiamondNotArrive, DataError, UserHasCreatedGang});
}
bool TellRefusal(JoinGangState result) {
    return Refuse(result,
                  {"", UserLvNotArrive, UserIsJoinSomeGang, ApplyTimesUp, GangMemberEnough, DataError, UserHasApplyed});
}
bool TellRefusal(QuickJoinGangState result) {
    return Refuse(result, {QuickJoinFail});
}
bool TellRefusal(CancelGangApplyState result) {
    return Refuse(result, {DataError});
}
bool TellRefusal(GangAgreeApplyState result) {
    return Refuse(result, {GangMemberEnough, DataError});
}
bool TellRefusal(GangRefuseApplyState result) {
    return Refuse(result, {DataError});
}
bool TellRefusal(ChangeGangLogoState result) {
    return Refuse(result, {NoAuthority, GangSameLogo, DataError});
}
bool TellRefusal(ActiveTransferGangState result) {
    return Refuse(result, {NoAuthority, DataError});
}
bool TellRefusal(KikOutGangState result) {
    return Refuse(result, {NoAuthority, DataError});
}
bool TellRefusal(AppointGangDeputyMgrState result) {
    return Refuse(result, {NoAuthority, DeputyMgrEnough, DataError});
}
bool TellRefusal(CancelGangDeputyMgrState result) {
    return Refuse(result, {NoAuthority, DataError});
}
bool TellRefusal(DissolveGangState result) {
    return Refuse(result, {NoAuthority, DataError});
}
bool TellRefusal(SettingGangJoinLimitState result) {
    return Refuse(result, {NoAuthority, DataError});
}
bool TellRefusal(GangDonateState result) {
    return Refuse(result, {DonateTimesOver, GoldNotEnough, DiamondNotEnough, NotAllowedJoinGangActivity, DataError});
}
bool TellRefusal(GangStartDiceState result) {
    return Refuse(result, {OnThrowing, GangDiceTimesEnoughDesc, TodayExitSomeGang, DataError});
}
bool TellRefusal(GangDiceChangeThrowState result) {
    return Refuse(result, {NotStartThrow, DiamondNotEnough, TodayExitSomeGang, AllSixError, DataError});
}
bool TellRefusal(GangDiceCompleteState result) {
    return Refuse(result, {NotStartThrow, DataError});
}
bool TellRefusal(GangPartyInfoState result) {
    return Refuse(result, {TodayExitSomeGang, DataError});
}
bool TellRefusal(OpenGangPartyState result) {
    return Refuse(result,
                  {GangActivityHasOpend, PlayerOpenedGangPartyToday, TodayExitSomeGang, DiamondNotEnough, DataError});
}
bool TellRefusal(JoinGangPartyState result) {
    return Refuse(result, {GangPartyNotExist, GangPartyPlayerJoinTimesEnough, TodayExitSomeGang,
                           CannotJoinSelfOpenedGangParty, DataError});
}
