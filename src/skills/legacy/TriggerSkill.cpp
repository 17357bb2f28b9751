/*
 * Connects a battle event to a NormalSkill that it creates and owns. Init builds the skill and
 * must come before Active, which starts listening. For each event, OnEvent checks the chance and
 * the participants, passes a target and a parameter to the skill, and then asks it to cast.
 */
#include "skills/legacy/TriggerSkill.h"

#include <algorithm>

#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "battle/fighter/Fighter.h"
#include "config/ConfigManager.h"
#include "platform/base/Random.h"
#include "skills/legacy/NormalSkill.h"
#include "skills/legacy/SkillTargetFinder.h"

void TriggerSkill::Init(const TriggerSkillConfig* config, Fighter* owner) {
    row = config;
    m_owner = owner;
    const NormalSkillConfig* triggeredSkillConfig = ConfigManager::normalSkillConfig.GetConfigByID(row->skillID);
    // Without a matching row m_skill stays null, and OnEvent then ignores its events.
    if (!triggeredSkillConfig) return;
    m_skill = gameObject->Add<NormalSkill>();
    m_skill->Init(triggeredSkillConfig, owner, nullptr);
    m_skill->usesExternalParam = row->assignActionParam;
}

void TriggerSkill::Active() {
    EventManager::AddEventListener(row->listenEvent, {this, &TriggerSkill::OnEvent});
    if (!row->activeEffectName.empty()) EffectPool::GetEffect(row->activeEffectName)->ShowAt(m_owner->gameObject);
}

bool TriggerSkill::IsInRange(const Fighter* fighter, TargetChooseRange range) const {
    // None places no restriction, so it accepts even a null fighter.
    if (range == TargetChooseRange::None) return true;
    const auto list = SkillTargetFinder::GetFightersInRange(m_owner, range);
    return std::find(list.begin(), list.end(), fighter) != list.end();
}

void TriggerSkill::OnEvent(BaseEventBody& info) {
    auto* sender = dynamic_cast<Fighter*>(info.dispather());
    auto* receiver = dynamic_cast<Fighter*>(info.receiver());
    // The trigger continues only if the roll doesn't exceed the probability; since rolls start at
    // 1, a probability of 0 never triggers. The receiver's range is tested only if the event has a
    // fighter as its receiver.
    if (!m_skill || row->trigger_probabilty < Random::Range(1, 100) || !IsInRange(sender, row->dispatcherRange) ||
        (receiver && !IsInRange(receiver, row->receiverRange)))
        return;
    if (row->targetAssign == TriggerSkillTarget::Dispatcher && sender) m_skill->actTarget.push_back(sender);
    if (row->targetAssign == TriggerSkillTarget::Receiver && receiver) m_skill->actTarget.push_back(receiver);
    // For percentages, the parameter is a share of the event's number: 30 with an event value of
    // 200 gives 60. An event without a number counts as 0. For other value types the parameter is
    // used as it is.
    const float eventValueFraction = static_cast<float>(info.eventData().Number().value_or(0)) / 100;
    m_skill->externalActionParam =
        static_cast<float>(row->paramValue) * (row->paramValueType == ValueType::Percentage ? eventValueFraction : 1);
    // The target and the parameter must be set before this call, because an Append skill launches
    // and can apply its actions inside it.
    m_skill->ReadyToCast();
    if (row->timeLimit == TriggerTimeLimit::Times) ++m_triggerCount;
    if (row->timeLimit == TriggerTimeLimit::CountDown) UpdateTime();
}

void TriggerSkill::UpdateTime() {
    // Stops the earlier countdown first, so that two of them never run side by side.
    m_timeLimitCountdown.Stop();
    m_timeLimitCountdown = StartRoutine(AutoDespose());
}

Routine TriggerSkill::AutoDespose() {
    for (int remainingSeconds = row->timeParam; remainingSeconds > 0; --remainingSeconds) co_await Seconds(1);
}

void TriggerSkill::Despose() {
    StopAllRoutines();
    if (Exists(m_skill)) m_skill->DesposeSkill();
    Destroy(this);
}
