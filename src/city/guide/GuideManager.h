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

// Waits for the event that starts a guide.
class GuideEventListener : public Tracked {
public:
    explicit GuideEventListener(const GuideTriggerInfo* info);
    const GuideTriggerInfo* info() const { return m_info; }

private:
    void OnEvent(BaseEventBody& body);

    const GuideTriggerInfo* m_info;
};

// The tutorial: guides that each wait for an event of the game, and the steps of the one that plays. The scene's
// GuideViewManager shows them. The server hears of a guide with its first words, and doesn't send it at the next login.
// One that couldn't say any waits for its next occasion, and so does one whose lesson makes no sense at present.
class GuideManager : public Tracked {
public:
    static constexpr int FirstTriggerGuide = 1;

    static GuideManager& instance();  // another one after each log-out
    static void OnLogOut();

    void Init(const std::vector<int>& guideList);  // as the server has them: those that have not started yet
    void AddTriggerGuide(int id);
    bool TriggerGuide(const GuideTriggerInfo& guide);  // false: it goes on waiting, or never did

    bool IsListening(CustomEventType type) const;             // whether a guide waits for it, whatever it has to carry
    bool LeadsOnFrom(CustomEventType type, int param) const;  // whether one that waits for it points at something then
    bool IsPending(int id) const { return leftGuideListenerMap.contains(id); }
    bool IsFirstGuideAvalible() const { return IsPending(FirstTriggerGuide); }
    bool IsNoobGuideOver() const;
    bool IsInGuide() const { return m_isInGuide; }

    // What becomes of the present step.
    void OnStepShown();
    void MoveToNextGuideView();
    void PassOverStep();                        // what it points at isn't there; what follows from its tap goes as well
    void PassOverUntil(CustomEventType event);  // to the step that waits for it, if there is one
    void EndGuide();                            // without the steps that are left

private:
    std::map<int, std::unique_ptr<GuideEventListener>> leftGuideListenerMap;
    std::deque<const GuideInfo*> m_curGuideQueue;
    bool m_isInGuide = false;
    int m_unheard = 0;  // the guide that plays, until it has said something
};
