#pragma once
#include "social/gang/GangRecords.h"

// Tells the player why his gang's server said no. False when it didn't.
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

// "Something is wrong with the data": mostly the player is in no gang any more, and is led back to the city then.
void TellDataError();
