#pragma once
#include "platform/field/Body.h"

// The model of a horse with a rider.
class HorseView : public Component {
public:
    int horseTypeId = 0;

    // Set by the template of the horse's model.
    Animator* anima = nullptr;
    GameObject* mountPoint = nullptr;
    std::vector<Renderer*> rendererList;

    void HideAllEffect();  // for windows, which show the horse without its effects
};
