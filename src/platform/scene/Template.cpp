/*
 * Maps paths to functions that fill a new object. An exact path wins over the families, which are
 * asked in order of registration and can decline with an empty builder. Create runs the builder
 * inside World::Build, so the OnCreate hooks wait until the outermost Build ends.
 */
#include "platform/scene/Template.h"

#include <map>

#include "platform/base/Registered.h"

namespace {

struct TemplateRegistry {
    std::map<std::string, Templates::Builder, std::less<>> buildersByPath;
    std::vector<std::pair<std::string, std::function<Templates::Builder(std::string_view)>>> families;
};

// Created on first use, so that static Template objects in other source files can register during
// program start in whatever order they are initialized.
TemplateRegistry& registry() {
    static TemplateRegistry instance;
    return instance;
}

}  // namespace

void Templates::Register(std::string path, Builder build) {
    RegisterOnce(registry().buildersByPath, path, std::move(build), "template " + path);
}

TemplateFamily::TemplateFamily(std::string prefix,
                               std::function<Templates::Builder(std::string_view remainingPath)> findBuilder) {
    registry().families.emplace_back(std::move(prefix), std::move(findBuilder));
}

Templates::Builder Templates::Find(std::string_view path) {
    const auto found = registry().buildersByPath.find(path);
    if (found != registry().buildersByPath.end()) return found->second;
    for (const auto& [prefix, findBuilder] : registry().families) {
        if (!path.starts_with(prefix)) continue;
        if (Builder build = findBuilder(path.substr(prefix.size()))) return build;
    }
    return nullptr;
}

GameObject* Templates::Create(std::string_view path, GameObject* parent) {
    const Builder build = Find(path);
    if (!build) return nullptr;
    GameObject* object = nullptr;
    World::Build([&] {
        // Without a slash, rfind returns npos, and npos + 1 wraps to 0, which makes the whole path
        // the name.
        object = GameObject::Create(std::string(path.substr(path.rfind('/') + 1)), parent);
        build(*object);
    });
    return object;
}

std::vector<std::string> Templates::AllPaths() {
    std::vector<std::string> paths;
    for (const auto& [path, build] : registry().buildersByPath) paths.push_back(path);
    return paths;
}
