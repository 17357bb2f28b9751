#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/scene/Scenes.h"
#include "platform/scene/World.h"

// The inside of the world, shared by the files of this folder alone.
struct Scene {
    std::vector<GameObject*> roots;
};

struct LoadedWorld {
    Scene kept;                                  // objects that survive scene changes
    std::vector<std::unique_ptr<Scene>> scenes;  // the current one, then those added to it
    std::vector<std::unique_ptr<Scene>> coming;  // added while another waits for its activation
    Scene* building = nullptr;                   // where new roots go
    std::string current;

    std::string toLoad;  // asked for in this frame
    std::shared_ptr<SceneLoading> loading;

    std::vector<GameObject*> destroyed;  // kept readable until the scene is left
};

LoadedWorld& Loaded();

// The steps that World::Frame calls.
void StepRoutines();
void AdvanceClocks(float realSeconds);  // and says how many fixed steps are due
void ClocksEnterScene();
int DueSteps();
void BeginStep();
void EndStep();
void ChangeScene();
void BuryDestroyed();  // frees what was destroyed; nothing of the scene may be in use
