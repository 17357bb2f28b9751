/*
 * Provides a bare battlefield on which tests place fighters and let them fight without a real
 * stage. Clear must have made the field before fighters are placed or a fight starts. The field
 * then decides the result itself, as soon as a check finds one side empty.
 */
#include "battle/Battlefield.h"

#include "app/GameFactory.h"
#include "battle/flow/BattleSceneConfig.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "platform/base/Numbers.h"

// Half a turn around the vertical axis, for the side that faces the other way.
static const glm::quat Back(glm::vec3(0, Pi, 0));

namespace {

class Field : public BattleManager {
public:
    // Doesn't end the fight at once if only one side was placed.
    void Start() {
        // The flag holds back the result check just during the start; later checks count both
        // sides as usual.
        m_isStarting = true;
        StartFight();
        m_isStarting = false;
    }

private:
    void Init() override {
        EventManager::AddEventListener(CustomEventType::Fighter_dead, {this, &Field::OnFighterDie});
        // Stands in for the slots of a stage. They are a member, so the pointer to them is valid
        // as long as this field lives.
        m_slots.leftEffectStartSlot = GameObject::Create("leftEffect", gameObject);
        m_slots.leftEffectStartSlot->localPosition = {0, 0, -16};
        curStageSlots = &m_slots;
    }
    void Despose() override {}
    void CheckStageResult() override {
        if (m_isStarting || (!userFighterList.empty() && !enemyFighterList.empty())) return;
        // State and result are set before the event, so its listeners already find them. If both
        // sides are empty, the user loses.
        curState = BattleState::NoFight;
        curResult = userFighterList.empty() ? BattleResult::Lose : BattleResult::Win;
        EventManager::DispatchSimpleEvent(userFighterList.empty() ? CustomEventType::Battle_Lose
                                                                  : CustomEventType::Battle_Win);
    }

    BattleStageSlots m_slots;
    bool m_isStarting = false;
};

}  // namespace

void Battlefield::Clear() {
    for (Fighter* fighter : FindComponents<Fighter>(true)) Destroy(fighter->gameObject);
    if (field) Destroy(field->gameObject);
    field = GameObject::CreateWith<Field>("Field");
    auto* config = field->sceneConfig = field->gameObject->Add<BattleSceneConfig>();
    config->battlePostiveDirection = GameObject::Create("positive", field->gameObject);
    config->battleNegativeDirection = GameObject::Create("negative", field->gameObject);
    config->battleNegativeDirection->localRotation = Back;
}

// Returns a new record on each call, so fighters made from separate calls don't share their
// health.
std::shared_ptr<FighterBattleAttribute> Battlefield::Plain() {
    auto record = std::make_shared<FighterBattleAttribute>();
    record->prefabName = "DianWei";
    record->level = 20;
    record->maxHp = record->curHp = 1000;
    record->power_physical = 100;
    record->initAttackInterval = 1;
    record->attackRange = 3;
    record->moveSpeed = 6;
    return record;
}

// The id must be in the fighter table, as the result of the lookup is dereferenced directly.
Fighter* Battlefield::Place(BattleSide side, int heroId, int level) {
    return Place(side, FighterBattleAttribute::GetLocalAttr(*ConfigManager::fighterConfig.GetConfigByID(heroId), level,
                                                            3, 3, level));
}

Fighter* Battlefield::Place(BattleSide side, std::shared_ptr<FighterBattleAttribute> record) {
    // Counted before the new fighter is registered: the first stands at x = -6, the second at -3,
    // the third at 0. The sides face each other from z = -8 and z = 8.
    const auto count = static_cast<float>(field->GetFriendFighterList(side, FighterAttackType::None).size());
    const float ahead = side == BattleSide::User ? 1.0f : -1.0f;
    Fighter* fighter = GameFactory::CreateFighter(record->prefabName);
    fighter->Init(record, side, {3 * count - 6, 0, -8 * ahead}, ahead > 0 ? glm::quat(1, 0, 0, 0) : Back, nullptr,
                  false);
    field->Register(fighter);
    return fighter;
}

void Battlefield::StartFight() {
    // The cast is valid because Clear creates the field as this type.
    static_cast<Field*>(field)->Start();
}

// Checks the state every half second, so a limit of 1.2 lets up to 1.5 seconds pass. Returns false
// if the fight is still undecided then.
bool Battlefield::FightToTheEnd(float seconds) {
    StartFight();
    for (float fought = 0; field->curState == BattleState::Fighting && fought < seconds; fought += 0.5f) Seconds(0.5f);
    return field->curState == BattleState::NoFight;
}
