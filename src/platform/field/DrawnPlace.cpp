/*
 * Climbs to the root without stopping at a match, so the last one found is the outermost; a null
 * object gives null.
 */
#include "platform/field/DrawnPlace.h"

DrawnPlace* DrawnPlace::FindOutermost(const GameObject* object, const DrawnPlace* ignored) {
    DrawnPlace* outermost = nullptr;
    for (; object; object = object->Parent()) {
        auto* place = object->Get<DrawnPlace>();
        if (place && place != ignored) outermost = place;
    }
    return outermost;
}
