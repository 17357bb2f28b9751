/*
 * Builds a battle scene in code: stages in a row along the z axis, a camera rig with one offset
 * per stage, and the interface. BuildField creates the objects of the field and stores their
 * positions in a BattleSceneConfig, where GetCurStageSlot finds them by stage number. Those
 * numbers start at 1, while the builders count from 0. The two templates at the end use all this
 * for battles with three stages and add objects for ambushes and loot.
 */
#include "battle/flow/BattleScene.h"

#include "battle/flow/AmbushManager.h"
#include "battle/flow/BattleCamera.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/flow/BattleTimeManager.h"
#include "battle/loot/NormalLootManager.h"
#include "battle/ui/BattleUI.h"
#include "config/battle/BattleConfig.h"
#include "platform/base/Log.h"
#include "platform/field/BodyLayout.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"
#include "platform/ui/Tween.h"
#include "platform/ui/UIRoot.h"

namespace {

// Distance between two stages in metres, along the z axis. On the screen, the player's side is on the left.
constexpr float StageDistance = 28;
constexpr float RunInDistance = 18;   // metres that fighters run from outside the visible area to their positions
constexpr int PositionsPerSide = 12;  // positions for each side: a squad of ten, its lord and one summon
constexpr glm::vec3 CameraPosition{24, 6.5f, 0};
constexpr glm::vec3 CameraRotation{8.7f, -90, 0};

// The constructor takes w first, so the second value is a half turn about the y axis and faces -z.
const glm::quat FacingForward(1, 0, 0, 0), FacingBackward(0, 0, 1, 0);

GameObject* AddObject(GameObject* parent, const char* name, glm::vec3 position, const glm::quat& rotation) {
    GameObject* object = GameObject::Create(name, parent);
    object->localPosition = position;
    object->localRotation = rotation;
    return object;
}

// Position in the squad: rows of three, with the middle fighter a step ahead.
glm::vec3 SquadPosition(int index) {
    // Each pair is x and z, and a lower z is closer to the enemy. Index 4, for example, is in row
    // 1 and takes {3.4, 5}, which gives x = 3.4 and z = 5 + 4.2 = 9.2.
    constexpr glm::vec2 rowPositions[] = {{0, 4}, {3.4f, 5}, {-3.4f, 5}};
    const glm::vec2 rowPosition = rowPositions[index % 3];
    const int rowIndex = index / 3;
    return {rowPosition.x, 0, rowPosition.y + 4.2f * static_cast<float>(rowIndex)};
}

// Positions are relative to the stage object, so each stage has the same layout, shifted by
// StageDistance. The start and battle lists are filled in step: the same index means the same
// place in the squad.
BattleStageSlots BuildStageSlots(GameObject* field, int stageIndex) {
    GameObject* stage =
        AddObject(field, "Stage", {0, 0, StageDistance * static_cast<float>(stageIndex)}, FacingForward);
    BattleStageSlots slots;
    for (int i = 0; i < PositionsPerSide; ++i) {
        // The left side mirrors the right one in z. At index 0, the right fighter starts at z = 22
        // and runs to 4, the left one starts at -22 and runs to -4.
        const glm::vec3 rightPosition = SquadPosition(i), leftPosition = rightPosition * glm::vec3(1, 1, -1),
                        runInOffset(0, 0, RunInDistance);
        slots.leftInitSlots.push_back(AddObject(stage, "leftInit", leftPosition - runInOffset, FacingForward));
        slots.leftBattleSlots.push_back(AddObject(stage, "left", leftPosition, FacingForward));
        slots.rightInitSlots.push_back(AddObject(stage, "rightInit", rightPosition + runInOffset, FacingBackward));
        slots.rightBattleSlots.push_back(AddObject(stage, "right", rightPosition, FacingBackward));
    }
    // Ambushers appear behind the player's squad, two on each side.
    for (const glm::vec2 ambushPosition : {glm::vec2(6, -9), {-6, -9}, {6, -13}, {-6, -13}})
        slots.rightAmbushSlots.push_back(
            AddObject(stage, "ambush", {ambushPosition.x, 0, ambushPosition.y}, FacingForward));
    slots.leftEffectStartSlot = AddObject(stage, "leftEffect", {0, 0, -16}, FacingForward);
    slots.rightEffectStartSlot = AddObject(stage, "rightEffect", {0, 0, 16}, FacingBackward);
    return slots;
}

void BuildCamera(int stages) {
    auto* cameraRig = GameObject::CreateWith<BattleCamerMove>("CameraRig");
    cameraRig->move = cameraRig->gameObject->Add<TweenPosition>();
    cameraRig->move->usesUnscaledTime = false;
    // These offsets must match the z of the stages in BuildStageSlots: 0, 28 and 56 for three
    // stages.
    for (int i = 0; i < stages; ++i) cameraRig->zOffsetList.push_back(StageDistance * static_cast<float>(i));
    GameObject* camera = GameObject::CreateWith<Camera>("Main Camera", cameraRig->gameObject)->gameObject;
    camera->localPosition = CameraPosition;
    // The constant is in degrees, like cameraInitRot, but glm builds the quaternion from radians.
    camera->localRotation = glm::quat(glm::radians(CameraRotation));
    camera->Add<TweenRotation>();  // for shakes; created before the health bars, so that they follow in the same frame
    auto* critShake = camera->Add<CritShake>();
    critShake->shakeEffect = camera->Add<CameraShakeEffect>();
    critShake->shakeEffect->shakeAmount = {0.25f, 0.25f, 0.5f};
    critShake->shakeEffect->shakeTime = 0.3f;
}

}  // namespace

BattleSceneConfig* BattleScene::BuildField() const {
    auto* config = GameObject::CreateWith<BattleSceneConfig>("BattleSceneConfig");
    GameObject* field = config->gameObject;
    config->cameraInitRot = CameraRotation;
    config->chooseTargetTrans = AddObject(field, "ground", {}, FacingForward);
    config->battlePostiveDirection = AddObject(field, "positive", {}, FacingForward);
    config->battleNegativeDirection = AddObject(field, "negative", {}, FacingBackward);
    // Without a time limit the pointer stays null, so code that uses it must check.
    if (isTimed) config->battleTimeManager = GameObject::CreateWith<BattleTimeManager>("clock", field);
    for (int i = 0; i < stages; ++i) config->stageSlotList.push_back(BuildStageSlots(field, i));
    BuildCamera(stages);
    GameObject::CreateWith<BodyLayout>("BodyLayout");
    return config;
}

BattleUI* BattleScene::BuildInterface() {
    GameObject* root = UIRoot::Create()->gameObject;
    for (const char* templatePath : {"Prefabs/UI/GuideViewManager", "Prefabs/UI/SkillToolTip"})
        Templates::Create(templatePath, root);
    return Templates::Create<BattleUI>("Prefabs/UI/BattleUI", root);
}

std::string BattleScene::SceneryOf(const BattleConfig& config) {
    if (Scenes::Exists(config.sceneBg)) return config.sceneBg;
    Log::Warning("battle " + std::to_string(config.typeID) + " has an unknown sceneBg: " + config.sceneBg);
    return "BattleBg1";
}

const BattleStageSlots* BattleSceneConfig::GetCurStageSlot(int curStage) const {
    // Stage 0, before the first one, becomes -1 and wraps to the largest size_t, so the one
    // comparison below rejects it as well as numbers past the end.
    const auto index = static_cast<size_t>(curStage - 1);
    return index < stageSlotList.size() ? &stageSlotList[index] : nullptr;
}

// Builds the scene of a battle with several stages, which can have ambushes.
static void BuildMultiStageBattle(int stages) {
    // Must come first: the guide below is attached to the interface that Build stores in the
    // manager.
    auto* manager = BattleScene{.stages = stages}.Build<BattleManager>();
    GameObject::CreateWith<AmbushManager>("AmbushManager");
    GameObject::CreateWith<NormalLootManager>("LootManager")->stageLootPercent = {0.25f, 0.3f};
    Templates::Create("Prefabs/UI/AmbushGuide", manager->bUI->gameObject)->localPosition = {0, 190, 0};
}

static const SceneTemplate battle("Battle", [] { BuildMultiStageBattle(3); });
static const SceneTemplate bossBattle("BossBattle", [] { BuildMultiStageBattle(3); });
