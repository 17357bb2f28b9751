/*
 * Builds fighters by model name and keeps returned ones for reuse. GetFighter asks the pool and
 * hands it CreateFighter for making new ones; that creates the object from its template, whose
 * builder adds a FighterView with its body, and then adds the Fighter component. ReturnFighter
 * takes the fighter out of the scene before it goes back into the pool.
 */
#include "app/GameFactory.h"
#include "app/fx/ObjectPool.h"
#include "battle/fighter/Fighter.h"
#include "battle/fighter/FighterPool.h"
#include "battle/fighter/FighterView.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "platform/ui/Skin.h"

static constexpr const char* NullFighter = "NullFighter";

// Creates the body of any fighter model in the tables: a round wooden piece with the character that the model's icon
// shows.
static const TemplateFamily bodies(GameFactory::FighterFolder, [](std::string_view name) -> Templates::Builder {
    if (name == NullFighter) return [](GameObject& root) { root.Add<FighterView>()->CreateBody({"卒", Ink::Black}); };
    const FighterViewConfig* config = ConfigManager::fighterViewConfig.GetConfigByName(std::string(name));
    if (!config) return {};
    return [seal = Skin::SealOf(config->iconName)](GameObject& root) { root.Add<FighterView>()->CreateBody(seal); };
});

Fighter* GameFactory::CreateFighter(const std::string& name) {
    auto* fighter =
        CreateObjectOrPlaceholder(FighterFolder, name, NullFighter, "无法加载武将预制件，PrefabName:")->Add<Fighter>();
    // Stays the requested name even if the placeholder was built, because ReturnFighter uses it as
    // the pool key and GetFighter looks under the same name.
    fighter->prefabName = name;
    return fighter;
}

static ObjectPool<Fighter> fighterMap;

Fighter* FighterPool::GetFighter(const std::string& name) {
    return fighterMap.Get(name.empty() ? NullFighter : name, GameFactory::CreateFighter);
}

bool FighterPool::ReturnFighter(Fighter* backFighter) {
    if (!Exists(backFighter)) return false;
    backFighter->gameObject->SetActive(false);
    backFighter->gameObject->Detach();
    return fighterMap.Return(backFighter->prefabName, backFighter);
}

void FighterPool::Depose() {
    fighterMap.Clear();
}
