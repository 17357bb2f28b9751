#include "battle/ui/CastSlips.h"

#include <algorithm>
#include <cmath>

#include "battle/FighterBattleAttribute.h"
#include "battle/lord/Lord.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Ink.h"
#include "platform/ui/Skin.h"
#include "skills/BaseSkill.h"

// Seconds in which a slip (the name of a cast skill) unrolls, stays and fades out.
static constexpr float Unroll = 0.16f, Stay = 1.5f, Leave = 0.25f;
static constexpr int Places = 3;  // maximum number of slips per side

void CastSlips::OnCreate() {
    EventManager::AddEventListener(CustomEventType::Fighter_CastAnimaStart, {this, &CastSlips::OnCast});
    EventManager::AddEventListener(CustomEventType::Lord_Start_UltimateCast, {this, &CastSlips::OnUltimate});
}

void CastSlips::OnCast(BaseEventBody& info) {
    if (const auto* caster = dynamic_cast<const Fighter*>(info.dispather()))
        Announce(caster, caster->currentCastSpecialSkill);
}

void CastSlips::OnUltimate(BaseEventBody& info) {
    if (const auto* lord = dynamic_cast<const Lord*>(info.dispather())) Announce(lord, lord->chooseTargetSkill);
}

void CastSlips::Announce(const Fighter* caster, const BaseSkill* skill) {
    if (!Exists(skill) || !skill->config()) return;
    Slip slip{.name = skill->config()->name,
              .sign = Skin::SealOf(caster->attribute->iconName).text,
              .isOurs = caster->IsOnUserSide()};
    const auto isTaken = [&](int place) {
        return std::any_of(m_slips.begin(), m_slips.end(),
                           [&](const Slip& other) { return other.isOurs == slip.isOurs && other.place == place; });
    };
    while (slip.place < Places && isTaken(slip.place)) ++slip.place;
    if (slip.place == Places) {  // no free place: removes the oldest slip
        const auto oldest = std::find_if(m_slips.begin(), m_slips.end(),
                                         [&](const Slip& other) { return other.isOurs == slip.isOurs; });
        slip.place = oldest->place;
        m_slips.erase(oldest);
    }
    m_slips.push_back(std::move(slip));
}

std::vector<std::string> CastSlips::Shown() const {
    std::vector<std::string> names;
    for (const Slip& slip : m_slips) names.push_back(slip.name);
    return names;
}

void CastSlips::OnAnimate() {
    for (Slip& slip : m_slips) slip.age += Time::UnscaledDelta();
    std::erase_if(m_slips, [](const Slip& slip) { return slip.age > Unroll + Stay + Leave; });
}

void CastSlips::Draw(Painter& painter) {
    for (const Slip& slip : m_slips) {
        constexpr float Top = 286, FromMiddle = 210, Apart = 66;
        const float x = FromMiddle + Apart * static_cast<float>(slip.place);
        const float gone = std::clamp((slip.age - Unroll - Stay) / Leave, 0.0f, 1.0f);
        const float sway = 1.2f * std::sin(slip.age * 5) * std::exp(-slip.age * 1.5f);
        painter.Push({slip.isOurs ? -x : x, Top + 40 * gone}, sway, glm::vec2(1), 1 - gone);
        DrawSlip(painter, slip);
        painter.Pop();
    }
}

// Draws a paper slip with the name of a skill. It hangs down from the origin.
void CastSlips::DrawSlip(Painter& painter, const Slip& slip) {
    constexpr float Width = 50, Letter = 34, Step = 38, Longest = 5;
    const std::u32string name = Text::Characters(slip.name);
    const float count = static_cast<float>(name.size()), small = std::min(1.0f, Longest / std::max(count, 1.0f));
    const float whole = count * Step * small + 58;
    const float length = whole * std::min(1.0f, slip.age / Unroll);
    const Color paper = slip.isOurs ? Color::Bytes(250, 243, 228) : Ink::Night,
                ink = slip.isOurs ? Ink::Black : Ink::Paper, edge = slip.isOurs ? Ink::Red : Ink::Gold;
    painter.Shadow({0, -length / 2 - 3}, {Width, length}, 2, 8, Ink::Black.WithAlpha(0.35f));
    painter.Box({0, -length / 2}, {Width, length}, 2, paper);
    painter.Frame({0, -length / 2}, {Width - 8, length - 8}, 1, 1.5f, edge.WithAlpha(0.7f));
    painter.PushClip({0, -length / 2}, {Width, length});
    float y = -8 - Step * small / 2;
    for (const char32_t character : name) {
        std::string one;
        Text::Append(one, character);
        painter.Text({0, y}, one, Letter * small, ink);
        y -= Step * small;
    }
    painter.Push({0, -whole + 24});
    Skin::DrawSeal(painter, {slip.sign, slip.isOurs ? Ink::Red : Color::Bytes(150, 110, 40)}, glm::vec2(30));
    painter.Pop();
    painter.PopClip();
}
