#pragma once

#include "platform/scene/Collisions.h"

class ActionResult;

// The travelling merchant's house. It has a flag and can be tapped while he is there.
class ShenMiShopController : public Component {
public:
    Collider* ShenMiCollider = nullptr;
    GameObject* Hud = nullptr;
    GameObject* openHouseModel = nullptr;
    GameObject* closedHouseModel = nullptr;

    void RefreshInfo();

private:
    void OnStart() override;
    void OnMerchantInfoLoaded(ActionResult* result);
    void OnTimeOver();
    void ShowOpen(bool isOpen);
};
