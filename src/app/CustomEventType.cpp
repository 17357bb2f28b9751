/*
 * Expands CUSTOM_EVENTS into an array of all types and a switch for their names, so both follow
 * the list by themselves.
 */
#include "app/CustomEventType.h"

std::span<const CustomEventType> AllEventTypes() {
    static constexpr CustomEventType AllTypes[] = {
#define MEMBER(name, id) CustomEventType::name,
        CUSTOM_EVENTS(MEMBER)
#undef MEMBER
    };
    return AllTypes;
}

const char* NameOf(CustomEventType type) {
    switch (type) {
#define NAME(name, id) \
    case CustomEventType::name: return #name;
        CUSTOM_EVENTS(NAME)
#undef NAME
    }
    // Reached only by values outside the list.
    return "";
}
