#pragma once
#include "social/gang/GangRecords.h"

// Shows the reason if a gang request was refused. Returns false if it succeeded.
bool ShowRefusal(CreateGangState result);
bool ShowRefusal(JoinGangState result);
bool ShowRefusal(QuickJoinGangState result);
bool ShowRefusal(CancelGangApplyState result);
bool ShowRefusal(GangAgreeApplyState result);
bool ShowRefusal(GangRefuseApplyState result);
bool ShowRefusal(ChangeGangLogoState result);
bool ShowRefusal(ActiveTransferGangState result);
bool ShowRefusal(KikOutGangState result);
bool ShowRefusal(AppointGangDeputyMgrState result);
bool ShowRefusal(CancelGangDeputyMgrState result);
bool ShowRefusal(DissolveGangState result);
bool ShowRefusal(SettingGangJoinLimitState result);
bool ShowRefusal(GangDonateState result);
bool ShowRefusal(GangStartDiceState result);
bool ShowRefusal(GangDiceChangeThrowState result);
bool ShowRefusal(GangDiceCompleteState result);
bool ShowRefusal(GangPartyInfoState result);
bool ShowRefusal(OpenGangPartyState result);
bool ShowRefusal(JoinGangPartyState result);

// For the result "data error", which mostly means that the player isn't in a gang any more: then he is led back to the
// city.
void HandleDataError();
