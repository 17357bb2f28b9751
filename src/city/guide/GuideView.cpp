#include "city/guide/GuideView.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "app/GameFactory.h"
#include "city/camera/MoveCameraToTarget.h"
#include "city/guide/ShowSpeech.h"
#include "config/city/GuideConfig.h"
#include "platform/scene/Camera.h"
#include "platform/ui/Fade.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/UIRoot.h"

static constexpr glm::vec2 TextSize{640, 150};
static constexpr glm::vec2 BubbleMin{-393, -81}, BubbleMax{320, 81};  // around the text, with the speaker's portrait
static constexpr float ArrowSpace = 148;  // minimum distance between the bubble and the target

GuideView* GameFactory::CreateGuideView(const std::string& name) {
    return CreateFromTemplate<GuideView>(GuideFolder + name);
}

void GuideView::Show(const GuideInfo& step) {
    viewObj->SetActive(true);
    m_targetVisibleFrames = 0;  // widgets around the target may have changed while it was covered
    // Texts during a battle are moved to the top, so that they don't cover it.
    if (step.completeCondition == CompleteCondition::TimeDelay)
        speech->gameObject->Parent()->localPosition = {-60, 262 + Screen::ExtraEdgeDistance().y, 0};
    speech->continueMark->SetActive(step.completeCondition == CompleteCondition::ClickAnyArea);
    ShowSpeech(*speech, step.dialogueName, step.iconName, step.dialog);
}

namespace {

float OverlapArea(const Ui::VisibleWidget::Area& first, const Ui::VisibleWidget::Area& second) {
    const glm::vec2 overlapSize = glm::min(first.max, second.max) - glm::max(first.min, second.min);
    return overlapSize.x > 0 && overlapSize.y > 0 ? overlapSize.x * overlapSize.y : 0;
}

// The visible texts and game pieces, except for the tutorial's own.
std::vector<Ui::VisibleWidget::Area> GetVisibleContents(const GameObject* guideObj) {
    std::vector<Ui::VisibleWidget::Area> contents;
    for (const Ui::VisibleWidget& shown : Ui::WidgetsInFrontOfBackground()) {
        Widget& widget = *shown.widget;
        const bool isContent = widget.As<Label>() || widget.As<VerticalText>() || widget.As<PieceWidget>();
        if (isContent && widget.enabled && shown.alpha > 0.1f && !widget.gameObject->IsInSubtreeOf(guideObj))
            contents.push_back(shown.VisibleArea());
    }
    return contents;
}

glm::vec2 CenterOf(const Ui::VisibleWidget::Area& area) {
    return (area.min + area.max) * 0.5f;
}
glm::vec2 HalfSizeOf(const Ui::VisibleWidget::Area& area) {
    return (area.max - area.min) * 0.5f;
}

// The horizontal direction from a point to the middle of the screen, 1 or -1.
float DirectionToMiddle(glm::vec2 point) {
    return point.x < 0 ? 1.0f : -1.0f;
}

// The text's position at an offset from the target, moved so that the bubble stays on the screen.
glm::vec2 GetTextPosition(const Ui::VisibleWidget::Area& target, glm::vec2 textOffset) {
    const glm::vec2 minPosition = glm::vec2(-240, -230) - Screen::ExtraEdgeDistance(),
                    maxPosition = glm::vec2(300, 230) + Screen::ExtraEdgeDistance();
    return glm::clamp(CenterOf(target) + textOffset, minPosition, maxPosition);
}

// The horizontal and vertical distance between bubble and target; negative if they overlap.
glm::vec2 GetDistanceToTarget(glm::vec2 textPosition, const Ui::VisibleWidget::Area& target) {
    return glm::max(target.min - textPosition - BubbleMax, textPosition + BubbleMin - target.max);
}

float GetMissingArrowSpace(glm::vec2 textPosition, const Ui::VisibleWidget::Area& target) {
    const glm::vec2 distance = GetDistanceToTarget(textPosition, target);
    return std::max(0.0f, ArrowSpace - std::max(distance.x, distance.y));
}

}  // namespace

// Points from the text to the target. If the target moves, the text moves along.
void GuideView::ShowArrowAt(const Ui::VisibleWidget::Area& target) {
    constexpr int SettleFrames = 6;  // frames in which a new window still gets its texts
    if (!arrowObj) return;
    const bool isSettled = ++m_targetVisibleFrames > SettleFrames;
    if (isSettled && target.min == m_targetArea.min && target.max == m_targetArea.max) return;
    m_targetArea = target;
    if (!isSettled || GetMissingArrowSpace(GetTextPosition(target, m_textOffset), target) > 0) ChooseTextOffset();
    const glm::vec2 textPosition = GetTextPosition(target, m_textOffset);
    speech->gameObject->Parent()->localPosition = glm::vec3(textPosition, 0);
    DrawArrow(textPosition);
}

// Chooses a place above, below or beside the target, where the text covers the least and the arrow isn't too long.
void GuideView::ChooseTextOffset() {
    const glm::vec2 targetCenter = CenterOf(m_targetArea), targetHalfSize = HalfSizeOf(m_targetArea);
    const std::vector<Ui::VisibleWidget::Area> contents = GetVisibleContents(gameObject->Parent());
    const auto placementCost = [&](glm::vec2 textOffset) {
        constexpr float CostPerUnit = 12;  // cost of one unit of distance, as covered area
        const glm::vec2 position = GetTextPosition(m_targetArea, textOffset);
        float totalCost =
            CostPerUnit * glm::distance(position, targetCenter) + 1000 * GetMissingArrowSpace(position, m_targetArea);
        for (const Ui::VisibleWidget::Area& content : contents)
            totalCost += OverlapArea({position + BubbleMin, position + BubbleMax}, content);
        return totalCost;
    };
    std::vector<glm::vec2> textOffsets;
    const glm::vec2 nearestOffset = targetHalfSize + BubbleMax + ArrowSpace + 1.0f;
    for (float extraDistance = 0; extraDistance < 220; extraDistance += 40) {
        for (const float offsetX : {400.0f, 200.0f, 0.0f, -200.0f}) {
            for (const float side : {1.0f, -1.0f})
                textOffsets.emplace_back(DirectionToMiddle(targetCenter) * offsetX,
                                         side * (nearestOffset.y + extraDistance));
        }
    }
    for (const float offsetY : {0.0f, 100.0f, -100.0f}) {
        textOffsets.emplace_back(-nearestOffset.x, offsetY);
        textOffsets.emplace_back(nearestOffset.x - BubbleMax.x - BubbleMin.x, offsetY);
    }
    m_textOffset = *std::ranges::min_element(textOffsets, {}, placementCost);
}

void GuideView::DrawArrow(glm::vec2 textPosition) {
    const glm::vec2 targetCenter = CenterOf(m_targetArea), targetHalfSize = HalfSizeOf(m_targetArea);
    const float horizontalSign = DirectionToMiddle(targetCenter);
    const float verticalSign = textPosition.y > targetCenter.y ? 1.0f : -1.0f;
    if (GetDistanceToTarget(textPosition, m_targetArea).y >= ArrowSpace) {
        const float startX = std::clamp(targetCenter.x + horizontalSign * 90, textPosition.x - TextSize.x * 0.3f,
                                        textPosition.x + TextSize.x * 0.42f);
        arrowObj->path = {
            {startX, textPosition.y - verticalSign * TextSize.y * 0.4f},
            targetCenter + glm::vec2(horizontalSign * targetHalfSize.x * 0.2f, verticalSign * (targetHalfSize.y + 16))};
        arrowObj->arrowBend = horizontalSign * verticalSign * 0.18f;
    } else {  // from the end of the text or from the portrait, around what is beside the target
        const float sideSign = textPosition.x < targetCenter.x ? 1.0f : -1.0f;
        glm::vec2 start(textPosition.x + (sideSign > 0 ? BubbleMax.x : BubbleMin.x), textPosition.y);
        glm::vec2 tip(targetCenter.x - sideSign * (targetHalfSize.x + 16), targetCenter.y);
        if (std::abs(textPosition.y - targetCenter.y) > targetHalfSize.y) {
            start.y -= verticalSign * TextSize.y * 0.3f;
            tip = targetCenter + glm::vec2(-sideSign * targetHalfSize.x * 0.4f, verticalSign * (targetHalfSize.y + 16));
        }
        arrowObj->path = {start, tip};
        arrowObj->arrowBend = sideSign * verticalSign * 0.15f;
    }
    arrowObj->InvalidateMesh();
}

static MoveCameraToTarget* GetCityCameraMover() {
    return Camera::Main() ? Camera::Main()->Get<MoveCameraToTarget>() : nullptr;
}

void CameraMoveGuide::OnStepEnd() {
    MoveCameraToTarget* camera = GetCityCameraMover();
    if (camera && m_state != State::NotMoved) camera->MoveToCenter();
}

bool CameraMoveGuide::BringIntoView(GameObject* target) {
    if (m_state == State::NotMoved) {
        MoveCameraToTarget* camera = GetCityCameraMover();
        m_state = camera ? State::Moving : State::Arrived;
        if (camera) camera->MoveToWorldPoint(target->Position(), {this, &CameraMoveGuide::OnCameraArrived});
    }
    return m_state == State::Arrived;
}

static void BuildGuideView(GuideView& view, Layout& ui, bool hasArrow) {
    ui.FullScreen();
    view.viewObj = ui.Stack(Screen::Full, Screen::Full, [&] {
        ui.Here()->Add<Fade>();
        if (hasArrow) view.arrowObj = ui.Arrow({0, 0}, {0, -100});
        ui.At(20, -130, [&] { view.speech = Speech::Make(ui, TextSize.x, TextSize.y, 26); });
    });
}

static const Template<GuideView> guideDialog("Prefabs/Guide/GuideDialog",
                                             [](GuideView& view, Layout& ui) { BuildGuideView(view, ui, false); });
static const Template<GuideView> guideArrow("Prefabs/Guide/GuideArrow",
                                            [](GuideView& view, Layout& ui) { BuildGuideView(view, ui, true); });
static const Template<CameraMoveGuide> camera("Prefabs/Guide/GuideCamera", [](CameraMoveGuide& view, Layout& ui) {
    BuildGuideView(view, ui, true);
});
