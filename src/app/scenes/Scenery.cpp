#include "app/scenes/Scenery.h"

#include "platform/field/Backdrop.h"
#include "platform/scene/Camera.h"

void AddScenery(int seed) {
    GameObject::With<Camera>("Main Camera");
    GameObject::With<Backdrop>("Mountains")->seed = seed;
}
