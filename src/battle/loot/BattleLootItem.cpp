#include "battle/loot/BattleLootItem.h"

#include <cmath>
#include <glm/geometric.hpp>

#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "battle/flow/BattleManager.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/ui/BattleUI.h"
#include "platform/base/Random.h"
#include "platform/field/Loot.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Time.h"
#include "platform/ui/Ui.h"

void Parabola::Lanuch(const glm::vec3& fromP, const glm::vec3& toP, std::function<void()> ReachHandler) {
    from = fromP;
    to = toP;
    if (ReachHandler) onReachTarget = std::move(ReachHandler);
    const float distance = glm::distance(from, to);
    m_height = distance * std::tan(glm::radians(initAngle)) * 0.5f;
    m_seconds = distance / flySpeed;
    m_gone = 0;
    gameObject->SetPosition(from);
}

void Parabola::OnFrame() {
    if (m_gone < 0) return;
    m_gone += Time::Delta();
    const float part = m_gone < m_seconds ? m_gone / m_seconds : 1;
    gameObject->SetPosition(glm::mix(from, to, part));
    const float half = part < 0.5f ? part * 2 : part * 2 - 1;
    core->localPosition.y = m_height * (part < 0.5f ? half * (2 - half) : 1 - half * half * half);
    if (part < 1) return;
    m_gone = -1;
    if (onReachTarget) onReachTarget();
}

void BattleLootItem::OnCreate() {
    Gestures::Tap().Add({this, &BattleLootItem::OnTap});
}

void BattleLootItem::Produce(const glm::vec3& position, const LootInfo& info, GameObject* uiObj,
                             const GameObject* counter, Action onReach) {
    m_info = info;
    m_uiObj = uiObj;
    uifly_to_target = counter;
    onReachTarget = std::move(onReach);
    m_uiObj->SetActive(false);
    constexpr float Scatter = 2, Ground = 0.1f;
    const float aside = Random::Fraction(-Scatter, Scatter), ahead = Random::Fraction(-Scatter, Scatter);
    movement->Lanuch(position, {position.x + aside, Ground, position.z + ahead});
}

void BattleLootItem::OnTap(const Gesture& tap) {
    if (tap.object == movement->core) GetLoot();
}

void BattleLootItem::GetLoot() {
    if (std::exchange(m_collected, true)) return;
    const glm::vec2 counter = Ui::PlaceOf(uifly_to_target);
    BattleManager* battle = BattleManager::instance();
    const glm::vec2 place = battle->battleCamera() ? battle->WorldToUIPosition(movement->core->Position()) : counter;
    movement->core->SetActive(false);
    m_uiObj->SetActive(true);
    m_uiObj->localPosition = {place, 0};
    auto* flight = TweenPosition::Begin(m_uiObj, glm::distance(place, counter) / uiMoveSpeed, {counter, 0});
    flight->ease = Tween::Ease::In;
    flight->onFinished.Add({this, &BattleLootItem::OnUIReach});
}

void BattleLootItem::OnUIReach() {
    Destroy(m_uiObj);
    onReachTarget(this);
}

// --- Templates for loot on the field and for loot that flies to its counter

static constexpr const char* Names[] = {"GoldLoot", "ItemLoot", "DiamondLoot"};

BattleLootItem* GameFactory::CreateLootItem(BattleLootType type) {
    return CreateUIOBJ<BattleLootItem>(Names[static_cast<int>(type)]);
}

GameObject* GameFactory::CreateLootUIObj(BattleLootType type) {
    return CreateUIOBJ<Sprite>(Names[static_cast<int>(type)] + std::string("UI"))->gameObject;
}

static void Build(BattleLootItem& item, Loot::Kind kind) {
    item.movement = item.gameObject->Add<Parabola>();
    auto* core = GameObject::With<Loot>("core", item.gameObject);
    core->kind = kind;
    core->gameObject->layer = BattleLayer::EasyTouch;
    auto* finger = core->gameObject->Add<Collider>();
    finger->center = {0, 0.5f, 0};
    finger->radius = 0.9f;
    finger->overlaps = false;
    item.movement->core = core->gameObject;
}

static const Template<BattleLootItem> gold("Prefabs/UI/GoldLoot",
                                           [](BattleLootItem& i) { Build(i, Loot::Kind::Gold); });
static const Template<BattleLootItem> thing("Prefabs/UI/ItemLoot",
                                            [](BattleLootItem& i) { Build(i, Loot::Kind::Item); });
static const Template<BattleLootItem> diamond("Prefabs/UI/DiamondLoot",
                                              [](BattleLootItem& i) { Build(i, Loot::Kind::Diamond); });

static void Draw(Sprite& icon, const char* name) {
    icon.size = {30, 30};
    icon.name = name;
}

static const Template<Sprite> goldUI("Prefabs/UI/GoldLootUI", [](Sprite& icon) { Draw(icon, IconData::GoldIcon); });
static const Template<Sprite> thingUI("Prefabs/UI/ItemLootUI", [](Sprite& icon) { Draw(icon, IconData::LootItem); });
static const Template<Sprite> diamondUI("Prefabs/UI/DiamondLootUI",
                                        [](Sprite& icon) { Draw(icon, IconData::DiamondIcon); });
