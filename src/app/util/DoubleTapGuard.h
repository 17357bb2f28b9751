#pragma once
#include "platform/scene/Time.h"
#include "platform/ui/ImpatientTaps.h"

// For a button that stays in place and can be used again and again, such as one that sells items. After a reply it
// ignores taps for a moment, and all further taps of the same burst: they are meant for what the reply has just
// replaced.
class DoubleTapGuard {
public:
    void OnReply() {
        m_replyTime = Time::RealNow();
        m_burstNumber = ImpatientTaps::BurstNumber();
    }
    bool IgnoresTaps() const {
        return Time::RealNow() < m_replyTime + DoubleTapSeconds || ImpatientTaps::BurstNumber() == m_burstNumber;
    }

private:
    static constexpr double DoubleTapSeconds = 0.6;
    double m_replyTime = -DoubleTapSeconds;
    int m_burstNumber = -1;  // number of the burst during which the last reply arrived
};
