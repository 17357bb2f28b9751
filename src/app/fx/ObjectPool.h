#pragma once
#include <algorithm>
#include <deque>
#include <map>
#include <string>

#include "platform/base/Tracked.h"

// Idle objects by what they were made from; the one that has been idle longest is used first. The pool doesn't own
// them: those that went with their scene are forgotten.
template <class T, class Key = std::string>
class ObjectPool {
public:
    // An idle object, else one that `create` makes from the key.
    template <class Create>
    T* Get(const Key& key, Create create) {
        auto& idle = objectMap[key];
        while (!idle.empty()) {
            const Ref<T> object = idle.front();
            idle.pop_front();
            if (object) return object.Get();
        }
        return create(key);
    }
    // False for none, for one that was destroyed and for one that is idle already.
    bool Return(const Key& key, T* object) {
        if (!Exists(object)) return false;
        auto& idle = objectMap[key];
        if (std::find(idle.begin(), idle.end(), object) != idle.end()) return false;
        idle.emplace_back(object);
        return true;
    }
    void Clear() { objectMap.clear(); }

private:
    std::map<Key, std::deque<Ref<T>>> objectMap;
};
