#pragma once

#include "app/ui/Speech.h"
#include "platform/ui/UIRoot.h"

struct GuideInfo;

// The speech bubble of a tutorial step, with an arrow to the target.
class GuideView : public Component {
public:
    GameObject* viewObj = nullptr;  // root of the speech bubble and the arrow
    Speech* speech = nullptr;
    Brush* arrowObj = nullptr;  // hidden if the step has no target

    virtual bool BringIntoView(GameObject* /*target*/) { return true; }  // false while the target moves into view
    virtual void OnStepEnd() {}
    void Show(const GuideInfo& step);
    void Hide() { viewObj->SetActive(false); }
    void ShowArrowAt(const Ui::VisibleWidget::Area& target);  // points from the text to the target

private:
    void OnCreate() override { Hide(); }
    void ChooseTextOffset();
    void DrawArrow(glm::vec2 textPosition);

    Ui::VisibleWidget::Area m_targetArea;
    glm::vec2 m_textOffset{0};      // way from the target to the text
    int m_targetVisibleFrames = 0;  // since the target became visible
};

// A GuideView that first moves the city's camera to the target, and back to the middle of the city at the end.
class CameraMoveGuide : public GuideView {
public:
    bool BringIntoView(GameObject* target) override;
    void OnStepEnd() override;

private:
    void OnCameraArrived() { m_state = State::Arrived; }
    enum class State { NotMoved, Moving, Arrived } m_state = State::NotMoved;
};
