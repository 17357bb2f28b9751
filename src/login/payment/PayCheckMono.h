#pragma once

#include <string>

#include "platform/scene/Component.h"

// Asks the server every few seconds whether an order was paid, until it was or ten minutes are over.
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
    std::string m_order;  // that wasn't paid yet
    std::string m_paid;   // the last one that was
};
