#pragma once
#include "social/gang/GangRecords.h"

// Shows the reason if a gang request was refused. Returns false if it succeeded.
bool TellRefusal(CreateGangState result);
bool TellRefusal(JoinGangState result);
bool TellRefusal(QuickJoinGangState result);
bool TellRefusal(CancelGangApplyState result);
bool TellRefusal(GangAgreeApplyState result);
bool TellRefusal(GangRefuseApplyState result);
bool TellRefusal(ChangeGangLogoState result);
bool TellRefusal(ActiveTransferGangState result);
bool TellRefusal(KikOutGangState result);
bool TellRefusal(AppointGangDeputyMgrState result);
bool TellRefusal(CancelGangDeputyMgrState result);
bool TellRefusal(DissolveGangState result);
bool TellRefusal(SettingGangJoinLimitState result);
bool TellRefusal(GangDonateState result);
bool TellRefusal(GangStartDiceState result);
bool TellRefusal(GangDiceChangeThrowState result);
bool TellRefusal(GangDiceCompleteState result);
bool TellRefusal(GangPartyInfoState result);
bool TellRefusal(OpenGangPartyState result);
bool TellRefusal(JoinGangPartyState result);

// For the result "data error", which mostly means that the player isn't in a gang any more: then he is led back to the
// city.
void TellDataError();
