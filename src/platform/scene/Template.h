#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Component.h"

class Layout;

// What is built at run time comes from templates, registered under the path that the game asks for. A copy bears the
// last word of the path as its name, and its creation hooks have run when it is handed out.
struct Templates {
    using Builder = std::function<void(GameObject&)>;

    static void Register(std::string path, Builder build);
    static Builder Find(std::string_view path);                                      // empty when nobody knows it
    static GameObject* Create(std::string_view path, GameObject* parent = nullptr);  // null when nobody knows it
    template <class T>
    static T* Create(std::string_view path, GameObject* parent = nullptr) {
        GameObject* object = Create(path, parent);
        return object ? object->Get<T>() : nullptr;
    }
    static std::vector<std::string> All();  // the paths of single templates
};

// A template whose root carries a T:
//
//     static const Template<FighterInfoItem> row("Prefabs/UI/FighterInfoItem", [](FighterInfoItem& item, Layout& ui) {
//         ...
//     });
//
// What has no interface takes the component alone.
template <class T>
struct Template {
    template <class Build>
    Template(std::string path, Build build) {
        Templates::Register(std::move(path), [build](GameObject& object) {
            T& root = *object.Add<T>();
            if constexpr (std::is_invocable_v<Build, T&>) {
                build(root);
            } else {
                typename LayoutOf<Build>::Type layout(object);
                build(root, layout);
            }
        });
    }

private:
    template <class>
    struct LayoutOf {
        using Type = Layout;
    };
};

// Many templates told apart by the rest of their path. The function answers the builder of one, or an empty one for a
// name that it doesn't know.
struct TemplateFamily {
    TemplateFamily(std::string prefix, std::function<Templates::Builder(std::string_view rest)> find);
};
