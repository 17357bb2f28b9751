#pragma once

// Registers a class with the factory of its base class, from the class's own file. The base needs a static
// Register<T>(key).
//
//     static const Registered<Action1631> action1631(ActionType::SighInToday);
template <class T>
struct Registered {
    template <class... Key>
    explicit Registered(Key... key) {
        T::template Register<T>(key...);
    }
};
