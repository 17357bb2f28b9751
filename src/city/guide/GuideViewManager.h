#pragma once

#include <memory>

#include "platform/scene/Component.h"
#include "platform/ui/UIRoot.h"

class GuideClickShelter;
class GuideDarkness;
class GuideTarget;
class GuideView;
class ScrollView;
struct GuideInfo;

// Displays the tutorial in a scene, in front of all windows, but behind popups and dialogs. Taps are only blocked while
// a text is shown, and briefly while the next window opens.
class GuideViewManager : public Component {
public:
    static inline const GuideInfo* curInfo = nullptr;  // current tutorial step; null if it is in another scene
    static GuideViewManager* curGuideView();           // the instance of the current scene
    static void EndStep();                             // ends the current step, in whatever scene it is

    GuideClickShelter* clickShelter = nullptr;
    GuideDarkness* black = nullptr;

    void ShowCurrenGuide();
    void OpenClickShelter(bool isBlocking);  // true: blocks taps while the next window opens; false: unblocks them

private:
    void OnStart() override;
    void OnFrame() override { UpdateClickShelter(); }

    Routine GuideDisplay(const GuideInfo* step);
    enum class TargetState { Missing, Covered, Free };
    TargetState PointAtTarget(const GuideInfo& step);
    Ui::VisibleWidget::Area GetAreaToHighlight(const GameObject* object, const Ui::VisibleWidget::Area& area);
    void SetStepVisible(const GuideInfo& step, bool isVisible);
    void PauseTime(bool isPaused);
    void ListenForTap(GameObject* object);
    void OnMoveToNextGuide();
    void SkipStep();
    void CloseStep();
    void UpdateClickShelter();

    Ref<GuideView> curView;
    std::unique_ptr<GuideTarget> curGuideTarget;
    Ref<ScrollView> m_targetList;  // the list that contains the target, if any
    bool m_isStepVisible = false;
    bool m_hasPausedTime = false;
    double m_blockTapsUntil = 0;
    int m_highlightedObjectId = 0;  // id of the highlighted object
    glm::vec2 m_highlightMarginMin{0},
        m_highlightMarginMax{0};  // widths of the light beyond the object's widget: left and lower, right and upper
};
