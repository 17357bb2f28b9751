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
    void StopPayCheckCoroutine() { m_check.Stop(); }

private:
    void OnCreate() override;
    Routine Check(std::string order);
    void OnPaid(const std::string& order);

    static inline Ref<PayCheckMono> s_instance;
    RoutineHandle m_check;
    std::string m_order;  // order that is being polled
    std::string m_paid;   // the last confirmed order
};
