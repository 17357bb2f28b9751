/*
 * Announces cast skills on paper slips that unroll, stay and fade out at both sides of the middle.
 * Two events lead to AddSlip, which copies the texts and picks a free place. OnAnimate then ages
 * the slips and removes old ones, and Draw derives position, width and opacity from place and age.
 * A skill with a target choice sends both events, so m_announcedSkill remembers that its name was
 * already shown.
 */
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
static constexpr int MaxSlipsPerSide = 3;
static constexpr float Height = 44, Padding = 9, SealSize = 28, CharacterWidth = 30;

void CastSlips::OnCreate() {
    EventManager::AddEventListener(CustomEventType::Fighter_CastAnimaStart, {this, &CastSlips::OnCast});
    EventManager::AddEventListener(CustomEventType::Lord_Start_UltimateCast, {this, &CastSlips::OnTargetChoice});
}

void CastSlips::OnCast(BaseEventBody& info) {
    const auto* caster = dynamic_cast<const Fighter*>(info.dispather());
    if (!caster) return;
    const BaseSkill* skill = caster->currentCastSpecialSkill;
    // The choice of a target has already shown this name, so the cast adds no second slip.
    // Clearing the pointer lets the next cast of the same skill be shown again. The pointers are
    // just compared here.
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
    // Name and seal are copied as strings, so the slip can still be drawn after its caster is
    // destroyed. After this, the caster pointer serves just to ask whether that fighter is
    // choosing a target.
    NameSlip slip{.name = skill->config()->name,
                  .sealText = Skin::SealOf(caster->attribute->iconName).text,
                  .isOnPlayerSide = caster->IsOnUserSide(),
                  .caster = caster};
    const auto isOnSameSide = [&](const NameSlip& other) { return other.isOnPlayerSide == slip.isOnPlayerSide; };
    // Slips are added one at a time, so the count cannot exceed the limit and a test for equality
    // is enough. New slips go to the end, so the first match is the oldest of this side.
    if (std::ranges::count_if(m_nameSlips, isOnSameSide) == MaxSlipsPerSide)
        m_nameSlips.erase(std::ranges::find_if(m_nameSlips, isOnSameSide));  // the oldest one
    // Finds the lowest free place of this side without moving other slips: if 0 and 2 are taken,
    // the new one gets 1. At most two others remain here, so the place is at most 2.
    const auto isTaken = [&](const NameSlip& other) { return isOnSameSide(other) && other.slot == slip.slot; };
    while (std::ranges::any_of(m_nameSlips, isTaken)) ++slip.slot;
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
        // Holds the slip at the end of unrolling, so the time to stay begins after the target is
        // chosen.
        if (CastCutIn::IsChoosingTargetFor(slip.caster)) slip.age = std::min(slip.age, UnrollSeconds);
    }
    // A slip lives 0.16 + 1.5 + 0.25 = 1.91 seconds, not counting pauses and target choice.
    std::erase_if(m_nameSlips,
                  [](const NameSlip& slip) { return slip.age > UnrollSeconds + StaySeconds + LeaveSeconds; });
}

// The slips lie in the sky in two rows: above the highest fighter, a flying beast that grows while it casts, and beside
// the place in the middle for the health bar of a boss and the warning of an ambush.
CastSlips::Area CastSlips::AreaOf(const NameSlip& slip) {
    constexpr int Rows = 2;
    constexpr float DistanceFromMiddle = 200, ColumnSpacing = 213, FirstRow = 257, RowSpacing = 49;
    // Counts characters, not bytes, since a Chinese character takes several bytes in UTF-8. Four
    // characters give 27 + 28 + 120 = 175; five give 205, which still fits into the column spacing
    // of 213.
    const float width =
        3 * Padding + SealSize + CharacterWidth * static_cast<float>(Text::Characters(slip.name).size());
    // Places 0 and 1 share the first column, and place 2 starts the second column in the first
    // row.
    const int row = slip.slot % Rows, column = slip.slot / Rows;
    // Adding half the width keeps the inner edge fixed: in the first column it is 200 from the
    // middle for short and long names alike.
    const float x = DistanceFromMiddle + ColumnSpacing * static_cast<float>(column) + width / 2;
    return {{slip.isOnPlayerSide ? -x : x, FirstRow - RowSpacing * static_cast<float>(row)}, {width, Height}};
}

void CastSlips::Draw(Painter& painter) {
    for (const NameSlip& slip : m_nameSlips) {
        // Stays 0 until the age of 1.66 seconds and reaches 1 at 1.91. The slip meanwhile moves 40
        // outwards and becomes transparent.
        const float fadeProgress = std::clamp((slip.age - UnrollSeconds - StaySeconds) / LeaveSeconds, 0.0f, 1.0f);
        const Area area = AreaOf(slip);
        // The left end is the origin for both sides, so that slips unroll to the right, in reading
        // direction, even where they are mirrored.
        const glm::vec2 leftEnd = area.center - glm::vec2(area.size.x / 2, 0),
                        outwards(slip.isOnPlayerSide ? -1 : 1, 0);
        painter.Push(leftEnd + 40 * fadeProgress * outwards, 0, glm::vec2(1), 1 - fadeProgress);
        DrawSlip(painter, slip, area.size.x * std::min(1.0f, slip.age / UnrollSeconds));
        painter.Pop();
    }
}

// Draws a paper slip with the caster's seal and the name of a skill. It extends to the right from the origin.
void CastSlips::DrawSlip(Painter& painter, const NameSlip& slip, float width) {
    const Color paperColor = slip.isOnPlayerSide ? Color::Bytes(250, 243, 228) : Ink::Night,
                textColor = slip.isOnPlayerSide ? Ink::Black : Ink::Paper,
                frameColor = slip.isOnPlayerSide ? Ink::Red : Ink::Gold;
    const glm::vec2 center(width / 2, 0);
    painter.Shadow(center - glm::vec2(0, 3), {width, Height}, 2, 8, Ink::Black.WithAlpha(0.35f));
    painter.Box(center, {width, Height}, 2, paperColor);
    painter.Frame(center, {width - 6, Height - 6}, 1, 1.5f, frameColor.WithAlpha(0.7f));
    // Seal and name are drawn at full size from the start; the clip reveals them as the paper
    // grows.
    painter.PushClip(center, {width, Height});
    painter.Push({Padding + SealSize / 2, 0});
    Skin::DrawSeal(painter, {slip.sealText, slip.isOnPlayerSide ? Ink::Red : Color::Bytes(150, 110, 40)},
                   glm::vec2(SealSize));
    painter.Pop();
    painter.Text({2 * Padding + SealSize, 0}, slip.name, CharacterWidth, textColor, {-1, 0});
    painter.PopClip();
}
