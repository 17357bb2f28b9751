#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Component.h"

class Layout;

// Templates build objects at run time. They are registered by path; a new object is named after the last part of the
// path, and its OnCreate hooks have run when it is returned.
struct Templates {
    using Builder = std::function<void(GameObject&)>;

    static void Register(std::string path, Builder build);
    static Builder Find(std::string_view path);  // empty if there is no such template
    // Creates an object from a template; returns null if there is no such template.
    static GameObject* Create(std::string_view path, GameObject* parent = nullptr);
    template <class T>
    static T* Create(std::string_view path, GameObject* parent = nullptr) {
        GameObject* object = Create(path, parent);
        return object ? object->Get<T>() : nullptr;
    }
    static std::vector<std::string> AllPaths();  // paths of all templates, without those of a TemplateFamily
};

// Registers a template whose root has a component T:
//
//     static const Template<FighterInfoItem> row("Prefabs/UI/FighterInfoItem", [](FighterInfoItem& item, Layout& ui) {
//         ...
//     });
//
// For objects without an interface, the function only takes the component.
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

// Registers many templates with a common path prefix. The function gets the rest of the path and returns a builder, or
// an empty one for unknown names.
struct TemplateFamily {
    TemplateFamily(std::string prefix, std::function<Templates::Builder(std::string_view remainingPath)> findBuilder);
};
