#pragma once

#include <deque>
#include <map>
#include <memory>
#include <vector>

#include "app/CustomEventType.h"
#include "platform/base/Tracked.h"

class BaseEventBody;
struct GuideInfo;
struct GuideTriggerInfo;

// Waits for the event that starts a tutorial.
class GuideEventListener : public Tracked {
public:
    explicit GuideEventListener(const GuideTriggerInfo* info);
    const GuideTriggerInfo* info() const { return m_info; }

private:
    void OnEvent(BaseEventBody& body);

    const GuideTriggerInfo* m_info;
};

// The tutorials that are waiting for their event, and the steps of the running one, which the scene's GuideViewManager
// displays. A tutorial is reported to the server when its first text is shown, and isn't sent at the next login. If it
// couldn't show any text, or if its steps make no sense at the moment, it keeps waiting. A victory ends the running
// one.
class GuideManager : public Tracked {
public:
    static constexpr int FirstGuideId = 1;

    static GuideManager& instance();  // replaced after each log-out
    static void OnLogOut();

    void Init(const std::vector<int>& guideList);  // ids of the tutorials that haven't been shown yet, from the server
    void AddTriggerGuide(int id);
    bool TriggerGuide(const GuideTriggerInfo& guide);  // false if another tutorial runs or this one isn't pending
    void TriggerGuideOfLastVictory();                  // for players whose game ended before they were back in the city

    bool IsListening(CustomEventType type) const;  // true if any tutorial waits for this event
    bool HasPendingGuideFor(CustomEventType type,
                            int param) const;  // whether a pending tutorial for this event points to a widget
    bool IsGuidePending(int id) const { return leftGuideListenerMap.contains(id); }
    bool IsFirstGuideAvalible() const { return IsGuidePending(FirstGuideId); }
    bool IsNoobGuideOver() const;
    bool IsInGuide() const { return m_isInGuide; }

    // Called by GuideViewManager: OnStepShown once a step's text is visible, MoveToNextGuideView after a completed
    // step.
    void OnStepShown();
    void RepeatLostReports();  // called when a scene starts
    void MoveToNextGuideView();
    void SkipMissingTargetSteps();              // skips a step whose target is missing, and steps that wait for its tap
    void SkipToStepFor(CustomEventType event);  // continues with the step that waits for this event, if there is one
    void EndGuide();                            // skips the remaining steps

private:
    void Report(int id);

    std::map<int, std::unique_ptr<GuideEventListener>> leftGuideListenerMap;
    std::map<int, bool> m_shownGuides;  // ids of the tutorials shown since the login; true if the server has confirmed
    std::deque<const GuideInfo*> m_remainingSteps;
    std::vector<const GuideInfo*> m_startedSteps;  // steps of the running tutorial, up to the current one
    bool m_isInGuide = false;
    int m_unreportedGuideId = 0;  // id of the running tutorial until its first text is shown, then 0
};
