#pragma once
#include "battle/flow/BattleManager.h"

// Builds the common parts of all battle scenes: cameras, positions, clock and interface. Each mode adds its manager,
// which starts when the scene is complete:
//
//     static const SceneTemplate arena("ArenaBattle", [] { BattleScene{.stages = 1}.Build<ArenaBattleManager>(); });
struct BattleScene {
    int stages = 3;
    bool isTimed = true;

    template <class Manager>
    Manager* Build() const {
        BattleSceneConfig* config = BuildField();
        BattleUI* ui = BuildInterface();
        auto* manager = GameObject::CreateWith<Manager>("BattleManager");
        manager->sceneConfig = config;
        manager->bUI = ui;
        return manager;
    }

    // Name of the scenery behind a battle. Falls back to a mountain pass if the client doesn't have the configured one.
    static std::string SceneryOf(const BattleConfig& config);

private:
    BattleSceneConfig* BuildField() const;
    static BattleUI* BuildInterface();
};
