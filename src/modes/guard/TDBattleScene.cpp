#include <algorithm>
#include <array>

#include "battle/flow/BattleCamera.h"
#include "battle/flow/BattleScene.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/ui/BattleUI.h"
#include "modes/guard/TDBattleManager.h"
#include "modes/guard/TdBattleResultWindow.h"
#include "modes/guard/scenery/Rampart.h"
#include "platform/field/Landscape.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"

namespace {

constexpr int SlotsPerWave = 8;
constexpr float SpawnZ = 20;       // |z| at which waves are created, outside the visible area
constexpr float FightStartZ = 10;  // |z| at which enemies of a wave with a timer start to fight

GameObject* CreateSlot(GameObject* parent, const char* name, glm::vec3 position, bool facesForward) {
    GameObject* slot = GameObject::Create(name, parent);
    slot->localPosition = position;
    slot->localRotation = facesForward ? glm::quat(1, 0, 0, 0) : glm::quat(0, 0, 1, 0);
    return slot;
}

// Creates the start and end positions of the enemies, who come along the wall from the front or from behind.
TDBatteleSceneConfig* BuildWaveSlots(const BattleStageSlots& stage) {
    auto* config = GameObject::CreateWith<TDBatteleSceneConfig>("TDBatteleSceneConfig");
    GameObject* field = config->gameObject;
    for (int i = 0; i < SlotsPerWave; ++i) {
        const int rank = i / 3;
        const float x = std::array{0.0f, 3.6f, -3.6f}[i % 3], row = static_cast<float>(rank);
        config->frontEnemyPosition.push_back(stage.rightBattleSlots[static_cast<size_t>(i)]);
        config->frontEnemyInitPosition.push_back(CreateSlot(field, "frontInit", {x, 0, SpawnZ + 3 * row}, false));
        const float behindZ = std::min(FightStartZ + 0.5f + 2 * row, config->MaxVisibleZ(x));
        config->behindEnemyPosition.push_back(CreateSlot(field, "behind", {x, 0, -behindZ}, true));
        config->behindEnemyInitPosition.push_back(CreateSlot(field, "behindInit", {x, 0, -SpawnZ - 3 * row}, true));
    }
    for (const float x : {5.4f, -5.4f, 2.0f, -2.0f})
        config->SummonTransforms.push_back(CreateSlot(field, "summon", {x, 0, -2.4f}, true));
    return config;
}

void BuildAirWall(float z) {
    auto* collider = GameObject::CreateWith<Collider>("AirWall");
    collider->shape = Collider::Shape::Box;
    collider->size = {40, 10, 1};
    collider->isTrigger = true;
    collider->isPickable = false;
    collider->gameObject->localPosition = {0, 0, z};
    collider->gameObject->Add<AirWall>();
}

const SceneTemplate tdBattle("TDBattle", [] {
    auto* manager = BattleScene{.stages = 1}.Build<TDBattleManager>();
    manager->tdConfig = BuildWaveSlots(*manager->sceneConfig->GetCurStageSlot(1));
    manager->rampart = GameObject::CreateWith<Rampart>("Rampart");
    manager->rampart->drawOrder = -100;
    // The camera of the lord's cut-in draws only the lord and this layer.
    manager->rampart->gameObject->layer = BattleScenery::Layer;
    manager->resultWindow =
        Templates::Create<TdBattleResultWindow>("Prefabs/UI/TdBattleResultWindow", manager->bUI->gameObject);
    manager->resultWindow->StartInit();
    for (const float z : {FightStartZ, -FightStartZ}) BuildAirWall(z);
});

}  // namespace
