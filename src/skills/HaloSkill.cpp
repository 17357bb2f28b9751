/*
 * Gives fighters an aura's change and takes it back when they fall or the aura ends. The start of
 * a fight covers those present, OnFighterJoined covers later arrivals, and both lead to AddBuffTo.
 * buffedFighters records who has the change, so it is neither added twice nor taken from someone
 * without it.
 */
#include "skills/HaloSkill.h"

#include <algorithm>

void HaloSkill::Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui) {
    BaseSkill::Init(actor, std::move(data), ui);
    KeepWhileAlive(ShowEffect(main, m_actor));
    Listen(CustomEventType::Start_Fight, &HaloSkill::ApplyBuffToAll);
    for (const CustomEventType joined : {CustomEventType::Fighter_Registered, CustomEventType::Fighter_Revive})
        Listen(joined, &HaloSkill::OnFighterJoined);
    Listen(CustomEventType::Fighter_WipeOut, &HaloSkill::OnFighterWipeOut);
}

void HaloSkill::Despose() {
    for (Fighter* fighter : std::exchange(buffedFighters, {}))
        if (Exists(fighter)) OnRemoveBuff(fighter);
    BaseSkill::Despose();
}

bool HaloSkill::IsAffected(const Fighter* fighter) const {
    return std::find(buffedFighters.begin(), buffedFighters.end(), fighter) != buffedFighters.end();
}

// Called at the start of each stage's fight. Friends have the aura from the first one on, but each stage has new
// enemies.
void HaloSkill::ApplyBuffToAll() {
    // Setting isActed also opens OnFighterJoined, which ignores fighters registered before the
    // first fight.
    if (std::exchange(isActed, true) && !actOnEnemy) return;
    for (Fighter* fighter : actOnEnemy ? GetAllEnemy() : GetAllFriend()) AddBuffTo(fighter);
}

void HaloSkill::OnFighterJoined(Fighter* fighter) {
    // For a friend the sides match, which gives false and equals actOnEnemy only in a friendly
    // aura; an enemy gives true.
    if (isActed && fighter && (fighter->initSide != m_actor->initSide) == actOnEnemy) AddBuffTo(fighter);
}

void HaloSkill::OnAmbusherJoined(Fighter* ambusher) {
    if (actOnEnemy && !desposed) OnFighterJoined(ambusher);
}

void HaloSkill::OnFighterWipeOut(Fighter* fighter) {
    if (std::erase(buffedFighters, fighter) > 0) OnRemoveBuff(fighter);
}

void HaloSkill::AddBuffTo(Fighter* fighter) {
    if (!IsTargetValid(fighter) || IsAffected(fighter)) return;
    OnAddBuff(fighter);
    buffedFighters.push_back(fighter);
}
