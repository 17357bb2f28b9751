#include "city/guide/GuideViewManager.h"

#include <algorithm>
#include <optional>

#include "app/EventManager.h"
#include "app/GameFactory.h"
#include "city/guide/GuideClickShelter.h"
#include "city/guide/GuideCondition.h"
#include "city/guide/GuideManager.h"
#include "city/guide/GuideTarget.h"
#include "city/guide/GuideView.h"
#include "config/city/GuideConfig.h"
#include "modes/chapters/BattleItem.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/ui/DrawnArea.h"
#include "platform/ui/Fade.h"
#include "platform/ui/Input.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/UIRoot.h"

using Area = Ui::VisibleWidget::Area;

namespace {

// Times in real seconds.
constexpr float MaxBlockSeconds = 3;            // maximum time for which taps are blocked between two steps
constexpr float MaxCoveredBlinkSeconds = 0.4f;  // a target that is covered for less time stays highlighted
constexpr float MinReadingSeconds = 1;          // minimum time that a text is visible before a tap can close it
constexpr float MaxMissingSeconds = 3;          // time to wait for a missing target before the step is skipped

// Maximum part of a frame that counts as reading time: the first frame after a scene was loaded takes long.
constexpr float MaxFrameSeconds = 0.1f;

constexpr int DrawingDepth = 500;  // drawing depth, between windows and popups

struct EventWaiter : Tracked {
    bool hasOccurred = false;
    void OnEvent() { hasOccurred = true; }
};

// The visible part of an object in interface coordinates.
std::optional<Area> GetVisibleArea(const GameObject* object) {
    Area area{};
    if (object->Get<Widget>()) {
        const std::vector<Ui::VisibleWidget> visibleWidgets = Ui::VisibleWidgets();
        const auto shown = std::ranges::find(visibleWidgets, object,
                                             [](const Ui::VisibleWidget& each) { return each.widget->gameObject; });
        if (shown == visibleWidgets.end()) return {};
        area = shown->VisibleArea();
    } else {
        const auto* collider = object->Get<Collider>();
        const Camera* camera = Camera::Main();
        if (!collider || !camera) return {};
        const glm::vec3 center = camera->ToScreen(object->ToWorld(collider->center));
        if (center.z <= 0) return {};
        const glm::vec3 size =
            collider->shape == Collider::Shape::Box ? collider->size : glm::vec3(collider->radius * 2);
        const glm::vec2 halfSize = glm::vec2(size) * camera->UnitsPerMeter(center.z) * 0.5f;
        area = {glm::vec2(center) - halfSize, glm::vec2(center) + halfSize};
    }
    area = {glm::max(area.min, -Screen::HalfSize()), glm::min(area.max, Screen::HalfSize())};
    if (area.max.x - area.min.x < 8 || area.max.y - area.min.y < 8) return {};
    return area;
}

}  // namespace

GuideViewManager* GuideViewManager::curGuideView() {
    static Ref<GuideViewManager> view;
    if (!view) view = FindComponent<GuideViewManager>();
    return view.Get();
}

void GuideViewManager::OnStart() {
    GuideManager::instance().RepeatLostReports();
    ShowCurrenGuide();
}

void GuideViewManager::EndStep() {
    curInfo = nullptr;
    if (GuideViewManager* view = curGuideView()) {
        view->OpenClickShelter(false);
        view->CloseStep();
    }
}

void GuideViewManager::OpenClickShelter(bool isBlocking) {
    m_blockTapsUntil = isBlocking ? Time::RealNow() + MaxBlockSeconds : 0;
    UpdateClickShelter();
}

void GuideViewManager::UpdateClickShelter() {
    // A text that disappears by itself doesn't interrupt the player.
    const bool disappearsByItself = curInfo && curInfo->completeCondition == CompleteCondition::TimeDelay;
    clickShelter->gameObject->SetActive((m_isStepVisible && !disappearsByItself) || Time::RealNow() < m_blockTapsUntil);
}

void GuideViewManager::ShowCurrenGuide() {
    if (!curInfo || Scenes::Current() != curInfo->triggerScene) return;
    CloseStep();
    StartRoutine(GuideDisplay(curInfo), "Guide");
}

Routine GuideViewManager::GuideDisplay(const GuideInfo* step) {
    if (step->triggerType == TriggerType::Event) {
        EventWaiter event;
        EventManager::AddEventListener(step->triggerEvent, {&event, &EventWaiter::OnEvent});
        if (step->triggerEvent != CustomEventType::NextUIOpen) OpenClickShelter(false);
        co_await Until(&event.hasOccurred);
    } else if (step->triggerType == TriggerType::Delay) {
        co_await RealSeconds(step->delayTime);
    }

    curView = GameFactory::CreateGuideView(step->prefabName);
    if (!curView) {
        GuideManager::instance().EndGuide();
        co_return;
    }
    curView->gameObject->SetParent(gameObject);

    float secondsCovered = 0, secondsMissing = 0, secondsShown = 0;
    while (true) {
        const TargetState target = PointAtTarget(*step);
        secondsCovered = target == TargetState::Free ? 0 : secondsCovered + Time::UnscaledDelta();
        secondsMissing = target == TargetState::Missing ? secondsMissing + Time::UnscaledDelta() : 0;
        // A step that only closes a window is skipped at once if no window is open.
        if (secondsMissing > (GuideCondition::OnlyClosesWindow(*step) ? MaxCoveredBlinkSeconds : MaxMissingSeconds)) {
            SkipStep();
            co_return;
        }
        if (target == TargetState::Free || secondsCovered > MaxCoveredBlinkSeconds)
            SetStepVisible(*step, target == TargetState::Free);
        if (m_isStepVisible) secondsShown += std::min(Time::UnscaledDelta(), MaxFrameSeconds);
        if (step->completeCondition == CompleteCondition::ClickAnyArea && secondsShown > MinReadingSeconds)
            ListenForTap(clickShelter->GetTapBlocker());
        if (step->canAutoComplete && secondsShown > step->autoCompleteTime) {
            OnMoveToNextGuide();
            co_return;
        }
        co_await NextFrame();
    }
}

// The highlighted area around the target, which includes parts that are drawn beyond its widget, such as badges. It
// doesn't shrink, so that moving parts don't move it.
Area GuideViewManager::GetAreaToHighlight(const GameObject* object, const Area& area) {
    if (m_highlightedObjectId != object->Id()) m_highlightMarginMin = m_highlightMarginMax = {};
    m_highlightedObjectId = object->Id();
    if (const std::optional<Area> drawn = object->Get<Widget>() ? Ui::DrawnAreaOf(object) : std::nullopt) {
        m_highlightMarginMin = glm::max(m_highlightMarginMin, area.min - drawn->min);
        m_highlightMarginMax = glm::max(m_highlightMarginMax, drawn->max - area.max);
    }
    // A battle on the map has its name, the player's piece and a sun around it.
    const glm::vec2 around = object->Get<BattleItem>() ? glm::vec2(46, 26) : glm::vec2(0);
    return {glm::max(area.min - m_highlightMarginMin - around, -Screen::HalfSize()),
            glm::min(area.max + m_highlightMarginMax + around, Screen::HalfSize())};
}

// Highlights the target at its current position and listens for a tap on it.
GuideViewManager::TargetState GuideViewManager::PointAtTarget(const GuideInfo& step) {
    if (step.targetName.empty()) {
        clickShelter->Close();
        return TargetState::Free;
    }
    const std::string targetName = GuideCondition::GetTargetName(step);
    if (targetName.empty()) return TargetState::Missing;
    GameObject* object = GameObject::Find(targetName);
    // The row of a target that is scrolled away doesn't exist until the player scrolls back.
    if (!object) return m_targetList && m_targetList->IsActive() ? TargetState::Covered : TargetState::Missing;
    m_targetList = object->FindInAncestors<ScrollView>();
    if (!curView->BringIntoView(object)) return TargetState::Covered;
    const auto* button = object->FindInSubtree<ClickListener>();
    if (!button) button = object->FindInAncestors<ClickListener>();
    if (button) object = button->gameObject;
    const std::optional<Area> area = GetVisibleArea(object);
    if (!area) return TargetState::Covered;
    const Area highlightArea = GetAreaToHighlight(object, *area);
    const bool waitsForTap = step.completeCondition == CompleteCondition::ClickTarget;
    clickShelter->Open(highlightArea, waitsForTap ? area : std::nullopt);
    // In a list row with a button, such as a task's reward, the arrow points at the button.
    const auto* innerButton = object->FindInSubtree<Button>();
    curView->ShowArrowAt(
        (innerButton && innerButton->gameObject != object ? GetVisibleArea(innerButton->gameObject) : highlightArea)
            .value_or(highlightArea));
    if (!waitsForTap) return TargetState::Free;

    const glm::vec2 center = (area->min + area->max) * 0.5f;
    const GameObject* hitObject = Input::HitTest(center);
    const bool isTappable = object->Get<Widget>()
                                ? button && hitObject == object && button->enabled
                                : !hitObject && Collisions::PickObject(Camera::Main()->ToRay(center)) == object;
    if (!isTappable) return TargetState::Covered;
    ListenForTap(object);
    return TargetState::Free;
}

void GuideViewManager::SetStepVisible(const GuideInfo& step, bool isVisible) {
    if (isVisible == m_isStepVisible) return;
    m_isStepVisible = isVisible;
    if (isVisible) {
        curView->Show(step);
        GuideManager::instance().OnStepShown();
    } else
        curView->Hide();
    black->gameObject->SetActive(isVisible && step.fullBlack);
    if (step.pauseTime) PauseTime(isVisible);
    m_blockTapsUntil = 0;
    UpdateClickShelter();
}

void GuideViewManager::PauseTime(bool isPaused) {
    if (isPaused == m_hasPausedTime) return;
    m_hasPausedTime = isPaused;
    if (isPaused)
        Time::Pause();
    else
        Time::Resume();
}

void GuideViewManager::ListenForTap(GameObject* object) {
    if (curGuideTarget && curGuideTarget->IsTarget(object)) return;
    curGuideTarget = std::make_unique<GuideTarget>(object, [this] { OnMoveToNextGuide(); });
}

void GuideViewManager::OnMoveToNextGuide() {
    const bool mayOpenWindow = curInfo && curInfo->completeCondition == CompleteCondition::ClickTarget;
    CloseStep();
    OpenClickShelter(mayOpenWindow);
    curInfo = nullptr;
    GuideManager::instance().MoveToNextGuideView();
    if (!curInfo) OpenClickShelter(false);
}

void GuideViewManager::SkipStep() {
    EndStep();
    GuideManager::instance().SkipMissingTargetSteps();
}

void GuideViewManager::CloseStep() {
    StopRoutines("Guide");
    PauseTime(false);
    curGuideTarget.reset();
    m_targetList = nullptr;
    if (curView) {
        curView->OnStepEnd();
        Destroy(curView->gameObject);
    }
    curView = nullptr;
    m_isStepVisible = false;
    black->gameObject->SetActive(false);
    clickShelter->Close();  // blocks all taps, so that a double tap doesn't hit the next window
    UpdateClickShelter();
}

static const Template<GuideViewManager> display("Prefabs/UI/GuideViewManager", [](GuideViewManager& view, Layout& ui) {
    ui.FullScreen(DrawingDepth);
    ui.Stack(Screen::Full, Screen::Full, [&] {
        view.clickShelter = ui.Add<GuideClickShelter>(Screen::Full, Screen::Full);
        view.black = ui.Add<GuideDarkness>(Screen::Full, Screen::Full);
    });
    view.clickShelter->gameObject->SetActive(false);
    view.black->shelter = view.clickShelter;
    view.black->gameObject->Add<Fade>();
    view.black->gameObject->SetActive(false);
});
