#pragma once

#include "platform/scene/Collisions.h"
#include "platform/scene/Routine.h"
#include "platform/services/Clock.h"

class ActionResult;

// The travelling merchant's house. It has a flag and can be tapped while he is there.
class ShenMiShopController : public Component {
public:
    Collider* ShenMiCollider = nullptr;
    GameObject* Hud = nullptr;
    GameObject* openHouseModel = nullptr;
    GameObject* closedHouseModel = nullptr;

private:
    void OnStart() override;
    Routine RequestInfo();
    void OnMerchantInfoLoaded(ActionResult* result);
    void OnTimeOver();
    void ShowOpen(bool isOpen);

    DateTime m_lastReplyTime;
    RoutineHandle m_routine;  // requests the time of the merchant's next arrival or departure, or waits for it
};
