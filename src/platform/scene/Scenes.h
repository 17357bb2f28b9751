#pragma once

#include <functional>
#include <memory>
#include <string>

// A scene is a function that builds its objects, registered under its name:
//
//     static const SceneTemplate login("Login", [] { ... });
struct SceneTemplate {
    SceneTemplate(std::string name, std::function<void()> build);
};

// A scene that loads in the background. Its progress ends at 0.9 until it may take the place of the current one.
struct SceneLoading {
    std::string name;
    float progress = 0;
    bool allowed = false;  // takes its place once loading is through
    bool done = false;
};

struct Scenes {
    // Takes the place of the current scene before the next frame; kept objects stay.
    static void Load(const std::string& name);
    // Adds the objects of a scene now. While another one waits for its activation they belong to that one.
    static void Add(const std::string& name);
    static std::shared_ptr<SceneLoading> LoadInBackground(const std::string& name);

    static bool Exists(const std::string& name);
    static const std::string& Current();  // the name of the loaded scene
};
