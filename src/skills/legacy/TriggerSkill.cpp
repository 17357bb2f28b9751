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
    const NormalSkillConfig* companion = ConfigManager::normalSkillConfig.GetConfigByID(row->skillID);
    if (!companion) return;
    m_skill = gameObject->Add<NormalSkill>();
    m_skill->Init(companion, owner, nullptr);
    m_skill->overrideParam = row->assignActionParam;
}

void TriggerSkill::Active() {
    EventManager::AddEventListener(row->listenEvent, {this, &TriggerSkill::OnEvent});
    if (!row->activeEffectName.empty()) EffectPool::GetEffect(row->activeEffectName)->ShowAt(m_owner->gameObject);
}

bool TriggerSkill::IsInRange(const Fighter* fighter, TargetChooseRange range) const {
    if (range == TargetChooseRange::None) return true;
    const auto list = SkillTargetFinder::InRange(m_owner, range);
    return std::find(list.begin(), list.end(), fighter) != list.end();
}

void TriggerSkill::OnEvent(BaseEventBody& info) {
    auto* from = dynamic_cast<Fighter*>(info.dispather());
    auto* to = dynamic_cast<Fighter*>(info.receiver());
    if (!m_skill || row->trigger_probabilty < Random::Range(1, 100) || !IsInRange(from, row->dispatcherRange) ||
        (to && !IsInRange(to, row->receiverRange)))
        return;
    if (row->targetAssign == TriggerSkillTarget::Dispatcher && from) m_skill->actTarget.push_back(from);
    if (row->targetAssign == TriggerSkillTarget::Receiver && to) m_skill->actTarget.push_back(to);
    const float given = static_cast<float>(info.eventData().Number().value_or(0)) / 100;
    m_skill->outsideParam =
        static_cast<float>(row->paramValue) * (row->paramValueType == ValueType::Percentage ? given : 1);
    m_skill->ReadyToCast();
    if (row->timeLimit == TriggerTimeLimit::Times) ++m_triggered;
    if (row->timeLimit == TriggerTimeLimit::CountDown) UpdateTime();
}

void TriggerSkill::UpdateTime() {
    m_countdown.Stop();
    m_countdown = StartRoutine(AutoDespose());
}

Routine TriggerSkill::AutoDespose() {
    for (int left = row->timeParam; left > 0; --left) co_await Seconds(1);
}

void TriggerSkill::Despose() {
    StopAllRoutines();
    if (Exists(m_skill)) m_skill->DesposeSkill();
    Destroy(this);
}
