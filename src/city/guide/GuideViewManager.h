#pragma once

#include <memory>

#include "platform/scene/Component.h"

class GuideShade;
class GuideTarget;
class GuideView;
struct GuideInfo;

// Shows the tutorial in a scene that takes part in it: above all windows, below popups and dialogs. It never locks the
// screen: taps are kept away only while somebody speaks, or for a moment while the next window opens.
class GuideViewManager : public Component {
public:
    static inline const GuideInfo* curInfo =
        nullptr;                              // the step of the guide that plays; another scene may wait for it
    static GuideViewManager* curGuideView();  // of the loaded scene
    static void OnLogOut();

    GuideShade* black = nullptr;

    void ShowCurrenGuide();
    void OpenClickShelter(bool value);  // keeps taps away for a moment

private:
    void OnStart() override { ShowCurrenGuide(); }
    void OnFrame() override { UpdateShade(); }

    Routine GuideDisplay(const GuideInfo* step);
    enum class Target { Missing, Covered, Free };
    Target PointAtTarget(const GuideInfo& step);
    void Present(const GuideInfo& step, bool value);
    void PauseTime(bool value);
    void ListenTo(GameObject* object);
    void OnMoveToNextGuide();
    void PassOver();
    void PutAway();
    void UpdateShade();

    Ref<GuideView> curView;
    std::unique_ptr<GuideTarget> curGuideTarget;
    bool m_isPresented = false;
    bool m_hasPausedTime = false;
    double m_shelterEnd = 0;
};
