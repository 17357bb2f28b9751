#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

class Component;
class GameObject;

// All loaded scenes with their objects, and the frame that moves them.
class World {
public:
    // One frame that lasted so many real seconds: a scene change asked for in the last one, clocks, the services'
    // answers, fixed steps and their touches, starts and frames in order of creation, animators and tweens, and
    // routines.
    static void Frame(float realSeconds);
    // Called at the beginning of every frame: services hand their answers over here.
    static void AddPoll(std::function<void()> poll);

    // Runs a function that builds objects; their creation hooks run when the outermost such function is through.
    static void Build(const std::function<void()>& build);

    static std::vector<GameObject*> Roots();  // of all loaded scenes, kept ones first
    static void Quit();                       // the quit hooks of all that lives, then the end of every object

private:
    friend class GameObject;
    friend class Component;
    friend void Destroy(GameObject*);
    friend void Destroy(Component*);

    static void Created(Component* component);
    static void SetEnabled(Component* component, bool value);
    static void List(Component* component, bool value);
    static void End(Component* component);
    static void DestroyTree(GameObject* object);
};
