/*
 * Hashes the ids of the active direct children, so that showing or hiding one is noticed.
 */
#include "platform/ui/Widget.h"

#include "platform/base/Hash.h"

uint64_t Widget::ContentHash() const {
    uint64_t key = HashSeed;
    for (const GameObject* child : gameObject->Children()) {
        if (child->ActiveSelf()) key = MixBits(key, static_cast<uint64_t>(child->Id()));
    }
    return key;
}
