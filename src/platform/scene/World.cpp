#include "platform/scene/World.h"

#include <algorithm>

#include "platform/base/ReportBug.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Component.h"
#include "platform/scene/WorldState.h"

namespace {

// Components in order of creation. Components can be added and removed during the iteration; an added one is visited if
// its position hasn't been passed yet.
class Ordered {
public:
    void Add(int order, Component* component) {
        const auto at = From(order);
        if (at != m_entries.end() && at->order == order) {
            at->component = component;
        } else {
            m_entries.insert(at, {order, component});
        }
    }

    void Remove(int order) {
        const auto at = From(order);
        if (at != m_entries.end() && at->order == order) at->component = nullptr;
    }

    template <class Call>
    void ForEach(const char* hook, const Call& call) {
        std::erase_if(m_entries, [](const Entry& entry) { return !entry.component; });
        for (size_t i = 0; i < m_entries.size(); ++i) {
            const Entry entry = m_entries[i];
            if (!entry.component) continue;
            Guarded(hook, [&] { call(entry.component); });
            if (m_entries[i].order != entry.order)
                i = From(entry.order) - m_entries.begin();  // the hook has inserted components before this one
        }
    }

private:
    struct Entry {
        int order;
        Component* component;  // null if the component was removed during an iteration
    };
    std::vector<Entry>::iterator From(int order) {
        return std::lower_bound(m_entries.begin(), m_entries.end(), order,
                                [](const Entry& entry, int value) { return entry.order < value; });
    }
    std::vector<Entry> m_entries;
};

struct Lists {
    std::vector<Component*> toCreate;  // created components whose OnCreate waits for the end of the outermost Build
    Ordered toStart;                   // this list and those below only contain enabled components
    Ordered stepping, framing, animating;
    std::vector<std::function<void()>> polls;
    int building = 0;
    int lastOrder = 0;
    bool inFrame = false;
};

Lists& lists() {
    static Lists instance;
    return instance;
}

}  // namespace

void FreeDestroyed() {
    std::erase_if(lists().toCreate, [](const Component* component) { return component->IsGone(); });
    for (GameObject* object : std::exchange(CurrentWorld().destroyed, {})) delete object;
}

WorldState& CurrentWorld() {
    static WorldState world = [] {
        WorldState first;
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
    // Parents are created before their children, so the order of creation is also the order of the hooks.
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
    component->m_order = ++state.lastOrder;
    state.toCreate.push_back(component);
    if (state.building == 0) Build([] {});  // outside of Build, OnCreate is called at once
}

// Adds a component to the per-frame lists that it needs, or removes it.
void World::List(Component* component, bool value) {
    Lists& state = lists();
    const auto bring = [&](Ordered& list) {
        value ? list.Add(component->m_order, component) : list.Remove(component->m_order);
    };
    if (!component->m_started) return bring(state.toStart);
    if (component->m_hooks & Component::EachStep) bring(state.stepping);
    if (component->m_hooks & Component::EachFrame) bring(state.framing);
    if (component->m_hooks & Component::Animating) bring(state.animating);
}

void World::SetEnabled(Component* component, bool value) {
    // Done before the check below, since a component that was never enabled can have running coroutines, too.
    if (!value) component->StopAllRoutines();
    if (!component->m_created || component->m_enabled == value || component->IsGone()) return;
    component->m_enabled = value;
    List(component, value);
    if (value) {
        Guarded("OnEnable", [&] { component->OnEnable(); });
    } else {
        Guarded("OnDisable", [&] { component->OnDisable(); });
    }
}

std::vector<GameObject*> World::Roots() {
    const WorldState& world = CurrentWorld();
    std::vector<GameObject*> roots = world.kept.roots;
    for (const auto& scene : world.scenes) roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
    for (const auto& scene : world.coming) roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
    return roots;
}

void World::Frame(float realSeconds) {
    Lists& state = lists();
    if (std::exchange(state.inFrame, true)) return ReportBug("a frame within a frame");
    ChangeScene();
    AdvanceClocks(realSeconds);
    for (size_t i = 0; i < state.polls.size(); ++i) Guarded("poll", [&] { state.polls[i](); });

    for (int due = DueSteps(); due > 0; --due) {
        BeginStep();
        state.stepping.ForEach("OnStep", [](Component* component) { component->OnStep(); });
        Collisions::Step();
        EndStep();
    }

    state.toStart.ForEach("OnStart", [](Component* component) {
        List(component, false);
        component->m_started = true;
        List(component, true);
        component->OnStart();
    });
    // Components that are created from here on start in the next frame.
    state.framing.ForEach("OnFrame", [](Component* component) { component->OnFrame(); });
    state.animating.ForEach("OnAnimate", [](Component* component) { component->OnAnimate(); });
    StepRoutines();
    state.inFrame = false;
}

// Calls OnDisable and OnDestroy of a component, each only once, even if one of them destroys the component again.
void World::End(Component* component) {
    if (component->IsGone()) return;
    SetEnabled(component, false);
    if (std::exchange(component->m_created, false)) Guarded("OnDestroy", [&] { component->OnDestroy(); });
    component->StopAllRoutines();
    component->MarkGone();
}

void World::DestroyTree(GameObject* object) {
    if (std::exchange(object->m_ending, true)) return;
    // Children are destroyed first, so that their hooks can still access the parents.
    const std::vector<Component*> components = object->m_components;
    for (Component* component : components) SetEnabled(component, false);
    const std::vector<GameObject*> children = object->m_children;
    for (GameObject* child : children) {
        if (child->m_parent == object) DestroyTree(child);
    }
    for (Component* component : components) End(component);
    object->m_active = false;
    object->MarkGone();
    CurrentWorld().destroyed.push_back(object);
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
    std::vector<Component*> all = FindComponents<Component>(true);
    std::sort(all.begin(), all.end(), [](auto* one, auto* other) { return one->m_order < other->m_order; });
    for (Component* component : all) {
        if (Exists(component)) Guarded("OnQuit", [&] { component->OnQuit(); });
    }
    for (GameObject* root : Roots()) Destroy(root);
    FreeDestroyed();
    // Returns to the state at the start of the program.
    WorldState& world = CurrentWorld();
    world.current.clear();
    world.toLoad.clear();
    world.loading.reset();
    lists().polls.clear();
    ResetClocks();
    Collisions::SetLayers(Collisions::AllLayers);
}
