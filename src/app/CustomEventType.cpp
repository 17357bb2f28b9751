#include "app/CustomEventType.h"

std::span<const CustomEventType> AllEventTypes() {
    static constexpr CustomEventType All[] = {
#define MEMBER(name, id) CustomEventType::name,
        CUSTOM_EVENTS(MEMBER)
#undef MEMBER
    };
    return All;
}

const char* NameOf(CustomEventType type) {
    switch (type) {
#define NAME(name, id) \
    case CustomEventType::name: return #name;
        CUSTOM_EVENTS(NAME)
#undef NAME
    }
    return "";
}
