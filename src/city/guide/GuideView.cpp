#include "city/guide/GuideView.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "app/GameFactory.h"
#include "city/camera/MoveCameraToTarget.h"
#include "city/guide/Speaker.h"
#include "config/city/GuideConfig.h"
#include "platform/scene/Camera.h"
#include "platform/ui/Fade.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/UIRoot.h"

static constexpr glm::vec2 Words{640, 150};

GuideView* GameFactory::CreateGuideView(const std::string& name) {
    return CreateFromTemplate<GuideView>(GuideFolder + name);
}

void GuideView::Show(const GuideInfo& step) {
    viewObj->SetActive(true);
    // Texts during a battle are moved to the top, so that they don't cover it.
    if (step.completeCondition == CompleteCondition::TimeDelay)
        speech->gameObject->Parent()->localPosition = {-60, 262 + Screen::Outward().y, 0};
    Speak(*speech, step.dialogueName, step.iconName, step.dialog);
}

namespace {

float SharedArea(const Ui::Shown::Area& one, const Ui::Shown::Area& other) {
    const glm::vec2 size = glm::min(one.to, other.to) - glm::max(one.from, other.from);
    return size.x > 0 && size.y > 0 ? size.x * size.y : 0;
}

// The visible texts and game pieces, except for the tutorial's own.
std::vector<Ui::Shown::Area> ContentsBehind(const GameObject* guide) {
    std::vector<Ui::Shown::Area> contents;
    for (const Ui::Shown& shown : Ui::InFrontOfBackground()) {
        Widget& widget = *shown.widget;
        const bool tells = widget.As<Label>() || widget.As<VerticalText>() || widget.As<PieceWidget>();
        if (tells && widget.enabled && shown.alpha > 0.1f && !widget.gameObject->IsBelow(guide))
            contents.push_back(shown.Visible());
    }
    return contents;
}

}  // namespace

// Places the text above or below the target, where it covers the least and the arrow isn't too long. If the target
// moves, the text moves along.
void GuideView::ShowArrowAt(const Ui::Shown::Area& target) {
    constexpr int Settling = 6;  // frames in which a new window still gets its texts
    if (!arrowObj) return;
    const bool isSettled = ++m_frames > Settling;
    if (isSettled && target.from == m_target.from && target.to == m_target.to) return;
    m_target = target;
    constexpr float Nearest = 230;  // distance from the text's centre to the target; leaves room for the arrow
    const glm::vec2 middle = (target.from + target.to) * 0.5f, half = (target.to - target.from) * 0.5f;
    const float side = middle.x < 0 ? 1.0f : -1.0f;
    const glm::vec2 lowest = glm::vec2(-240, -230) - Screen::Outward(),
                    highest = glm::vec2(300, 230) + Screen::Outward();
    const auto placeAt = [&](glm::vec2 fromTarget) { return glm::clamp(middle + fromTarget, lowest, highest); };
    const auto missing = [&](glm::vec2 place) {
        return std::max(0.0f, half.y + Nearest - std::abs(place.y - middle.y));
    };
    if (!isSettled || missing(placeAt(m_fromTarget)) > 0) {
        const std::vector<Ui::Shown::Area> contents = ContentsBehind(gameObject->Parent());
        const auto cost = [&](glm::vec2 fromTarget) {
            constexpr glm::vec2 LeftEnd{-393, -81}, RightEnd{320, 81};  // with the speaker's portrait
            constexpr float PerUnit = 12;                               // cost of one unit of distance, as covered area
            const glm::vec2 place = placeAt(fromTarget);
            float covered = PerUnit * glm::distance(place, middle) + 1000 * missing(place);
            for (const Ui::Shown::Area& content : contents)
                covered += SharedArea({place + LeftEnd, place + RightEnd}, content);
            return covered;
        };
        std::vector<glm::vec2> ways;
        for (float away = Nearest; away < 450; away += 40) {
            for (const float aside : {400.0f, 200.0f, 0.0f, -200.0f}) {
                for (const float up : {half.y + away, -half.y - away}) ways.emplace_back(side * aside, up);
            }
        }
        m_fromTarget = *std::ranges::min_element(ways, {}, cost);
    }
    const glm::vec2 place = placeAt(m_fromTarget);
    speech->gameObject->Parent()->localPosition = glm::vec3(place, 0);
    const float up = place.y > middle.y ? 1.0f : -1.0f;
    const glm::vec2 tip = middle + glm::vec2(side * half.x * 0.2f, up * (half.y + 16));
    const float begin = std::clamp(middle.x + side * 90, place.x - Words.x * 0.3f, place.x + Words.x * 0.42f);
    arrowObj->way = {{begin, place.y - up * Words.y * 0.4f}, tip};
    arrowObj->bend = side * up * 0.18f;
    arrowObj->Invalidate();
}

static MoveCameraToTarget* CityCamera() {
    return Camera::Main() ? Camera::Main()->Get<MoveCameraToTarget>() : nullptr;
}

void CameraMoveGuide::OnStepEnd() {
    MoveCameraToTarget* camera = CityCamera();
    if (camera && m_state != State::Away) camera->MoveBack();
}

bool CameraMoveGuide::BringIntoView(GameObject* target) {
    if (m_state == State::Away) {
        MoveCameraToTarget* camera = CityCamera();
        m_state = camera ? State::Moving : State::There;
        if (camera) camera->MoveToWorldPoint(target->Position(), {this, &CameraMoveGuide::OnReach});
    }
    return m_state == State::There;
}

static void Build(GuideView& view, Layout& ui, bool hasArrow) {
    ui.Screen();
    view.viewObj = ui.Stack(Screen::Full, Screen::Full, [&] {
        ui.Here()->Add<Fade>();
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
