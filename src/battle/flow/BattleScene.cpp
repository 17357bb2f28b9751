#include "battle/flow/BattleScene.h"

#include "battle/flow/AmbushManager.h"
#include "battle/flow/BattleCamera.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/flow/BattleTimeManager.h"
#include "battle/loot/NormalLootManager.h"
#include "battle/ui/BattleUI.h"
#include "config/battle/BattleConfig.h"
#include "platform/base/Log.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"
#include "platform/ui/Tween.h"
#include "platform/ui/UIRoot.h"

namespace {

// Distance between two stages in metres, along the z axis. On the screen, the player's side is on the left.
constexpr float StageWay = 28;
constexpr float RunIn = 18;  // metres that fighters run from outside the visible area to their positions
constexpr int Places = 12;   // positions for each side: a squad of ten, its lord and one summon
constexpr glm::vec3 CameraPlace{24, 6.5f, 0};
constexpr glm::vec3 CameraTurn{8.7f, -90, 0};

const glm::quat Ahead(1, 0, 0, 0), Back(0, 0, 1, 0);

GameObject* Place(GameObject* parent, const char* name, glm::vec3 position, const glm::quat& rotation) {
    GameObject* place = GameObject::Create(name, parent);
    place->localPosition = position;
    place->localRotation = rotation;
    return place;
}

// Position in the squad: rows of three, with the middle fighter a step ahead.
glm::vec3 InSquad(int index) {
    constexpr glm::vec2 row[] = {{0, 4}, {3.4f, 5}, {-3.4f, 5}};
    const glm::vec2 place = row[index % 3];
    const int rank = index / 3;
    return {place.x, 0, place.y + 4.2f * static_cast<float>(rank)};
}

BattleStageSlots BuildStage(GameObject* field, int number) {
    GameObject* stage = Place(field, "Stage", {0, 0, StageWay * static_cast<float>(number)}, Ahead);
    BattleStageSlots slots;
    for (int i = 0; i < Places; ++i) {
        const glm::vec3 right = InSquad(i), left = right * glm::vec3(1, 1, -1), away(0, 0, RunIn);
        slots.leftInitSlots.push_back(Place(stage, "leftInit", left - away, Ahead));
        slots.leftBattleSlots.push_back(Place(stage, "left", left, Ahead));
        slots.rightInitSlots.push_back(Place(stage, "rightInit", right + away, Back));
        slots.rightBattleSlots.push_back(Place(stage, "right", right, Back));
    }
    // Ambushers appear behind the player's squad, two on each side.
    for (const glm::vec2 place : {glm::vec2(6, -9), {-6, -9}, {6, -13}, {-6, -13}})
        slots.rightAmbushSlots.push_back(Place(stage, "ambush", {place.x, 0, place.y}, Ahead));
    slots.leftEffectStartSlot = Place(stage, "leftEffect", {0, 0, -16}, Ahead);
    slots.rightEffectStartSlot = Place(stage, "rightEffect", {0, 0, 16}, Back);
    return slots;
}

void BuildCamera(int stages) {
    auto* rig = GameObject::With<BattleCamerMove>("CameraRig");
    rig->move = rig->gameObject->Add<TweenPosition>();
    rig->move->unscaled = false;
    for (int i = 0; i < stages; ++i) rig->zOffsetList.push_back(StageWay * static_cast<float>(i));
    GameObject* camera = GameObject::With<Camera>("Main Camera", rig->gameObject)->gameObject;
    camera->localPosition = CameraPlace;
    camera->localRotation = glm::quat(glm::radians(CameraTurn));
    auto* crit = camera->Add<CritShake>();
    crit->shakeEffect = camera->Add<CameraShakeEffect>();
    crit->shakeEffect->shakeAmount = {0.25f, 0.25f, 0.5f};
    crit->shakeEffect->shakeTime = 0.3f;
}

}  // namespace

BattleSceneConfig* BattleScene::BuildField() const {
    auto* config = GameObject::With<BattleSceneConfig>("BattleSceneConfig");
    GameObject* field = config->gameObject;
    config->cameraInitRot = CameraTurn;
    config->chooseTargetTrans = Place(field, "ground", {}, Ahead);
    config->battlePostiveDirection = Place(field, "positive", {}, Ahead);
    config->battleNegativeDirection = Place(field, "negative", {}, Back);
    if (isTimed) config->battleTimeManager = GameObject::With<BattleTimeManager>("clock", field);
    for (int i = 0; i < stages; ++i) config->stageSlotList.push_back(BuildStage(field, i));
    BuildCamera(stages);
    return config;
}

BattleUI* BattleScene::BuildInterface() {
    GameObject* root = UIRoot::Create()->gameObject;
    for (const char* view : {"Prefabs/UI/GuideViewManager", "Prefabs/UI/SkillToolTip"}) Templates::Create(view, root);
    return Templates::Create<BattleUI>("Prefabs/UI/BattleUI", root);
}

std::string BattleScene::PlaceOf(const BattleConfig& config) {
    if (Scenes::Exists(config.sceneBg)) return config.sceneBg;
    Log::Warning("battle " + std::to_string(config.typeID) + " has an unknown sceneBg: " + config.sceneBg);
    return "BattleBg1";
}

const BattleStageSlots* BattleSceneConfig::GetCurStageSlot(int curStage) const {
    const auto index = static_cast<size_t>(curStage - 1);
    return index < stageSlotList.size() ? &stageSlotList[index] : nullptr;
}

// Builds the scene of a battle with several stages, which can have ambushes.
static void BuildStageBattle(int stages) {
    auto* manager = BattleScene{.stages = stages}.Build<BattleManager>();
    GameObject::With<AmbushManager>("AmbushManager");
    GameObject::With<NormalLootManager>("LootManager")->stageLootPercent = {0.25f, 0.3f};
    Templates::Create("Prefabs/UI/AmbushGuide", manager->bUI->gameObject)->localPosition = {0, 190, 0};
}

static const SceneTemplate battle("Battle", [] { BuildStageBattle(3); });
static const SceneTemplate bossBattle("BossBattle", [] { BuildStageBattle(3); });
