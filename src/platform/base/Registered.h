#pragma once

// Enters a class into the registry of its family, in the class's own file. The family's base has the registry and a
// static Register<T>(key).
//
//     static const Registered<Action1631> action1631(ActionType::SighInToday);
template <class T>
struct Registered {
    template <class... Key>
    explicit Registered(Key... key) {
        T::template Register<T>(key...);
    }
};
