/*
 * Throws loot onto the field and, once it is collected, lets an icon fly from there to its
 * counter. Produce hides the icon and starts the Parabola; GetLoot swaps the model for the icon
 * and starts a tween, and OnUIReach destroys the icon and reports to the owner. The templates
 * below build the models and icons, and the names in LootNames tie them to the loot types.
 */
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
    // A throw of 2 metres at 70 degrees rises to 2 * 2.75 * 0.5, about 2.75 metres, and lasts 2 /
    // 6, about 0.33 seconds.
    m_arcHeight = distance * std::tan(glm::radians(initAngle)) * 0.5f;
    m_flightSeconds = distance / flySpeed;
    m_elapsedSeconds = 0;
    gameObject->SetPosition(from);
}

void Parabola::OnFrame() {
    if (m_elapsedSeconds < 0) return;
    m_elapsedSeconds += Time::Delta();
    // Ends at exactly 1, and a throw of zero length goes there at once without dividing by zero.
    const float flightFraction = m_elapsedSeconds < m_flightSeconds ? m_elapsedSeconds / m_flightSeconds : 1;
    gameObject->SetPosition(glm::mix(from, to, flightFraction));
    // Both halves of the flight run from 0 to 1. The rise slows towards the top and the fall
    // speeds up: a quarter of the way gives 0.5 * 1.5 = 0.75 of the height, three quarters 1 -
    // 0.125 = 0.875, and the middle exactly 1.
    const float arcHalfFraction = flightFraction < 0.5f ? flightFraction * 2 : flightFraction * 2 - 1;
    core->localPosition.y =
        m_arcHeight * (flightFraction < 0.5f ? arcHalfFraction * (2 - arcHalfFraction)
                                             : 1 - arcHalfFraction * arcHalfFraction * arcHalfFraction);
    if (flightFraction < 1) return;
    // Set before the call, so that the handler can launch again without its new time being
    // overwritten.
    m_elapsedSeconds = -1;
    if (onReachTarget) onReachTarget();
}

void BattleLootItem::OnCreate() {
    OnClick(movement->core, {this, [this] { GetLoot(); }});
}

void BattleLootItem::Produce(const glm::vec3& position, const LootInfo& info, GameObject* uiObj,
                             const GameObject* counter, Action onReach) {
    m_info = info;
    m_uiObj = uiObj;
    uifly_to_target = counter;
    onReachTarget = std::move(onReach);
    m_uiObj->SetActive(false);
    constexpr float ScatterRadius = 2, GroundHeight = 0.1f;
    const float offsetX = Random::Fraction(-ScatterRadius, ScatterRadius),
                offsetZ = Random::Fraction(-ScatterRadius, ScatterRadius);
    movement->Lanuch(position, {position.x + offsetX, GroundHeight, position.z + offsetZ});
}

void BattleLootItem::GetLoot() {
    // A tap and GetAllLoot can both get here; a second flight would report the same loot twice.
    if (std::exchange(m_isCollected, true)) return;
    const glm::vec2 counterPosition = Ui::PositionOf(uifly_to_target);
    BattleManager* battle = BattleManager::instance();
    // Without a camera the icon starts at the counter, so the distance is 0. Otherwise 700 units
    // take 0.5 seconds.
    const glm::vec2 startPosition =
        battle->battleCamera() ? battle->WorldToUIPosition(movement->core->Position()) : counterPosition;
    movement->core->SetActive(false);
    m_uiObj->SetActive(true);
    m_uiObj->localPosition = {startPosition, 0};
    auto* flightTween = TweenPosition::Begin(m_uiObj, glm::distance(startPosition, counterPosition) / uiMoveSpeed,
                                             {counterPosition, 0});
    flightTween->ease = Tween::Ease::In;
    flightTween->onFinished.Add({this, &BattleLootItem::OnUIReach});
}

void BattleLootItem::OnUIReach() {
    Destroy(m_uiObj);
    // Comes last, because the owner's handler may destroy this item.
    onReachTarget(this);
}

// --- Templates for loot on the field and for loot that flies to its counter

static constexpr const char* LootNames[] = {"GoldLoot", "ItemLoot", "DiamondLoot"};

BattleLootItem* GameFactory::CreateLootItem(BattleLootType type) {
    // The value of the type is the index, so LootNames must keep the order of BattleLootType.
    return CreateUIOBJ<BattleLootItem>(LootNames[static_cast<int>(type)]);
}

GameObject* GameFactory::CreateLootUIObj(BattleLootType type) {
    return CreateUIOBJ<Sprite>(LootNames[static_cast<int>(type)] + std::string("UI"))->gameObject;
}

// The item moves along the ground and its child core up and down, so the collider on core follows
// the visible loot.
static void Build(BattleLootItem& item, Loot::Kind kind) {
    item.movement = item.gameObject->Add<Parabola>();
    auto* lootPicture = GameObject::CreateWith<Loot>("core", item.gameObject);
    lootPicture->kind = kind;
    lootPicture->gameObject->layer = BattleLayer::Loot;
    auto* tapCollider = lootPicture->gameObject->Add<Collider>();
    tapCollider->center = {0, 0.5f, 0};
    tapCollider->radius = 0.9f;
    tapCollider->isDetectable = false;
    item.movement->core = lootPicture->gameObject;
}

static const Template<BattleLootItem> gold("Prefabs/UI/GoldLoot",
                                           [](BattleLootItem& i) { Build(i, Loot::Kind::Gold); });
static const Template<BattleLootItem> thing("Prefabs/UI/ItemLoot",
                                            [](BattleLootItem& i) { Build(i, Loot::Kind::Item); });
static const Template<BattleLootItem> diamond("Prefabs/UI/DiamondLoot",
                                              [](BattleLootItem& i) { Build(i, Loot::Kind::Diamond); });

static void SetLootIcon(Sprite& icon, const char* name) {
    icon.size = {30, 30};
    icon.name = name;
}

static const Template<Sprite> goldUI("Prefabs/UI/GoldLootUI",
                                     [](Sprite& icon) { SetLootIcon(icon, IconData::GoldIcon); });
static const Template<Sprite> thingUI("Prefabs/UI/ItemLootUI",
                                      [](Sprite& icon) { SetLootIcon(icon, IconData::LootItem); });
static const Template<Sprite> diamondUI("Prefabs/UI/DiamondLootUI",
                                        [](Sprite& icon) { SetLootIcon(icon, IconData::DiamondIcon); });
