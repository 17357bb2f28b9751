#pragma once

#include <functional>
#include <memory>
#include <string>

// A scene is a function that creates its objects, registered by name:
//
//     static const SceneTemplate login("Login", [] { ... });
struct SceneTemplate {
    SceneTemplate(std::string name, std::function<void()> build);
};

// A scene that is loading in the background. Its progress stays at 0.9 until it is allowed to replace the current
// scene.
struct SceneLoading {
    std::string name;
    float progress = 0;
    bool isActivationAllowed = false;  // whether the scene may replace the current one once it is loaded
    bool isDone = false;
};

struct Scenes {
    // Replaces the current scene at the start of the next frame; kept objects stay.
    static void Load(const std::string& name);
    // Adds the objects of a scene immediately. While another scene is loading, they are added to that one instead.
    static void Add(const std::string& name);
    static std::shared_ptr<SceneLoading> LoadInBackground(const std::string& name);

    static bool Exists(const std::string& name);
    static const std::string& Current();  // name of the current scene
    static bool IsCurrentEnding();        // true between Load and the next frame
};
