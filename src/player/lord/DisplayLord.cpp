/*
 * Creates the lord's model for windows and keeps its animations in step with those of a horse.
 * CreateUiDisplayLord makes an object from the template named after the type id, and Init then
 * applies the stage. Mounting is a separate, later step; until then, animation calls reach the
 * lord alone.
 */
#include "player/lord/DisplayLord.h"

#include "app/GameFactory.h"
#include "battle/lord/HorseView.h"
#include "config/ConfigManager.h"
#include "config/lords/LordConfig.h"
#include "platform/base/Numbers.h"
#include "platform/ui/Skin.h"

void DisplayLord::Init(int lordTypeId, int lordStage) {
    curLordType = lordTypeId;
    curLordStage = lordStage;
    // Lord stage 3, for example, is shown like hero stage 6.
    ShowStage(2 * lordStage);  // lords have half as many stages as heroes, but use the same colours
}

bool DisplayLord::IsTheSameLord(int lordTypeId, int lordStage) const {
    return curLordType == lordTypeId && curLordStage == lordStage;
}

void DisplayLord::Mount(HorseView& horse) {
    horseAnima = horse.anima;
    // The horse goes under the lord's object and the lord's animated part under the horse's mount
    // point, so the rider follows the horse's movement.
    GameFactory::InitWithParentTransform(horse.gameObject, gameObject);
    GameFactory::InitWithParentTransform(anima->gameObject, horse.mountPoint);
    for (Renderer* renderer : horse.rendererList) renderer->drawOrder = piece->drawOrder - 1;
}

void DisplayLord::SetAnimaBool(const std::string& name, bool value) {
    DisplayFighter::SetAnimaBool(name, value);
    if (horseAnima) horseAnima->Set(name, value);
}

void DisplayLord::SetAnimaTrigger(const std::string& name) {
    DisplayFighter::SetAnimaTrigger(name);
    if (horseAnima) horseAnima->Trigger(name);
}

static constexpr const char* NullLord = "NullLord";

DisplayLord* GameFactory::CreateUiDisplayLord(int typeId, int stage) {
    auto* lord = CreateObjectOrPlaceholder(DisplayLordFolder, std::to_string(typeId), NullLord)->Get<DisplayLord>();
    lord->Init(typeId, stage);
    return lord;
}

static const TemplateFamily displayLordTemplates(
    GameFactory::DisplayLordFolder, [](std::string_view name) -> Templates::Builder {
        if (name == NullLord) return [](GameObject& root) { root.Add<DisplayLord>()->CreateModel({"主", Ink::Red}); };
        const LordConfig* config = ConfigManager::lordData.GetConfigByID(ParseInt(name).value_or(0));
        // An empty builder means that there is no lord of this name, the case for which
        // CreateUiDisplayLord passes NullLord as placeholder.
        if (!config) return {};
        return
            [seal = Skin::SealOf(config->iconName)](GameObject& root) { root.Add<DisplayLord>()->CreateModel(seal); };
    });
