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
#include "platform/ui/UIRoot.h"

using Area = Ui::Shown::Area;

namespace {

// Times in real seconds.
constexpr float WindowOpens = 3;  // maximum time for which taps are blocked between two steps
constexpr float Blink = 0.4f;     // a target that is covered for less time stays highlighted
constexpr float Reading = 1;      // minimum time that a text is visible before a tap can close it
constexpr float UntilFound = 3;   // time to wait for the target before the step is skipped
constexpr float UntilFree = 60;   // time to wait for a covered target before the tutorial ends

// Maximum part of a frame that counts for Reading: the first one after a scene was loaded takes long.
constexpr float LongestFrame = 0.1f;

constexpr int Depth = 500;  // drawing depth, between windows and popups

struct Awaited : Tracked {
    bool came = false;
    void OnEvent(BaseEventBody&) { came = true; }
};

// The visible part of an object in interface coordinates.
std::optional<Area> AreaOf(const GameObject* object) {
    Area area{};
    if (object->Get<Widget>()) {
        const std::vector<Ui::Shown> all = Ui::All();
        const auto shown =
            std::ranges::find(all, object, [](const Ui::Shown& each) { return each.widget->gameObject; });
        if (shown == all.end()) return {};
        const glm::vec2 half = shown->widget->size * glm::abs(shown->scale) * 0.5f;
        area = {glm::max(shown->place - half, shown->clipMin), glm::min(shown->place + half, shown->clipMax)};
    } else {
        const auto* body = object->Get<Collider>();
        const Camera* camera = Camera::Main();
        if (!body || !camera) return {};
        const glm::vec3 middle = camera->ToScreen(object->ToWorld(body->center));
        if (middle.z <= 0) return {};
        const glm::vec3 size = body->shape == Collider::Shape::Box ? body->size : glm::vec3(body->radius * 2);
        const glm::vec2 half = glm::vec2(size) * camera->UnitsPerMeter(middle.z) * 0.5f;
        area = {glm::vec2(middle) - half, glm::vec2(middle) + half};
    }
    area = {glm::max(area.from, -Screen::Half()), glm::min(area.to, Screen::Half())};
    if (area.to.x - area.from.x < 8 || area.to.y - area.from.y < 8) return {};
    return area;
}

}  // namespace

GuideViewManager* GuideViewManager::curGuideView() {
    static Ref<GuideViewManager> view;
    if (!view) view = FindComponent<GuideViewManager>();
    return view.Get();
}

void GuideViewManager::OnLogOut() {
    curInfo = nullptr;
    if (GuideViewManager* view = curGuideView()) {
        view->OpenClickShelter(false);
        view->PutAway();
    }
}

void GuideViewManager::OpenClickShelter(bool value) {
    m_shelterEnd = value ? Time::RealNow() + WindowOpens : 0;
    UpdateClickShelter();
}

void GuideViewManager::UpdateClickShelter() {
    // A text that disappears by itself doesn't interrupt the player.
    const bool isAside = curInfo && curInfo->completeCondition == CompleteCondition::TimeDelay;
    clickShelter->gameObject->SetActive((m_isPresented && !isAside) || Time::RealNow() < m_shelterEnd);
}

void GuideViewManager::ShowCurrenGuide() {
    if (!curInfo || Scenes::Current() != curInfo->triggerScene) return;
    PutAway();
    StartRoutine(GuideDisplay(curInfo), "Guide");
}

Routine GuideViewManager::GuideDisplay(const GuideInfo* step) {
    if (step->triggerType == TriggerType::Event) {
        Awaited event;
        EventManager::AddEventListener(step->triggerEvent, {&event, &Awaited::OnEvent});
        if (step->triggerEvent != CustomEventType::NextUIOpen) OpenClickShelter(false);
        co_await Until(&event.came);
    } else if (step->triggerType == TriggerType::Delay) {
        co_await RealSeconds(step->delayTime);
    }

    curView = GameFactory::CreateGuideView(step->prefabName);
    if (!curView) {
        GuideManager::instance().EndGuide();
        co_return;
    }
    curView->gameObject->SetParent(gameObject);

    float missed = 0, shown = 0;
    while (true) {
        const Target target = PointAtTarget(*step);
        missed = target == Target::Free ? 0 : missed + Time::UnscaledDelta();
        if (target == Target::Covered && missed > UntilFree) {
            GuideManager::instance().EndGuide();
            co_return;
        }
        // A step that only closes a window is skipped at once if no window is open.
        if (target == Target::Missing && missed > (GuideCondition::IsClosing(*step) ? Blink : UntilFound)) {
            PassOver();
            co_return;
        }
        if (target == Target::Free || missed > Blink) Present(*step, target == Target::Free);
        if (m_isPresented) shown += std::min(Time::UnscaledDelta(), LongestFrame);
        if (step->completeCondition == CompleteCondition::ClickAnyArea && shown > Reading)
            ListenTo(clickShelter->Cover());
        if (step->canAutoComplete && shown > step->autoCompleteTime) {
            OnMoveToNextGuide();
            co_return;
        }
        co_await NextFrame();
    }
}

// The highlighted area around the target, which includes parts that are drawn beyond its widget, such as badges. It
// doesn't shrink, so that moving parts don't move it.
Area GuideViewManager::LightAround(const GameObject* object, const Area& area) {
    if (m_lit != object->Id()) m_below = m_above = {};
    m_lit = object->Id();
    if (const std::optional<Area> drawn = object->Get<Widget>() ? Ui::DrawnAreaOf(object) : std::nullopt) {
        m_below = glm::max(m_below, area.from - drawn->from);
        m_above = glm::max(m_above, drawn->to - area.to);
    }
    // A battle on the map has its name, the player's piece and a sun around it.
    const glm::vec2 around = object->Get<BattleItem>() ? glm::vec2(46, 26) : glm::vec2(0);
    return {glm::max(area.from - m_below - around, -Screen::Half()),
            glm::min(area.to + m_above + around, Screen::Half())};
}

// Highlights the target at its current position and listens for a tap on it.
GuideViewManager::Target GuideViewManager::PointAtTarget(const GuideInfo& step) {
    if (step.targetName.empty()) {
        clickShelter->Close();
        return Target::Free;
    }
    GameObject* object = GameObject::Find(GuideCondition::TargetOf(step));
    if (!object) return Target::Missing;
    if (!curView->BringIntoView(object)) return Target::Covered;
    const auto* button = object->GetBelow<ClickListener>();
    if (!button) button = object->GetAbove<ClickListener>();
    if (button) object = button->gameObject;
    const std::optional<Area> area = AreaOf(object);
    if (!area) return Target::Missing;
    const Area light = LightAround(object, *area);
    const bool isTapped = step.completeCondition == CompleteCondition::ClickTarget;
    clickShelter->Open((light.from + light.to) * 0.5f, (light.to - light.from) * 0.5f, isTapped);
    // In a list row with a button, such as a task's reward, the arrow points at the button.
    const auto* inner = object->GetBelow<Button>();
    curView->ShowArrowAt((inner && inner->gameObject != object ? AreaOf(inner->gameObject) : light).value_or(light));
    if (!isTapped) return Target::Free;

    const glm::vec2 middle = (area->from + area->to) * 0.5f;
    const GameObject* hit = Input::Hit(middle);
    const bool isFree =
        button ? hit == object && button->enabled : !hit && Collisions::Pick(Camera::Main()->ToRay(middle)) == object;
    if (!isFree) return Target::Covered;
    ListenTo(object);
    return Target::Free;
}

void GuideViewManager::Present(const GuideInfo& step, bool value) {
    if (value == m_isPresented) return;
    m_isPresented = value;
    if (value) {
        curView->Show(step);
        GuideManager::instance().OnStepShown();
    } else
        curView->Hide();
    black->gameObject->SetActive(value && step.fullBlack);
    if (step.pauseTime) PauseTime(value);
    m_shelterEnd = 0;
    UpdateClickShelter();
}

void GuideViewManager::PauseTime(bool value) {
    if (value == m_hasPausedTime) return;
    m_hasPausedTime = value;
    if (value)
        Time::Pause();
    else
        Time::Resume();
}

void GuideViewManager::ListenTo(GameObject* object) {
    if (curGuideTarget && curGuideTarget->IsAt(object)) return;
    curGuideTarget = std::make_unique<GuideTarget>(object, [this] { OnMoveToNextGuide(); });
}

void GuideViewManager::OnMoveToNextGuide() {
    const bool opensWindow = curInfo && curInfo->completeCondition == CompleteCondition::ClickTarget;
    PutAway();
    OpenClickShelter(opensWindow);
    curInfo = nullptr;
    GuideManager::instance().MoveToNextGuideView();
    if (!curInfo) OpenClickShelter(false);
}

void GuideViewManager::PassOver() {
    OnLogOut();
    GuideManager::instance().PassOverStep();
}

void GuideViewManager::PutAway() {
    StopRoutines("Guide");
    PauseTime(false);
    curGuideTarget.reset();
    if (curView) {
        curView->OnStepEnd();
        Destroy(curView->gameObject);
    }
    curView = nullptr;
    m_isPresented = false;
    black->gameObject->SetActive(false);
    clickShelter->Close();  // blocks all taps, so that a double tap doesn't hit the next window
    UpdateClickShelter();
}

static const Template<GuideViewManager> display("Prefabs/UI/GuideViewManager", [](GuideViewManager& view, Layout& ui) {
    ui.Screen(Depth);
    ui.Stack(Screen::Full, Screen::Full, [&] {
        view.clickShelter = ui.Add<GuideClickShelter>(Screen::Full, Screen::Full);
        view.black = ui.Add<GuideDarkness>(Screen::Full, Screen::Full);
    });
    view.clickShelter->gameObject->SetActive(false);
    view.black->shelter = view.clickShelter;
    view.black->gameObject->Add<Fade>();
    view.black->gameObject->SetActive(false);
});
