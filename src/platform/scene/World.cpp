#include "platform/scene/World.h"

#include "platform/scene/Component.h"
#include "platform/scene/Loaded.h"
#include "platform/scene/Touching.h"

namespace {

struct Lists {
    std::vector<Component*> toCreate;  // built, waiting for the end of the outermost builder
    std::vector<Component*> toStart;
    std::vector<Component*> all;  // in order of creation; destroyed ones leave at the end of a frame
    std::vector<std::function<void()>> polls;
    int building = 0;
    bool anyDestroyed = false;
};

Lists& lists() {
    static Lists instance;
    return instance;
}

}  // namespace

void BuryDestroyed() {
    Lists& state = lists();
    const auto gone = [](const Component* component) { return !component || component->IsGone(); };
    std::erase_if(state.all, gone);
    std::erase_if(state.toStart, gone);
    std::erase_if(state.toCreate, gone);
    state.anyDestroyed = false;
    for (GameObject* object : std::exchange(Loaded().destroyed, {})) delete object;
}

LoadedWorld& Loaded() {
    static LoadedWorld world = [] {
        LoadedWorld first;
        first.scenes.push_back(std::make_unique<Scene>());
        first.building = first.scenes.back().get();
        return first;
    }();
    return world;
}

void World::AddPoll(std::function<void()> poll) {
    lists().polls.push_back(std::move(poll));
}

void World::Build(const std::function<void()>& build) {
    Lists& state = lists();
    ++state.building;
    Guarded("builder", build);
    if (--state.building > 0) return;
    // Parents were made before what lies below them, so the order of creation is the order of the hooks.
    while (!state.toCreate.empty()) {
        const std::vector<Component*> created = std::exchange(state.toCreate, {});
        for (Component* component : created) {
            if (component->IsGone()) continue;
            Guarded("OnCreate", [&] { component->OnCreate(); });
            component->m_created = true;
            if (Exists(component) && component->IsActive()) SetEnabled(component, true);
        }
    }
}

void World::Created(Component* component) {
    Lists& state = lists();
    state.all.push_back(component);
    state.toStart.push_back(component);
    state.toCreate.push_back(component);
    if (state.building == 0) Build([] {});  // no builder to wait for
}

void World::SetEnabled(Component* component, bool value) {
    if (!value) EndRoutinesOf(component);  // also what its creation hook has just started
    if (!component->m_created || component->m_enabled == value || component->IsGone()) return;
    component->m_enabled = value;
    if (value) {
        Guarded("OnEnable", [&] { component->OnEnable(); });
    } else {
        Guarded("OnDisable", [&] { component->OnDisable(); });
    }
}

std::vector<GameObject*> World::Roots() {
    const LoadedWorld& world = Loaded();
    std::vector<GameObject*> roots = world.kept.roots;
    for (const auto& scene : world.scenes) roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
    for (const auto& scene : world.coming) roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
    return roots;
}

void World::Frame(float realSeconds) {
    Lists& state = lists();
    AdvanceClocks(realSeconds);
    for (size_t i = 0; i < state.polls.size(); ++i) Guarded("poll", [&] { state.polls[i](); });

    // What is made on the way joins in with the next frame.
    const auto forAll = [&](unsigned hook, const char* name, void (*call)(Component*)) {
        const size_t count = state.all.size();
        for (size_t i = 0; i < count; ++i) {
            Component* component = state.all[i];
            if ((component->m_hooks & hook) && component->m_started && component->m_enabled) {
                Guarded(name, [&] { call(component); });
            }
        }
    };

    for (int due = DueSteps(); due > 0; --due) {
        BeginStep();
        forAll(Component::EachStep, "OnStep", [](Component* component) { component->OnStep(); });
        Touching::Step();
        EndStep();
    }

    for (size_t i = 0; i < state.toStart.size(); ++i) {
        Component* component = state.toStart[i];
        if (!component || component->IsGone() || !component->m_enabled) continue;
        state.toStart[i] = nullptr;
        component->m_started = true;
        Guarded("OnStart", [&] { component->OnStart(); });
    }
    std::erase_if(state.toStart, [](const Component* component) { return !component || component->IsGone(); });

    forAll(Component::EachFrame, "OnFrame", [](Component* component) { component->OnFrame(); });
    forAll(Component::Animating, "OnAnimate", [](Component* component) { component->OnAnimate(); });
    StepRoutines();
    if (state.anyDestroyed) {
        state.anyDestroyed = false;
        std::erase_if(state.all, [](const Component* component) { return component->IsGone(); });
    }
    ChangeScene();
}

// Runs the last hooks of a component. They may ask for its end again.
void World::End(Component* component) {
    if (component->IsGone()) return;
    SetEnabled(component, false);
    if (std::exchange(component->m_created, false)) Guarded("OnDestroy", [&] { component->OnDestroy(); });
    EndRoutinesOf(component);
    component->MarkGone();
    lists().anyDestroyed = true;
}

void World::DestroyTree(GameObject* object) {
    if (std::exchange(object->m_ending, true)) return;
    // Children end before what they hang below is gone, so their hooks still find it.
    const std::vector<Component*> components = object->m_components;
    for (Component* component : components) SetEnabled(component, false);
    const std::vector<GameObject*> children = object->m_children;
    for (GameObject* child : children) {
        if (child->m_parent == object) DestroyTree(child);
    }
    for (Component* component : components) End(component);
    object->m_active = false;
    object->MarkGone();
    Loaded().destroyed.push_back(object);
}

void Destroy(GameObject* object) {
    if (!Exists(object)) return;
    object->Unlink();
    World::DestroyTree(object);
}

void Destroy(Component* component) {
    if (!Exists(component)) return;
    World::End(component);
    std::erase(component->gameObject->m_components, component);
}

void World::Quit() {
    Lists& state = lists();
    const std::vector<Component*> all = state.all;
    for (Component* component : all) {
        if (Exists(component)) Guarded("OnQuit", [&] { component->OnQuit(); });
    }
    for (GameObject* root : Roots()) Destroy(root);
    BuryDestroyed();
}
