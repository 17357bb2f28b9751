#pragma once
#include "platform/scene/Time.h"

// For a button that can be used again and again, such as one that sells items. After a reply it ignores taps for a
// moment: they may be the second one of a double tap, meant for what the reply has just replaced.
class DoubleTapGuard {
public:
    void OnReply() { m_replyTime = Time::RealNow(); }
    bool IgnoresTaps() const { return Time::RealNow() < m_replyTime + DoubleTapSeconds; }

private:
    static constexpr double DoubleTapSeconds = 0.6;
    double m_replyTime = -DoubleTapSeconds;
};
