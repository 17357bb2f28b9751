#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/scene/Scenes.h"
#include "platform/scene/World.h"

// The internal state of all scenes and objects. Only files in this folder may include this header.
struct Scene {
    std::vector<GameObject*> rootObjects;
};

struct WorldState {
    Scene keptObjects;                                // roots that survive scene changes
    std::vector<std::unique_ptr<Scene>> scenes;       // the current scene and scenes that were added to it
    std::vector<std::unique_ptr<Scene>> scenesToAdd;  // scenes to add to the scene that is still loading
    Scene* buildTarget = nullptr;                     // scene of newly created roots
    std::string currentScene;

    std::string sceneToLoad;  // name of the scene to load in the next frame
    std::shared_ptr<SceneLoading> loading;

    std::vector<GameObject*> destroyed;  // destroyed objects, whose memory is freed when the scene is left
};

WorldState& CurrentWorld();

// The phases of World::Frame.
void ResumeDueRoutines();
void AdvanceClocks(float realSeconds);  // also computes the number of fixed steps
void ResetIdleAnimationTime();
void ResetClocks();
int TakeDueStepCount();
void BeginStep();
void EndStep();
void ChangeScene();
void FreeDestroyed();  // frees destroyed objects; must not be called while code of the scene is running
