#include "platform/scene/Template.h"

#include <map>

#include "platform/base/Registered.h"

namespace {

struct Registry {
    std::map<std::string, Templates::Builder, std::less<>> single;
    std::vector<std::pair<std::string, std::function<Templates::Builder(std::string_view)>>> families;
};

Registry& registry() {
    static Registry instance;
    return instance;
}

}  // namespace

void Templates::Register(std::string path, Builder build) {
    AddOnce(registry().single, path, std::move(build), "template " + path);
}

TemplateFamily::TemplateFamily(std::string prefix, std::function<Templates::Builder(std::string_view rest)> find) {
    registry().families.emplace_back(std::move(prefix), std::move(find));
}

Templates::Builder Templates::Find(std::string_view path) {
    const auto found = registry().single.find(path);
    if (found != registry().single.end()) return found->second;
    for (const auto& [prefix, find] : registry().families) {
        if (!path.starts_with(prefix)) continue;
        if (Builder build = find(path.substr(prefix.size()))) return build;
    }
    return nullptr;
}

GameObject* Templates::Create(std::string_view path, GameObject* parent) {
    const Builder build = Find(path);
    if (!build) return nullptr;
    GameObject* object = nullptr;
    World::Build([&] {
        object = GameObject::Create(std::string(path.substr(path.rfind('/') + 1)), parent);
        build(*object);
    });
    return object;
}

std::vector<std::string> Templates::All() {
    std::vector<std::string> paths;
    for (const auto& [path, build] : registry().single) paths.push_back(path);
    return paths;
}
