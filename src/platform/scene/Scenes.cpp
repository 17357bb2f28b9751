#include "platform/scene/Scenes.h"

#include <algorithm>
#include <iterator>
#include <map>

#include "platform/base/Log.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/GameObject.h"
#include "platform/scene/Time.h"
#include "platform/scene/WorldState.h"

namespace {

std::map<std::string, std::function<void()>, std::less<>>& SceneBuilders() {
    static std::map<std::string, std::function<void()>, std::less<>> registry;
    return registry;
}

void BuildScene(const std::string& name, Scene* target) {
    WorldState& world = CurrentWorld();
    Scene* previousTarget = world.buildTarget;
    world.buildTarget = target;
    const auto found = SceneBuilders().find(name);
    if (found == SceneBuilders().end()) {
        Log::Error("there is no scene " + name);
    } else {
        World::Build(found->second);
    }
    world.buildTarget = previousTarget;
}

// Destroys everything except kept objects, then builds the next scene. Objects that are created by hooks in between
// belong to the next scene.
void ReplaceScenes(const std::string& name) {
    WorldState& world = CurrentWorld();
    const std::vector<std::unique_ptr<Scene>> previousScenes =
        std::exchange(world.scenes, std::exchange(world.scenesToAdd, {}));
    world.scenes.insert(world.scenes.begin(), std::make_unique<Scene>());
    Scene* nextScene = world.scenes.front().get();
    world.buildTarget = nextScene;
    for (const auto& scene : previousScenes) {
        while (!scene->rootObjects.empty()) Destroy(scene->rootObjects.front());
    }
    FreeDestroyed();
    world.currentScene = name;
    Time::Resume();
    ResetIdleAnimationTime();
    Collisions::SetActiveLayers(Collisions::AllLayers);
    BuildScene(name, nextScene);
}

}  // namespace

SceneTemplate::SceneTemplate(std::string name, std::function<void()> build) {
    SceneBuilders().emplace(std::move(name), std::move(build));
}

void Scenes::Load(const std::string& name) {
    CurrentWorld().sceneToLoad = name;
}

void Scenes::Add(const std::string& name) {
    WorldState& world = CurrentWorld();
    auto& scenes = world.loading ? world.scenesToAdd : world.scenes;
    scenes.push_back(std::make_unique<Scene>());
    BuildScene(name, scenes.back().get());
}

std::shared_ptr<SceneLoading> Scenes::LoadInBackground(const std::string& name) {
    WorldState& world = CurrentWorld();
    world.loading = std::make_shared<SceneLoading>();
    world.loading->name = name;
    return world.loading;
}

bool Scenes::Exists(const std::string& name) {
    return SceneBuilders().contains(name);
}

const std::string& Scenes::Current() {
    return CurrentWorld().currentScene;
}

bool Scenes::IsCurrentEnding() {
    return !CurrentWorld().sceneToLoad.empty();
}

// Called at the start of a frame. Building a scene is fast: background loading only takes several frames so that the
// progress bar visibly moves.
void ChangeScene() {
    WorldState& world = CurrentWorld();
    if (!world.sceneToLoad.empty()) {
        // Cancels a scene that is still loading. The scenes that would be added to it are destroyed by Replace, like
        // the current ones.
        world.loading.reset();
        std::move(world.scenesToAdd.begin(), world.scenesToAdd.end(), std::back_inserter(world.scenes));
        world.scenesToAdd.clear();
        ReplaceScenes(std::exchange(world.sceneToLoad, {}));
        return;
    }
    if (!world.loading) return;
    world.loading->progress = std::min(0.9f, world.loading->progress + 0.3f);
    if (world.loading->progress < 0.9f || !world.loading->isActivationAllowed) return;
    const std::shared_ptr<SceneLoading> loading = std::exchange(world.loading, nullptr);
    ReplaceScenes(loading->name);
    loading->progress = 1;
    loading->isDone = true;
}
