#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Routine.h"
#include "platform/services/Clock.h"

class ActionResult;

// The travelling merchant's house. It has a flag while he is there.
class ShenMiShopController : public Component {
public:
    // Opens the merchant's shop, or tells the player when he comes.
    void OpenShop();

    GameObject* Hud = nullptr;  // the flag
    GameObject* openHouseModel = nullptr;
    GameObject* closedHouseModel = nullptr;

private:
    void OnStart() override;
    Routine RequestInfo();
    void OnMerchantInfoLoaded(ActionResult* result);
    void OnTimeOver();
    void ShowOpen(bool isOpen);

    DateTime m_lastReplyTime;
    DateTime m_nextVisitTime;         // unset while he is there, and until it is known
    RoutineHandle m_scheduleRoutine;  // requests the time of the merchant's next arrival or departure, or waits for it
};
