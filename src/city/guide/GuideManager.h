#pragma once
#include <vector>

// The tutorial's guides that still wait for their event.
class GuideManager {
public:
    static GuideManager& instance();

    // Takes the guides that the server says are pending; earlier ones are forgotten.
    void Init(std::vector<int> guideList);

    const std::vector<int>& PendingGuides() const { return m_pending; }

private:
    std::vector<int> m_pending;
};
