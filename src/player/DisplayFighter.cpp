#include "player/DisplayFighter.h"

#include "app/GameFactory.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "platform/field/Piece.h"
#include "platform/ui/Skin.h"

static constexpr const char* NullFighter = "NullFighter";

void DisplayFighter::ShowStage(int stage) {
    piece->ring = Skin::StageColor(stage);
}

static void Build(GameObject& root, const Seal& seal) {
    auto* fighter = root.Add<DisplayFighter>();
    GameObject* model = GameObject::Create("model", &root);
    fighter->anima = model->Add<Animator>();
    fighter->piece = model->Add<Piece>();
    fighter->piece->text = seal.text;
    fighter->piece->color = seal.color;
}

static const TemplateFamily models(GameFactory::DisplayFighterFolder, [](std::string_view name) -> Templates::Builder {
    if (name == NullFighter) return [](GameObject& root) { Build(root, {"卒", Ink::Black}); };
    const FighterViewConfig* config = ConfigManager::fighterViewConfig.GetConfigByName(std::string(name));
    if (!config) return {};
    return [seal = Skin::SealOf(config->iconName)](GameObject& root) { Build(root, seal); };
});

DisplayFighter* GameFactory::CreateUIDisplayFighter(const std::string& name) {
    return CreateOrPlaceholder(DisplayFighterFolder, name, NullFighter)->Get<DisplayFighter>();
}
