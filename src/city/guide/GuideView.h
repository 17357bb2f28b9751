#pragma once

#include "app/ui/Speech.h"

struct GuideInfo;

// The bubble of a step: who speaks, and an arrow to what is to be tapped.
class GuideView : public Component {
public:
    GameObject* viewObj = nullptr;  // the visible part
    Speech* speech = nullptr;
    Brush* arrowObj = nullptr;  // none: it only speaks

    virtual bool BringIntoView(GameObject* /*target*/) { return true; }  // false: it is still on its way
    void Show(const GuideInfo& step);
    void Hide() { viewObj->SetActive(false); }
    void ShowArrowAt(glm::vec2 middle, glm::vec2 half);  // at a target, from words that stand beside it

private:
    void OnCreate() override { Hide(); }
    glm::vec2 m_middle{0}, m_half{0};
};

// First glides the camera of the city to the target.
class CameraMoveGuide : public GuideView {
public:
    bool BringIntoView(GameObject* target) override;

private:
    void OnReach() { m_state = State::There; }
    enum class State { Away, Moving, There } m_state = State::Away;
};
