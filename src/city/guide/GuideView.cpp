#include "city/guide/GuideView.h"

#include <algorithm>

#include "app/GameFactory.h"
#include "city/camera/MoveCameraToTarget.h"
#include "city/guide/Speaker.h"
#include "config/city/GuideConfig.h"
#include "platform/scene/Camera.h"
#include "platform/ui/UIRoot.h"

static constexpr glm::vec2 Words{640, 150};

GuideView* GameFactory::CreateGuideView(const std::string& name) {
    return CreateFromTemplate<GuideView>(GuideFolder + name);
}

void GuideView::Show(const GuideInfo& step) {
    viewObj->SetActive(true);
    // Texts during a battle are moved to the top, so that they don't cover it.
    if (step.completeCondition == CompleteCondition::TimeDelay)
        speech->gameObject->Parent()->localPosition = {-60, 262, 0};
    Speak(*speech, step.dialogueName, step.iconName, step.dialog);
}

void GuideView::ShowArrowAt(glm::vec2 middle, glm::vec2 half) {
    if (!arrowObj || (middle == m_middle && half == m_half)) return;
    m_middle = middle;
    m_half = half;
    // The text is placed towards the centre of the screen, which leaves room for the arrow.
    const float up = middle.y < 0 ? 1.0f : -1.0f, side = middle.x < 0 ? 1.0f : -1.0f;
    const float height = middle.y + up * (half.y + 190);
    const glm::vec2 place(std::clamp(middle.x + side * 400, -240.0f, 300.0f), std::clamp(height, -230.0f, 230.0f));
    speech->gameObject->Parent()->localPosition = glm::vec3(place, 0);
    const glm::vec2 to = middle + glm::vec2(side * half.x * 0.2f, up * (half.y + 16));
    const float begin = std::clamp(middle.x + side * 90, place.x - Words.x * 0.3f, place.x + Words.x * 0.42f);
    arrowObj->way = {{begin, place.y - up * Words.y * 0.4f}, to};
    arrowObj->bend = side * up * 0.18f;
    arrowObj->Repaint();
}

bool CameraMoveGuide::BringIntoView(GameObject* target) {
    if (m_state == State::Away) {
        auto* camera = Camera::Main() ? Camera::Main()->Get<MoveCameraToTarget>() : nullptr;
        m_state = camera ? State::Moving : State::There;
        if (camera) camera->MoveToWorldPoint(target->Position(), {this, &CameraMoveGuide::OnReach});
    }
    return m_state == State::There;
}

static void Build(GuideView& view, Layout& ui, bool hasArrow) {
    ui.Screen();
    view.viewObj = ui.Stack(UIRoot::Width, UIRoot::Height, [&] {
        if (hasArrow) view.arrowObj = ui.Arrow({0, 0}, {0, -100});
        ui.At(20, -130, [&] { view.speech = Speech::Make(ui, Words.x, Words.y, 26); });
    });
}

static const Template<GuideView> guideDialog("Prefabs/Guide/GuideDialog",
                                             [](GuideView& view, Layout& ui) { Build(view, ui, false); });
static const Template<GuideView> guideArrow("Prefabs/Guide/GuideArrow",
                                            [](GuideView& view, Layout& ui) { Build(view, ui, true); });
static const Template<CameraMoveGuide> camera("Prefabs/Guide/GuideCamera",
                                              [](CameraMoveGuide& view, Layout& ui) { Build(view, ui, true); });
