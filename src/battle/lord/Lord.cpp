#include "battle/lord/Lord.h"

#include "app/GameFactory.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/FighterView.h"
#include "skills/BaseSkill.h"

class LordTransformDisplay {};

void Lord::Init(std::shared_ptr<FighterBattleAttribute> attr, BattleSide side, const glm::vec3& initPosition,
                const glm::quat& initRot, GameObject* bigSkillUIPosition, GameObject* smallPosition, GameObject*) {
    lordAttr = std::dynamic_pointer_cast<LordBattleAttribute>(attr);
    smallSkillUIPosition = smallPosition;
    Fighter::Init(std::move(attr), side, initPosition, initRot, bigSkillUIPosition, false);
    normalView = view;
}

void Lord::Despose() {
    Fighter::Despose();
}

void Lord::InitSkill() {}

void Lord::SetCanCastSkill(bool value) {
    Fighter::SetCanCastSkill(value);
    m_canTransform = value;
}

void Lord::ActShout(std::function<void()> endHandle) {
    shoutEndHandle = std::move(endHandle);
    view->Shout();
}

void Lord::OnClip(const std::string& event, int number) {
    Fighter::OnClip(event, number);
    if (event == "OnShoutEnd" && shoutEndHandle) std::exchange(shoutEndHandle, nullptr)();
}

void Lord::OnTransformCommand() {}

void Lord::CastTransformActiveSkill() {
    if (m_isInTransform) CastSkill(activeSkill);
}

void Lord::CastTransformChooseSkill() {
    if (m_isInTransform) CastSkill(chooseTargetSkill);
}

Lord* GameFactory::CreateLord(int, int, int) {
    GameObject* object = Templates::Create("Prefabs/Fighter/NullFighter");
    object->Get<FighterView>()->body.piece->text = "主";
    return object->Add<Lord>();
}
