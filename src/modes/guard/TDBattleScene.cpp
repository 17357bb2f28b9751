#include <algorithm>
#include <array>

#include "battle/flow/BattleCamera.h"
#include "battle/flow/BattleScene.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/ui/BattleUI.h"
#include "modes/guard/Rampart.h"
#include "modes/guard/TDBattleManager.h"
#include "modes/guard/TdBattleResultWindow.h"
#include "platform/field/Landscape.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"

namespace {

constexpr int PlacesOfWave = 8;
constexpr float Outside = 20;  // |z| at which waves are created, outside the visible area
constexpr float Wall = 10;     // |z| at which enemies of a wave with a timer start to fight

GameObject* Spot(GameObject* parent, const char* name, glm::vec3 position, bool facesAhead) {
    GameObject* spot = GameObject::Create(name, parent);
    spot->localPosition = position;
    spot->localRotation = facesAhead ? glm::quat(1, 0, 0, 0) : glm::quat(0, 0, 1, 0);
    return spot;
}

// Creates the start and end positions of the enemies, who come along the wall from the front or from behind.
TDBatteleSceneConfig* BuildWays(const BattleStageSlots& stage) {
    auto* config = GameObject::With<TDBatteleSceneConfig>("TDBatteleSceneConfig");
    GameObject* field = config->gameObject;
    for (int i = 0; i < PlacesOfWave; ++i) {
        const int rank = i / 3;
        const float aside = std::array{0.0f, 3.6f, -3.6f}[i % 3], row = static_cast<float>(rank);
        config->frontEnemyPosition.push_back(stage.rightBattleSlots[static_cast<size_t>(i)]);
        config->frontEnemyInitPosition.push_back(Spot(field, "frontInit", {aside, 0, Outside + 3 * row}, false));
        const float behind = std::min(Wall + 0.5f + 2 * row, config->EdgeOf(aside));
        config->behindEnemyPosition.push_back(Spot(field, "behind", {aside, 0, -behind}, true));
        config->behindEnemyInitPosition.push_back(Spot(field, "behindInit", {aside, 0, -Outside - 3 * row}, true));
    }
    for (const float aside : {5.4f, -5.4f, 2.0f, -2.0f})
        config->SummonTransforms.push_back(Spot(field, "summon", {aside, 0, -2.4f}, true));
    return config;
}

void BuildAirWall(float place) {
    auto* collider = GameObject::With<Collider>("AirWall");
    collider->shape = Collider::Shape::Box;
    collider->size = {40, 10, 1};
    collider->isTrigger = true;
    collider->pickable = false;
    collider->gameObject->localPosition = {0, 0, place};
    collider->gameObject->Add<AirWall>();
}

const SceneTemplate tdBattle("TDBattle", [] {
    auto* manager = BattleScene{.stages = 1}.Build<TDBattleManager>();
    manager->tdConfig = BuildWays(*manager->sceneConfig->GetCurStageSlot(1));
    manager->rampart = GameObject::With<Rampart>("Rampart");
    manager->rampart->order = -100;
    manager->rampart->gameObject->layer = Place::Layer;  // also seen behind the lord's chosen skills
    manager->resultWindow =
        Templates::Create<TdBattleResultWindow>("Prefabs/UI/TdBattleResultWindow", manager->bUI->gameObject);
    manager->resultWindow->StartInit();
    for (const float place : {Wall, -Wall}) BuildAirWall(place);
});

}  // namespace
