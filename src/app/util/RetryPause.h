#pragma once
#include <algorithm>

#include "platform/base/Random.h"
#include "platform/scene/Time.h"

// The pause before a background request is repeated. It is random and doubles with each attempt, so that the clients
// don't all ask at the same moment when a server returns.
class RetryPause {
public:
    // Call it with each attempt. The first pause takes 30 to 60 s, the longest 5 to 10 minutes.
    void Start() {
        constexpr double MaxSeconds = 300;
        m_endTime = Time::RealNow() + m_minSeconds * Random::Fraction(1, 2);
        m_minSeconds = std::min(2 * m_minSeconds, MaxSeconds);
    }
    bool IsOver() const { return Time::RealNow() >= m_endTime; }  // also true before the first attempt

private:
    double m_minSeconds = 30;
    double m_endTime = 0;
};
