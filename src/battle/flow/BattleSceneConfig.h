#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class BattleTimeManager;

// The layers that all battle scenes share. Cameras draw them, taps pick on those in force.
struct BattleLayer {
    static constexpr int Normal = 0;       // fighters
    static constexpr int LordSpecial = 8;  // who may be chosen, and the lord in his special scene
    static constexpr int EasyTouch = 9;    // loot and whatever else a tap picks in a fight
    static constexpr int Ui = 5;           // the displays over the heads
};

// Where the fighters of one stage are created and where they stand to fight; the index is their place in the squad.
struct BattleStageSlots {
    std::vector<GameObject*> leftInitSlots;  // only those of the first stage are used
    std::vector<GameObject*> leftBattleSlots;
    std::vector<GameObject*> rightInitSlots;
    std::vector<GameObject*> rightBattleSlots;
    std::vector<GameObject*> rightAmbushSlots;
    GameObject* leftEffectStartSlot = nullptr;  // of effects across the whole screen
    GameObject* rightEffectStartSlot = nullptr;
};

// What a battle scene sets for its battle.
class BattleSceneConfig : public Component {
public:
    int normalLayer = BattleLayer::Normal;
    int lordSpecialLayer = BattleLayer::LordSpecial;
    int easyTouchLayer = BattleLayer::EasyTouch;
    int uiLayer = BattleLayer::Ui;
    std::string battleAudioGroupName = "battleBGM";
    GameObject* chooseTargetTrans = nullptr;       // on the ground, upright
    GameObject* battlePostiveDirection = nullptr;  // the way the player's side faces: +z
    GameObject* battleNegativeDirection = nullptr;
    glm::vec3 bossNormalScale{1.5f}, bossSkillScale{1.8f};
    glm::vec3 fighterNormalScale{1}, fighterSkillScale{1.25f};
    glm::vec3 cameraInitRot{0};                      // degrees
    BattleTimeManager* battleTimeManager = nullptr;  // none: no time limit
    std::vector<BattleStageSlots> stageSlotList;

    const BattleStageSlots* GetCurStageSlot(int curStage) const;  // from 1; null beyond the last
};
