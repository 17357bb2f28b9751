#pragma once

#include "app/BaseEventBody.h"
#include "platform/scene/Component.h"

// Keeps the session alive: when no request has shown loading for a while, it sends one itself, except before the login.
class HeartBeater : public Component {
public:
    float Interval = 30;  // seconds

    void ResetTime() { _curLeftTime = Interval; }

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnPacket(BaseEventBody&) { ResetTime(); }

    float _curLeftTime = 0;
};
