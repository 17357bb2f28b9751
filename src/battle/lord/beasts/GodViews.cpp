/*
 * Builds the view of a transformed lord from the beast picture registered under the same name. The
 * template family looks up painter and configuration by name and returns a builder only if both
 * exist; CreateGodView requests such a template by its folder and name.
 */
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
static void Build(GameObject& root, const Seal& seal, const BeastPicture::PaintFunction& paint) {
    auto* view = root.Add<FighterView>();
    view->CreateBody(seal);
    view->body.movement->SetEnabled(false);  // collisions only use the collider of the lord's own body
    auto* beast = GameObject::CreateWith<Beast>("beast", view->body.model);
    beast->drawOrder = -1;
    beast->piece = view->body.piece;
    // The radius is set before the painter runs, while the hover height is read only afterwards,
    // because the painter may change it.
    beast->radius = view->body.piece->size / 2;
    paint(*beast);
    view->body.model->localPosition.y = beast->hoverHeight;
    // The points for hits and projectiles are raised by the same height as the model, so that they
    // stay level with the hovering body.
    for (GameObject* point : {view->hitPoint, view->projecticleLanuchPoint})
        point->localPosition.y += beast->hoverHeight;
}

static const TemplateFamily gods(GameFactory::TransformGodFolder, [](std::string_view name) -> Templates::Builder {
    const BeastPicture::PaintFunction paint = BeastPicture::FindPainter(name);
    const FighterViewConfig* config = ConfigManager::fighterViewConfig.GetConfigByName(std::string(name));
    if (!paint || !config) return {};
    return [paint, seal = Skin::SealOf(config->iconName)](GameObject& root) { Build(root, seal, paint); };
});
