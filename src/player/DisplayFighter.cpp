/*
 * Builds fighter models from templates that are looked up by name. The builder adds a
 * DisplayFighter to the root and calls CreateModel, which sets anima and piece; the other methods
 * use these without a check, so it must run first.
 */
#include "player/DisplayFighter.h"

#include "app/GameFactory.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "platform/field/Piece.h"
#include "platform/ui/Skin.h"

static constexpr const char* NullFighter = "NullFighter";

void DisplayFighter::ShowStage(int stage) {
    piece->ringColor = Skin::StageColor(stage);
}

void DisplayFighter::CreateModel(const Seal& seal) {
    GameObject* model = GameObject::Create("model", gameObject);
    anima = model->Add<Animator>();
    piece = model->Add<Piece>();
    piece->text = seal.text;
    piece->color = seal.color;
}

static const TemplateFamily displayFighterTemplates(
    GameFactory::DisplayFighterFolder, [](std::string_view name) -> Templates::Builder {
        if (name == NullFighter)
            return [](GameObject& root) { root.Add<DisplayFighter>()->CreateModel({"卒", Ink::Black}); };
        const FighterViewConfig* config = ConfigManager::fighterViewConfig.GetConfigByName(std::string(name));
        // Without a view configuration for the name there is no builder.
        if (!config) return {};
        // The seal is looked up once, when the builder is made, and the builder keeps its own
        // copy.
        return [seal = Skin::SealOf(config->iconName)](GameObject& root) {
            root.Add<DisplayFighter>()->CreateModel(seal);
        };
    });

DisplayFighter* GameFactory::CreateUIDisplayFighter(const std::string& name) {
    return CreateObjectOrPlaceholder(DisplayFighterFolder, name, NullFighter)->Get<DisplayFighter>();
}
