#include "platform/scene/World.h"

#include <algorithm>

#include "platform/base/ReportBug.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Component.h"
#include "platform/scene/WorldState.h"

namespace {

// Components in order of creation. Components can be added and removed during the iteration; an added one is visited if
// its position hasn't been passed yet.
class OrderedComponents {
public:
    void Add(int order, Component* component) {
        const auto entry = FindFirstFrom(order);
        if (entry != m_entries.end() && entry->order == order) {
            entry->component = component;
        } else {
            m_entries.insert(entry, {order, component});
        }
    }

    void Remove(int order) {
        const auto entry = FindFirstFrom(order);
        if (entry != m_entries.end() && entry->order == order) entry->component = nullptr;
    }

    template <class Call>
    void ForEach(const char* hook, const Call& call) {
        std::erase_if(m_entries, [](const Entry& entry) { return !entry.component; });
        for (size_t i = 0; i < m_entries.size(); ++i) {
            const Entry entry = m_entries[i];
            if (!entry.component) continue;
            CallSafely(hook, [&] { call(entry.component); });
            if (m_entries[i].order != entry.order)
                i = FindFirstFrom(entry.order) - m_entries.begin();  // the hook has inserted components before this one
        }
    }

private:
    struct Entry {
        int order;
        Component* component;  // null if the component was removed during an iteration
    };
    std::vector<Entry>::iterator FindFirstFrom(int order) {
        return std::lower_bound(m_entries.begin(), m_entries.end(), order,
                                [](const Entry& entry, int value) { return entry.order < value; });
    }
    std::vector<Entry> m_entries;
};

struct ComponentLists {
    std::vector<Component*>
        componentsToCreate;               // created components whose OnCreate waits for the end of the outermost Build
    OrderedComponents componentsToStart;  // this and the next three lists only contain enabled components
    OrderedComponents stepComponents, frameComponents, animatedComponents;
    std::vector<std::function<void()>> polls;
    int buildDepth = 0;
    int lastCreationOrder = 0;
    bool isInFrame = false;
};

ComponentLists& GetComponentLists() {
    static ComponentLists instance;
    return instance;
}

}  // namespace

void FreeDestroyed() {
    std::erase_if(GetComponentLists().componentsToCreate,
                  [](const Component* component) { return component->IsDestroyed(); });
    for (GameObject* object : std::exchange(CurrentWorld().destroyed, {})) delete object;
}

WorldState& CurrentWorld() {
    static WorldState world = [] {
        WorldState initialState;
        initialState.scenes.push_back(std::make_unique<Scene>());
        initialState.buildTarget = initialState.scenes.back().get();
        return initialState;
    }();
    return world;
}

void World::AddFramePoll(std::function<void()> poll) {
    GetComponentLists().polls.push_back(std::move(poll));
}

void World::Build(const std::function<void()>& build) {
    ComponentLists& lists = GetComponentLists();
    ++lists.buildDepth;
    CallSafely("builder", build);
    if (--lists.buildDepth > 0) return;
    // Parents are created before their children, so the order of creation is also the order of the hooks.
    while (!lists.componentsToCreate.empty()) {
        const std::vector<Component*> createdComponents = std::exchange(lists.componentsToCreate, {});
        for (Component* component : createdComponents) {
            if (component->IsDestroyed()) continue;
            CallSafely("OnCreate", [&] { component->OnCreate(); });
            component->m_isCreated = true;
            if (Exists(component) && component->IsActive()) SetEnabled(component, true);
        }
    }
}

void World::OnComponentCreated(Component* component) {
    ComponentLists& lists = GetComponentLists();
    component->m_creationOrder = ++lists.lastCreationOrder;
    lists.componentsToCreate.push_back(component);
    if (lists.buildDepth == 0) Build([] {});  // outside of Build, OnCreate is called at once
}

// Adds a component to the per-frame lists that it needs, or removes it.
void World::UpdateFrameLists(Component* component, bool value) {
    ComponentLists& lists = GetComponentLists();
    const auto update = [&](OrderedComponents& list) {
        value ? list.Add(component->m_creationOrder, component) : list.Remove(component->m_creationOrder);
    };
    if (!component->m_isStarted) return update(lists.componentsToStart);
    if (component->m_frameHooks & Component::EachStep) update(lists.stepComponents);
    if (component->m_frameHooks & Component::EachFrame) update(lists.frameComponents);
    if (component->m_frameHooks & Component::Animating) update(lists.animatedComponents);
}

void World::SetEnabled(Component* component, bool value) {
    // Also for a component that isn't enabled, since it can have running coroutines, too.
    if (!value) component->StopAllRoutines();
    if (!component->m_isCreated || component->m_isEnabled == value || component->IsDestroyed()) return;
    component->m_isEnabled = value;
    UpdateFrameLists(component, value);
    if (value) {
        CallSafely("OnEnable", [&] { component->OnEnable(); });
    } else {
        CallSafely("OnDisable", [&] { component->OnDisable(); });
    }
}

std::vector<GameObject*> World::Roots() {
    const WorldState& world = CurrentWorld();
    std::vector<GameObject*> roots = world.keptObjects.rootObjects;
    for (const auto& scene : world.scenes)
        roots.insert(roots.end(), scene->rootObjects.begin(), scene->rootObjects.end());
    for (const auto& scene : world.scenesToAdd)
        roots.insert(roots.end(), scene->rootObjects.begin(), scene->rootObjects.end());
    return roots;
}

void World::Frame(float realSeconds) {
    ComponentLists& lists = GetComponentLists();
    if (std::exchange(lists.isInFrame, true)) return ReportBug("a frame within a frame");
    ChangeScene();
    AdvanceClocks(realSeconds);
    for (size_t i = 0; i < lists.polls.size(); ++i) CallSafely("poll", [&] { lists.polls[i](); });

    for (int remainingSteps = TakeDueStepCount(); remainingSteps > 0; --remainingSteps) {
        BeginStep();
        lists.stepComponents.ForEach("OnStep", [](Component* component) { component->OnStep(); });
        Collisions::DetectOverlaps();
        EndStep();
    }

    lists.componentsToStart.ForEach("OnStart", [](Component* component) {
        UpdateFrameLists(component, false);
        component->m_isStarted = true;
        UpdateFrameLists(component, true);
        component->OnStart();
    });
    // Components that are created from here on start in the next frame.
    lists.frameComponents.ForEach("OnFrame", [](Component* component) { component->OnFrame(); });
    lists.animatedComponents.ForEach("OnAnimate", [](Component* component) { component->OnAnimate(); });
    ResumeDueRoutines();
    lists.isInFrame = false;
}

// Calls OnDisable and OnDestroy of a component, each only once, even if one of them destroys the component again.
void World::DestroyComponent(Component* component) {
    if (component->IsDestroyed()) return;
    SetEnabled(component, false);
    if (std::exchange(component->m_isCreated, false)) CallSafely("OnDestroy", [&] { component->OnDestroy(); });
    component->StopAllRoutines();
    component->MarkDestroyed();
}

void World::DestroyTree(GameObject* object) {
    if (std::exchange(object->m_isBeingDestroyed, true)) return;
    // Children are destroyed first, so that their hooks can still access the parents.
    const std::vector<Component*> components = object->m_components;
    for (Component* component : components) SetEnabled(component, false);
    const std::vector<GameObject*> children = object->m_children;
    for (GameObject* child : children) {
        if (child->m_parent == object) DestroyTree(child);
    }
    for (Component* component : components) DestroyComponent(component);
    object->m_isActive = false;
    object->MarkDestroyed();
    CurrentWorld().destroyed.push_back(object);
}

void Destroy(GameObject* object) {
    if (!Exists(object)) return;
    object->RemoveFromParent();
    World::DestroyTree(object);
}

void Destroy(Component* component) {
    if (!Exists(component)) return;
    World::DestroyComponent(component);
    std::erase(component->gameObject->m_components, component);
}

void World::Quit() {
    std::vector<Component*> all = FindComponents<Component>(true);
    std::sort(all.begin(), all.end(),
              [](auto* one, auto* other) { return one->m_creationOrder < other->m_creationOrder; });
    for (Component* component : all) {
        if (Exists(component)) CallSafely("OnQuit", [&] { component->OnQuit(); });
    }
    for (GameObject* root : Roots()) Destroy(root);
    FreeDestroyed();
    // Returns to the state at the start of the program.
    WorldState& world = CurrentWorld();
    world.currentScene.clear();
    world.sceneToLoad.clear();
    world.loading.reset();
    GetComponentLists().polls.clear();
    ResetClocks();
    Collisions::SetActiveLayers(Collisions::AllLayers);
}
