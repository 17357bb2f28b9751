#pragma once

#include <stdexcept>
#include <string>
#include <utility>

// Registers a class with the factory of its base class, from the class's own file. The base needs a static
// Register<T>(key).
//
//     static const Registered<Action1631> sighInToday(ActionType::SighInToday);
template <class T>
struct Registered {
    template <class... Key>
    explicit Registered(Key... key) {
        T::template Register<T>(key...);
    }
};

// Adds an entry to a registry. If its key is taken, for instance by the class that a new file was copied from, the
// program ends at its start with a message that contains `name`.
template <class Map>
void RegisterOnce(Map& registry, typename Map::key_type key, typename Map::mapped_type value, const std::string& name) {
    if (!registry.emplace(std::move(key), std::move(value)).second)
        throw std::logic_error(name + " is registered twice");
}
