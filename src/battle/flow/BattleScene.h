#pragma once
#include "battle/flow/BattleManager.h"

// What all battle scenes have in common: cameras, places to stand, the clock, the interface. A mode adds its manager,
// which begins when all of it stands:
//
//     static const SceneTemplate arena("ArenaBattle", [] { BattleScene{.stages = 1}.Build<ArenaBattleManager>(); });
struct BattleScene {
    int stages = 3;
    bool isTimed = true;

    template <class Manager>
    Manager* Build() const {
        BattleSceneConfig* config = BuildField();
        BattleUI* ui = BuildInterface();
        auto* manager = GameObject::With<Manager>("BattleManager");
        manager->sceneConfig = config;
        manager->bUI = ui;
        return manager;
    }

    // The scene painted behind a battle. Falls back to a mountain pass if the row names one that this client lacks.
    static std::string PlaceOf(const BattleConfig& config);

private:
    BattleSceneConfig* BuildField() const;
    static BattleUI* BuildInterface();
};
