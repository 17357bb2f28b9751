#include "app/GameFactory.h"
#include "battle/fighter/FighterView.h"
#include "battle/lord/beasts/Beast.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "platform/ui/Skin.h"

FighterView* GameFactory::CreateGodView(const std::string& name) {
    return CreateFromTemplate<FighterView>(TransformGodFolder + name);
}

// The body of a transformed lord: a round wooden piece with the beast behind it.
static void Build(GameObject& root, const Seal& seal, const BeastPicture::Paint& paint) {
    auto* view = root.Add<FighterView>();
    view->Carve(seal);
    view->body.movement->SetEnabled(false);  // collisions only use the collider of the lord's own body
    auto* beast = GameObject::With<Beast>("beast", view->body.model);
    beast->order = -1;
    beast->with = view->body.piece;
    beast->radius = view->body.piece->size / 2;
    paint(*beast);
    view->body.model->localPosition.y = beast->lift;
    for (GameObject* point : {view->hitPoint, view->projecticleLanuchPoint}) point->localPosition.y += beast->lift;
}

static const TemplateFamily gods(GameFactory::TransformGodFolder, [](std::string_view name) -> Templates::Builder {
    const BeastPicture::Paint paint = BeastPicture::Find(name);
    const FighterViewConfig* config = ConfigManager::fighterViewConfig.GetConfigByName(std::string(name));
    if (!paint || !config) return {};
    return [paint, seal = Skin::SealOf(config->iconName)](GameObject& root) { Build(root, seal, paint); };
});
