/*
 * Builds the models of horses by name. CreateHorse asks for the horse of an id, and the template
 * family finds the beast with that id and colours the body after it; an id without a beast yields
 * no builder, which is what the placeholder NullHorse is for.
 */
#include "battle/lord/HorseView.h"

#include "app/GameFactory.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/field/Particles.h"
#include "platform/ui/Skin.h"

void HorseView::HideAllEffect() {
    for (Particles* effect : gameObject->FindAllInSubtree<Particles>(true)) effect->gameObject->SetActive(false);
}

HorseView* GameFactory::CreateHorse(int horseId) {
    auto* horse = CreateObjectOrPlaceholder(HorseFolder, Format(HorseNamePattern, horseId), "NullHorse",
                                            "无法加载坐骑预制件，PrefabName:")
                      ->Get<HorseView>();
    // Keeps the requested id even if the placeholder was created.
    horse->horseTypeId = horseId;
    return horse;
}

static void Build(GameObject& root, Color color) {
    auto* horse = root.Add<HorseView>();
    const Body body = Body::Build(root, "马", color, 2);
    body.movement->SetEnabled(false);  // collisions only use the rider's collider
    horse->anima = body.animator;
    horse->mountPoint = body.mountPoint;
    horse->rendererList = {body.piece};
}

// Each horse has the colour of its lord's beast.
static const TemplateFamily horses(GameFactory::HorseFolder, [](std::string_view name) -> Templates::Builder {
    if (name == "NullHorse") return [](GameObject& root) { Build(root, Ink::Black); };
    constexpr std::string_view prefix = "Horse";
    // "Horse12" gives 12; names without the prefix or a number have no id and thus no builder.
    const auto id = name.starts_with(prefix) ? ParseInt(name.substr(prefix.size())) : std::nullopt;
    const BeastConfig* beast = id ? ConfigManager::beastConfig.GetConfigByID(*id) : nullptr;
    if (!beast) return {};
    // The colour is captured by value, as the builder runs after this function has returned.
    return
        [color = Skin::SealOf("beast" + std::to_string(beast->type)).color](GameObject& root) { Build(root, color); };
});
