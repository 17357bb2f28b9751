#include "skills/BaseSkill.h"

std::map<int, BaseSkill::Script>& BaseSkill::Scripts() {
    static std::map<int, Script> scripts;
    return scripts;
}

BaseSkill* BaseSkill::AddSkillToTarget(GameObject* object, int skillID) {
    const auto script = Scripts().find(skillID);
    if (script == Scripts().end()) return object->Add<BaseSkill>();
    BaseSkill* skill = script->second.add(object);
    skill->m_animaType = script->second.animaType;
    return skill;
}

void BaseSkill::Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui) {
    m_actor = actor;
    m_skillInfo = std::move(data);
    m_ui = ui;
    SkillInit();
}

void BaseSkill::Despose() {
    if (std::exchange(desposed, true)) return;
    SkillDespose();
    StopAllRoutines();
}

void BaseSkill::OnDestroy() {
    Despose();
}

bool BaseSkill::StartAct() {
    if (!CheckCanCast()) return false;
    Active();
    return true;
}

bool BaseSkill::CheckCanCast() {
    return Exists(m_actor) && !desposed && !isPassive && m_actor->canCastSkill();
}

void BaseSkill::Active() {
    EventManager::QueueEvent(std::make_shared<BaseEventBody>(CustomEventType::Fighter_start_cast, m_actor, m_actor,
                                                             BaseEventBody::ReceiverList(), Ref<BaseSkill>(this)));
}

void BaseSkill::StopAct() {
    Deactive();
}

void BaseSkill::OnCastAnimaEnd() {
    m_actor->stateMachine->ChangeToState(FighterNormalAttack());
}
