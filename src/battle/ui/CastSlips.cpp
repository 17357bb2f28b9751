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
#include "skills/lord/CastCutIn.h"

// Seconds in which a slip (the name of a cast skill) unrolls, stays and fades out.
static constexpr float UnrollSeconds = 0.16f, StaySeconds = 1.5f, LeaveSeconds = 0.25f;
static constexpr int MaxSlipsPerSide = 3;  // maximum number of slips per side

void CastSlips::OnCreate() {
    EventManager::AddEventListener(CustomEventType::Fighter_CastAnimaStart, {this, &CastSlips::OnCast});
    EventManager::AddEventListener(CustomEventType::Lord_Start_UltimateCast, {this, &CastSlips::OnTargetChoice});
}

void CastSlips::OnCast(BaseEventBody& info) {
    const auto* caster = dynamic_cast<const Fighter*>(info.dispather());
    if (!caster) return;
    const BaseSkill* skill = caster->currentCastSpecialSkill;
    if (skill && skill == m_announcedSkill)
        m_announcedSkill = nullptr;
    else
        AddSlip(caster, skill);
}

// Shows the name before the target is chosen, and until then.
void CastSlips::OnTargetChoice(BaseEventBody& info) {
    const auto* caster = dynamic_cast<const Fighter*>(info.dispather());
    if (!caster) return;
    const auto* lord = dynamic_cast<const Lord*>(caster);
    m_announcedSkill = lord ? lord->chooseTargetSkill : caster->specialSkill;
    AddSlip(caster, m_announcedSkill);
}

void CastSlips::AddSlip(const Fighter* caster, const BaseSkill* skill) {
    if (!Exists(skill) || !skill->config()) return;
    NameSlip slip{.name = skill->config()->name,
                  .sealText = Skin::SealOf(caster->attribute->iconName).text,
                  .isOnPlayerSide = caster->IsOnUserSide(),
                  .caster = caster};
    const auto isSlotTaken = [&](int slot) {
        return std::any_of(m_nameSlips.begin(), m_nameSlips.end(), [&](const NameSlip& other) {
            return other.isOnPlayerSide == slip.isOnPlayerSide && other.slot == slot;
        });
    };
    while (slip.slot < MaxSlipsPerSide && isSlotTaken(slip.slot)) ++slip.slot;
    if (slip.slot == MaxSlipsPerSide) {  // no free place: removes the oldest slip
        const auto oldest = std::find_if(m_nameSlips.begin(), m_nameSlips.end(), [&](const NameSlip& other) {
            return other.isOnPlayerSide == slip.isOnPlayerSide;
        });
        slip.slot = oldest->slot;
        m_nameSlips.erase(oldest);
    }
    m_nameSlips.push_back(std::move(slip));
}

std::vector<std::string> CastSlips::VisibleNames() const {
    std::vector<std::string> names;
    for (const NameSlip& slip : m_nameSlips) names.push_back(slip.name);
    return names;
}

void CastSlips::OnAnimate() {
    if (Time::IsPaused()) return;
    for (NameSlip& slip : m_nameSlips) {
        slip.age += Time::UnscaledDelta();
        if (CastCutIn::IsChoosingTargetFor(slip.caster)) slip.age = std::min(slip.age, UnrollSeconds);
    }
    std::erase_if(m_nameSlips,
                  [](const NameSlip& slip) { return slip.age > UnrollSeconds + StaySeconds + LeaveSeconds; });
}

void CastSlips::Draw(Painter& painter) {
    for (const NameSlip& slip : m_nameSlips) {
        constexpr float Top = 286, DistanceFromMiddle = 210, SlipSpacing = 66;
        const float x = DistanceFromMiddle + SlipSpacing * static_cast<float>(slip.slot);
        const float fadeProgress = std::clamp((slip.age - UnrollSeconds - StaySeconds) / LeaveSeconds, 0.0f, 1.0f);
        const float sway = 1.2f * std::sin(slip.age * 5) * std::exp(-slip.age * 1.5f);
        painter.Push({slip.isOnPlayerSide ? -x : x, Top + 40 * fadeProgress}, sway, glm::vec2(1), 1 - fadeProgress);
        DrawSlip(painter, slip);
        painter.Pop();
    }
}

// Draws a paper slip with the name of a skill. It hangs down from the origin.
void CastSlips::DrawSlip(Painter& painter, const NameSlip& slip) {
    constexpr float Width = 50, FontSize = 34, LineHeight = 38, MaxCharacters = 5;
    const std::u32string name = Text::Characters(slip.name);
    const float count = static_cast<float>(name.size()), scale = std::min(1.0f, MaxCharacters / std::max(count, 1.0f));
    const float fullLength = count * LineHeight * scale + 58;
    const float length = fullLength * std::min(1.0f, slip.age / UnrollSeconds);
    const Color paperColor = slip.isOnPlayerSide ? Color::Bytes(250, 243, 228) : Ink::Night,
                textColor = slip.isOnPlayerSide ? Ink::Black : Ink::Paper,
                frameColor = slip.isOnPlayerSide ? Ink::Red : Ink::Gold;
    painter.Shadow({0, -length / 2 - 3}, {Width, length}, 2, 8, Ink::Black.WithAlpha(0.35f));
    painter.Box({0, -length / 2}, {Width, length}, 2, paperColor);
    painter.Frame({0, -length / 2}, {Width - 8, length - 8}, 1, 1.5f, frameColor.WithAlpha(0.7f));
    painter.PushClip({0, -length / 2}, {Width, length});
    float y = -8 - LineHeight * scale / 2;
    for (const char32_t character : name) {
        std::string characterText;
        Text::Append(characterText, character);
        painter.Text({0, y}, characterText, FontSize * scale, textColor);
        y -= LineHeight * scale;
    }
    painter.Push({0, -fullLength + 24});
    Skin::DrawSeal(painter, {slip.sealText, slip.isOnPlayerSide ? Ink::Red : Color::Bytes(150, 110, 40)},
                   glm::vec2(30));
    painter.Pop();
    painter.PopClip();
}
