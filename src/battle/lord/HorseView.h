#pragma once
#include "platform/field/Body.h"

// A horse that somebody can ride.
class HorseView : public Component {
public:
    int horseTypeId = 0;

    // By the template
    Animator* anima = nullptr;
    GameObject* mountPoint = nullptr;  // the saddle
    std::vector<Renderer*> rendererList;

    void HideAllEffect();  // for a window, where only the horse itself is shown
};
