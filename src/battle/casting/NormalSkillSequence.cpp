/*
 * Counts the owner's normal attacks down and casts the next skill of his list when the count
 * reaches 0. The lists are split into queues when the fight starts and again when he revives. Each
 * cast then loads the next pair, and the check itself runs one frame later, outside the attack
 * event.
 */
#include "battle/casting/NormalSkillSequence.h"

#include "app/EngineUtils.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"

void NormalSkillSequence::Init(Fighter* owner) {
    m_owner = owner;
    EventManager::AddEventListener(CustomEventType::Start_Fight, {this, &NormalSkillSequence::Restart});
    EventManager::AddEventListener(CustomEventType::Fighter_normal_attack, {this, &NormalSkillSequence::OnAttack});
    EventManager::AddEventListener(CustomEventType::Fighter_Revive, {this, &NormalSkillSequence::OnRevive});
}

void NormalSkillSequence::Restart() {
    const auto split = [](const std::vector<int>& sequence, Sequence& attacks, Sequence& skills) {
        attacks.clear();
        skills.clear();
        // Even positions hold attack counts, odd ones skill ids: {2, 101, 3, 102} becomes attacks
        // {2, 3} and skills {101, 102}.
        for (size_t i = 0; i < sequence.size(); ++i) (i % 2 == 0 ? attacks : skills).push_back(sequence[i]);
    };
    split(m_owner->attribute->startStageSkillSequence, startStage_attackSeq, startStage_skillSeq);
    split(m_owner->attribute->normalSkillSequence, normal_attackSeq, normal_skillSeq);
    SetNextSkill();
}

void NormalSkillSequence::OnRevive(BaseEventBody& info) {
    if (info.dispather() == m_owner) Restart();
}

void NormalSkillSequence::OnAttack(BaseEventBody& info) {
    if (info.dispather() != m_owner) return;
    --attackLeftFromNextSkill;
    CheckNextSkillInNextFrame();
}

void NormalSkillSequence::SetNextSkill() {
    const bool isOpeningSequence = !startStage_attackSeq.empty() && !startStage_skillSeq.empty();
    Sequence& attacks = isOpeningSequence ? startStage_attackSeq : normal_attackSeq;
    Sequence& skills = isOpeningSequence ? startStage_skillSeq : normal_skillSeq;
    if (attacks.empty() || skills.empty()) return;
    attackLeftFromNextSkill = attacks.front();
    nextSkillID = skills.front();
    attacks.pop_front();
    skills.pop_front();
    // A normal pair goes back to the end of its queue; an opening pair is used up.
    if (!isOpeningSequence) {
        attacks.push_back(attackLeftFromNextSkill);
        skills.push_back(nextSkillID);
    }
    // Needed for a count of 0, whose skill is due without another attack.
    CheckNextSkillInNextFrame();
}

void NormalSkillSequence::CheckNextSkillInNextFrame() {
    StartRoutine(EngineUtils::UntilNextFrameDo([this] { CastSkillIfDue(); }));
}

void NormalSkillSequence::CastSkillIfDue() {
    if (attackLeftFromNextSkill != 0 || !m_owner->IsSelfValid()) return;
    // The result is ignored, so a refused skill loses its turn.
    m_owner->CastNormalSkill(nextSkillID);
    SetNextSkill();
}
