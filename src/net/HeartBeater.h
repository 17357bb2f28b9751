#pragma once

#include "platform/scene/Component.h"

// Sends a heartbeat after 30 seconds without other requests, except in the login scene.
class HeartBeater : public Component {
public:
    float Interval = 30;  // seconds without a request until a heartbeat is sent

    void ResetTime();

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnPacket() { ResetTime(); }

    double m_nextBeatTime = 0;  // in Time::RealNow
};
