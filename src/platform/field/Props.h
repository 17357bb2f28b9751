#pragma once

#include "platform/ui/Painter.h"

// Objects of the scenery. Each is painted in a vertical plane in metres, with its lower end at the origin. The
// parameter `number` varies the object's shape.
struct Props {
    static void Palisade(Painter& painter, float width, Color wood, int number);
    static void WatchTower(Painter& painter, float height, Color wood);
    // A torn flag that waves in the wind.
    static void Banner(Painter& painter, float height, Color cloth, Color pole, float time);
    static void Tent(Painter& painter, float width, Color cloth, Color shade);
    static void Flame(Painter& painter, float height, float time, int number);
    static void Brazier(Painter& painter, float height, float time, int number);
    static void Ship(Painter& painter, float length, Color hull, Color sail, float time, int number);
    static void Wall(Painter& painter, float width, float height, Color stone);  // a stone wall with battlements
};
