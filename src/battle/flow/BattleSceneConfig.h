#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class BattleTimeManager;

// Layers of battle scenes, for cameras and for picking.
struct BattleLayer {
    static constexpr int Normal = 0;          // layer of the fighters
    static constexpr int CloseUp = 8;         // layer of the lord in close-ups, and of fighters that he can target
    static constexpr int Loot = 9;            // layer of loot and other objects that can be tapped during a fight
    static constexpr int FighterOverlay = 5;  // layer of health bars and numbers above fighters
};

// The start and fighting positions for one stage, by index in the squad. Left is the player's side.
struct BattleStageSlots {
    std::vector<GameObject*> leftInitSlots;  // start positions, only used in the first stage
    std::vector<GameObject*> leftBattleSlots;
    std::vector<GameObject*> rightInitSlots;
    std::vector<GameObject*> rightBattleSlots;
    std::vector<GameObject*> rightAmbushSlots;
    GameObject* leftEffectStartSlot = nullptr;  // start point of full-screen effects
    GameObject* rightEffectStartSlot = nullptr;
};

// Objects and settings of a battle scene.
class BattleSceneConfig : public Component {
public:
    int normalLayer = BattleLayer::Normal;
    int lordSpecialLayer = BattleLayer::CloseUp;
    int easyTouchLayer = BattleLayer::Loot;
    int uiLayer = BattleLayer::FighterOverlay;
    std::string battleAudioGroupName = "battleBGM";
    GameObject* chooseTargetTrans = nullptr;       // plane of the ground, on which the player chooses targets
    GameObject* battlePostiveDirection = nullptr;  // forward direction of the player's side: +z
    GameObject* battleNegativeDirection = nullptr;
    glm::vec3 bossNormalScale{1.5f}, bossSkillScale{1.8f};
    glm::vec3 fighterNormalScale{1}, fighterSkillScale{1.25f};
    glm::vec3 cameraInitRot{0};                      // in degrees
    BattleTimeManager* battleTimeManager = nullptr;  // null: no time limit
    std::vector<BattleStageSlots> stageSlotList;

    const BattleStageSlots* GetCurStageSlot(int curStage) const;  // null for an unknown stage; the first stage is 1
};
