#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

class Component;
class GameObject;

// All loaded scenes, and the function that advances them by one frame.
class World {
public:
    // Runs one frame, given its length in real seconds: pending scene change, clocks, polls of services, fixed steps
    // with trigger overlaps, OnStart and OnFrame in order of creation, animators and tweens, routines.
    static void Frame(float realSeconds);
    // Adds a function that is called at the start of every frame, for example to deliver the results of background
    // threads.
    static void AddFramePoll(std::function<void()> poll);

    // Runs a function that creates objects. Their OnCreate hooks are called at the end of the outermost Build.
    static void Build(const std::function<void()>& build);

    static std::vector<GameObject*> Roots();  // roots of all loaded scenes, starting with kept objects
    static void Quit();                       // calls OnQuit on all components, then destroys all objects

private:
    friend class GameObject;
    friend class Component;
    friend void Destroy(GameObject*);
    friend void Destroy(Component*);

    static void OnComponentCreated(Component* component);
    static void SetEnabled(Component* component, bool value);
    static void UpdateFrameLists(Component* component, bool value);
    static void DestroyComponent(Component* component);
    static void DestroyTree(GameObject* object);
};
