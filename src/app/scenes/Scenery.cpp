/*
 * Creates a camera and a backdrop, whose seed is assigned after creation.
 */
#include "app/scenes/Scenery.h"

#include "platform/field/Backdrop.h"
#include "platform/scene/Camera.h"

void AddScenery(int seed) {
    GameObject::CreateWith<Camera>("Main Camera");
    GameObject::CreateWith<Backdrop>("Mountains")->seed = seed;
}
