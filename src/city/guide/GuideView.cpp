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

GuideView* GameFactory::CreateGuideView(const std::string& name) {
    return CreateFromTemplate<GuideView>(GuideFolder + name);
}

void GuideView::Show(const GuideInfo& step) {
    viewObj->SetActive(true);
    m_targetVisibleFrames = 0;  // widgets around the target may have changed while it was covered
    // Texts during a battle are moved to the top, so that they don't cover it.
    if (step.completeCondition == CompleteCondition::TimeDelay)
        speech->gameObject->Parent()->localPosition = {-60, 262 + Screen::ExtraEdgeDistance().y, 0};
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

}  // namespace

// Places the text above, below or beside the target, where it covers the least and the arrow isn't too long. If the
// target moves, the text moves along.
void GuideView::ShowArrowAt(const Ui::VisibleWidget::Area& target) {
    constexpr int SettleFrames = 6;  // frames in which a new window still gets its texts
    if (!arrowObj) return;
    const bool isSettled = ++m_targetVisibleFrames > SettleFrames;
    if (isSettled && target.min == m_targetArea.min && target.max == m_targetArea.max) return;
    m_targetArea = target;
    constexpr float ArrowSpace = 148;  // minimum distance between the bubble and the target
    const glm::vec2 targetCenter = (target.min + target.max) * 0.5f, targetHalfSize = (target.max - target.min) * 0.5f;
    const float horizontalSign = targetCenter.x < 0 ? 1.0f : -1.0f;
    const glm::vec2 minPosition = glm::vec2(-240, -230) - Screen::ExtraEdgeDistance(),
                    maxPosition = glm::vec2(300, 230) + Screen::ExtraEdgeDistance();
    const auto textPositionAt = [&](glm::vec2 textOffset) {
        return glm::clamp(targetCenter + textOffset, minPosition, maxPosition);
    };
    const auto distanceToTarget = [&](glm::vec2 position) {  // horizontal and vertical; negative if they overlap
        return glm::max(target.min - position - BubbleMax, position + BubbleMin - target.max);
    };
    const auto missingArrowSpace = [&](glm::vec2 position) {
        const glm::vec2 distance = distanceToTarget(position);
        return std::max(0.0f, ArrowSpace - std::max(distance.x, distance.y));
    };
    if (!isSettled || missingArrowSpace(textPositionAt(m_textOffset)) > 0) {
        const std::vector<Ui::VisibleWidget::Area> contents = GetVisibleContents(gameObject->Parent());
        const auto placementCost = [&](glm::vec2 textOffset) {
            constexpr float CostPerUnit = 12;  // cost of one unit of distance, as covered area
            const glm::vec2 position = textPositionAt(textOffset);
            float totalCost = CostPerUnit * glm::distance(position, targetCenter) + 1000 * missingArrowSpace(position);
            for (const Ui::VisibleWidget::Area& content : contents)
                totalCost += OverlapArea({position + BubbleMin, position + BubbleMax}, content);
            return totalCost;
        };
        std::vector<glm::vec2> textOffsets;
        const glm::vec2 nearestOffset = targetHalfSize + BubbleMax + ArrowSpace + 1.0f;
        for (float extraDistance = 0; extraDistance < 220; extraDistance += 40) {
            for (const float offsetX : {400.0f, 200.0f, 0.0f, -200.0f}) {
                for (const float side : {1.0f, -1.0f})
                    textOffsets.emplace_back(horizontalSign * offsetX, side * (nearestOffset.y + extraDistance));
            }
        }
        for (const float offsetY : {0.0f, 100.0f, -100.0f}) {
            textOffsets.emplace_back(-nearestOffset.x, offsetY);
            textOffsets.emplace_back(nearestOffset.x - BubbleMax.x - BubbleMin.x, offsetY);
        }
        m_textOffset = *std::ranges::min_element(textOffsets, {}, placementCost);
    }
    const glm::vec2 position = textPositionAt(m_textOffset);
    speech->gameObject->Parent()->localPosition = glm::vec3(position, 0);
    const float verticalSign = position.y > targetCenter.y ? 1.0f : -1.0f;
    if (distanceToTarget(position).y >= ArrowSpace) {
        const float startX = std::clamp(targetCenter.x + horizontalSign * 90, position.x - TextSize.x * 0.3f,
                                        position.x + TextSize.x * 0.42f);
        arrowObj->path = {
            {startX, position.y - verticalSign * TextSize.y * 0.4f},
            targetCenter + glm::vec2(horizontalSign * targetHalfSize.x * 0.2f, verticalSign * (targetHalfSize.y + 16))};
        arrowObj->arrowBend = horizontalSign * verticalSign * 0.18f;
    } else {  // from the end of the text or from the portrait, around what is beside the target
        const float sideSign = position.x < targetCenter.x ? 1.0f : -1.0f;
        glm::vec2 start(position.x + (sideSign > 0 ? BubbleMax.x : BubbleMin.x), position.y);
        glm::vec2 tip(targetCenter.x - sideSign * (targetHalfSize.x + 16), targetCenter.y);
        if (std::abs(position.y - targetCenter.y) > targetHalfSize.y) {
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
