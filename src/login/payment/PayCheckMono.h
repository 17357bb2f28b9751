#pragma once

#include <string>

#include "platform/scene/Component.h"

// Polls the server until an order is paid, for at most ten minutes.
class PayCheckMono : public Component {
public:
    float PayCheckInterval = 5;  // seconds
    float maxCheckTime = 600;

    static PayCheckMono* Instance() { return s_instance.Get(); }

    void StartPayCheck(const std::string& selfOrderStr);
    void StopPayCheckCoroutine() { m_pollRoutine.Stop(); }

private:
    void OnCreate() override;
    Routine PollOrder(std::string orderId);
    void OnOrderPaid(const std::string& orderId);

    static inline Ref<PayCheckMono> s_instance;
    RoutineHandle m_pollRoutine;
    std::string m_polledOrderId;
    std::string m_lastPaidOrderId;
};
