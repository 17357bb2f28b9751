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

std::map<std::string, std::function<void()>, std::less<>>& Registry() {
    static std::map<std::string, std::function<void()>, std::less<>> registry;
    return registry;
}

void BuildScene(const std::string& name, Scene* into) {
    WorldState& world = CurrentWorld();
    Scene* before = world.building;
    world.building = into;
    const auto found = Registry().find(name);
    if (found == Registry().end()) {
        Log::Error("there is no scene " + name);
    } else {
        World::Build(found->second);
    }
    world.building = before;
}

// Destroys everything except kept objects, then builds the next scene. Objects that are created by hooks in between
// belong to the next scene.
void Replace(const std::string& name) {
    WorldState& world = CurrentWorld();
    const std::vector<std::unique_ptr<Scene>> left = std::exchange(world.scenes, std::exchange(world.coming, {}));
    world.scenes.insert(world.scenes.begin(), std::make_unique<Scene>());
    Scene* next = world.scenes.front().get();
    world.building = next;
    for (const auto& scene : left) {
        while (!scene->roots.empty()) Destroy(scene->roots.front());
    }
    FreeDestroyed();
    world.current = name;
    Time::Resume();
    ClocksEnterScene();
    Collisions::SetLayers(Collisions::AllLayers);
    BuildScene(name, next);
}

}  // namespace

SceneTemplate::SceneTemplate(std::string name, std::function<void()> build) {
    Registry().emplace(std::move(name), std::move(build));
}

void Scenes::Load(const std::string& name) {
    CurrentWorld().toLoad = name;
}

void Scenes::Add(const std::string& name) {
    WorldState& world = CurrentWorld();
    auto& list = world.loading ? world.coming : world.scenes;
    list.push_back(std::make_unique<Scene>());
    BuildScene(name, list.back().get());
}

std::shared_ptr<SceneLoading> Scenes::LoadInBackground(const std::string& name) {
    WorldState& world = CurrentWorld();
    world.loading = std::make_shared<SceneLoading>();
    world.loading->name = name;
    return world.loading;
}

bool Scenes::Exists(const std::string& name) {
    return Registry().contains(name);
}

const std::string& Scenes::Current() {
    return CurrentWorld().current;
}

// Called at the start of a frame. Building a scene is fast: background loading only takes several frames so that the
// progress bar visibly moves.
void ChangeScene() {
    WorldState& world = CurrentWorld();
    if (!world.toLoad.empty()) {
        // Cancels a scene that is still loading. The scenes that would be added to it are destroyed by Replace, like
        // the current ones.
        world.loading.reset();
        std::move(world.coming.begin(), world.coming.end(), std::back_inserter(world.scenes));
        world.coming.clear();
        Replace(std::exchange(world.toLoad, {}));
        return;
    }
    if (!world.loading) return;
    world.loading->progress = std::min(0.9f, world.loading->progress + 0.3f);
    if (world.loading->progress < 0.9f || !world.loading->allowed) return;
    const std::shared_ptr<SceneLoading> loading = std::exchange(world.loading, nullptr);
    Replace(loading->name);
    loading->progress = 1;
    loading->done = true;
}
