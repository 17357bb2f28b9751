#pragma once
#include "social/gang/GangRecords.h"

// The consequences of leaving or dissolving the gang, for the question before.
constexpr const char* LeavingGangWarning = "离帮后，今天不能再掷骰子、赴宴和捐献，\n累计贡献也会清零。\n";

// Shows the reason if a gang request was refused. Returns false if it succeeded. If the reason is that the gang has
// changed, the gang is reloaded first, and the open page follows.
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

// For the result "data error", which mostly means that the player isn't in a gang any more: then he returns to the
// city.
void HandleDataError();
