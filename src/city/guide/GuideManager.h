#pragma once
#include <cstdint>
#include <vector>

enum class CustomEventType : uint32_t;
struct GuideTriggerInfo;

// The tutorial's guides that the player has yet to see. Each waits for an event of the game.
class GuideManager {
public:
    static constexpr int FirstTriggerGuide = 1;

    static GuideManager& instance();
    static void OnLogOut();  // the next player has guides of his own

    // Takes the guides that the server says are pending; earlier ones are forgotten. None while guides are switched
    // off.
    void Init(const std::vector<int>& guideList);

    bool IsListening(CustomEventType type) const;  // whether a guide waits for it
    bool IsFirstGuideAvalible() const;

private:
    std::vector<const GuideTriggerInfo*> m_pending;
};
