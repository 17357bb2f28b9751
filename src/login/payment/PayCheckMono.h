#pragma once

#include <string>

#include "platform/scene/Component.h"

// Polls the server for each order until it is paid, cancelled or ten minutes old.
class PayCheckMono : public Component {
public:
    float PayCheckInterval = 5;  // seconds
    float maxCheckTime = 600;

    static PayCheckMono* Instance() { return s_instance.Get(); }

    void StartPayCheck(const std::string& selfOrderStr);  // does nothing if the order isn't in ChargeMgr::UnpaidOrders
    void StopPayCheckCoroutine(const std::string& selfOrderStr) { StopRoutines(selfOrderStr); }

private:
    void OnCreate() override;
    Routine PollOrder(std::string orderId);
    void OnOrderPaid(const std::string& orderId);

    static inline Ref<PayCheckMono> s_instance;
};
