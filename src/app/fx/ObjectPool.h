#pragma once
#include <algorithm>
#include <deque>
#include <map>
#include <string>

#include "platform/base/Tracked.h"

// Unused objects by key; the object that was returned first is reused first. The pool doesn't own them: objects that
// were destroyed with their scene are skipped.
template <class T, class Key = std::string>
class ObjectPool {
public:
    // Returns an unused object, or a new one from `create`.
    template <class Create>
    T* Get(const Key& key, Create create) {
        auto& unusedObjects = objectMap[key];
        while (!unusedObjects.empty()) {
            const Ref<T> object = unusedObjects.front();
            unusedObjects.pop_front();
            if (object) return object.Get();
        }
        return create(key);
    }
    // Returns false if the object is null, destroyed or already in the pool.
    bool Return(const Key& key, T* object) {
        if (!Exists(object)) return false;
        auto& unusedObjects = objectMap[key];
        if (std::find(unusedObjects.begin(), unusedObjects.end(), object) != unusedObjects.end()) return false;
        unusedObjects.emplace_back(object);
        return true;
    }
    void Clear() { objectMap.clear(); }

private:
    std::map<Key, std::deque<Ref<T>>> objectMap;
};
