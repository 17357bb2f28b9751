#include "battle/ui/CastSlips.h"

#include <algorithm>
#include <cmath>

#include "battle/FighterBattleAttribute.h"
#include "battle/lord/Lord.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/ClearAreas.h"
#include "platform/ui/Ink.h"
#include "platform/ui/Skin.h"
#include "skills/BaseSkill.h"
#include "skills/lord/CastCutIn.h"

// Seconds in which a slip (the name of a cast skill) unrolls, stays and fades out.
static constexpr float UnrollSeconds = 0.16f, StaySeconds = 1.5f, LeaveSeconds = 0.25f;
static constexpr int MaxSlipsPerSide = 3;      // maximum number of slips per side
static constexpr int SlotsPerSide = 5;         // more than slips, so that they can make way for faces
static constexpr glm::vec2 SlipSize(50, 210);  // size of a slip with four characters
static constexpr float Top = 286;

static float SlotX(int slot, bool isOnPlayerSide) {
    constexpr float DistanceFromMiddle = 210, SlotSpacing = 66;
    const float distance = DistanceFromMiddle + SlotSpacing * static_cast<float>(slot);
    return isOnPlayerSide ? -distance : distance;
}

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
    const auto isOnSameSide = [&](const NameSlip& other) { return other.isOnPlayerSide == slip.isOnPlayerSide; };
    if (std::ranges::count_if(m_nameSlips, isOnSameSide) == MaxSlipsPerSide)
        m_nameSlips.erase(std::ranges::find_if(m_nameSlips, isOnSameSide));  // the oldest one
    const auto isFree = [&](int slot) {
        return std::ranges::none_of(m_nameSlips,
                                    [&](const NameSlip& other) { return isOnSameSide(other) && other.slot == slot; });
    };
    const auto coversFace = [&](int slot) {
        const glm::vec2 center(SlotX(slot, slip.isOnPlayerSide), Top - SlipSize.y / 2);
        return ClearAreas::FindCovered(glm::vec2(gameObject->Position()) + center, SlipSize / 2.0f);
    };
    // The free slot nearest to the middle, if possible one that covers no face, such as that of a flying beast.
    while (!isFree(slip.slot)) ++slip.slot;
    for (int slot = slip.slot; slot < SlotsPerSide; ++slot) {
        if (!isFree(slot) || coversFace(slot)) continue;
        slip.slot = slot;
        break;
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
        const float fadeProgress = std::clamp((slip.age - UnrollSeconds - StaySeconds) / LeaveSeconds, 0.0f, 1.0f);
        const float sway = 1.2f * std::sin(slip.age * 5) * std::exp(-slip.age * 1.5f);
        painter.Push({SlotX(slip.slot, slip.isOnPlayerSide), Top + 40 * fadeProgress}, sway, glm::vec2(1),
                     1 - fadeProgress);
        DrawSlip(painter, slip);
        painter.Pop();
    }
}

// Draws a paper slip with the name of a skill. It hangs down from the origin.
void CastSlips::DrawSlip(Painter& painter, const NameSlip& slip) {
    constexpr float Width = SlipSize.x, FontSize = 34, LineHeight = 38, MaxCharacters = 5;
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
