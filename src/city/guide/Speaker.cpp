/*
 * Finds the icon for a model and lets the speech bubble show it beside the name and the words;
 * nothing is kept between calls.
 */
#include "city/guide/Speaker.h"

#include <algorithm>

#include "app/ui/Speech.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

// The icon that belongs to a model; a fighter's icon is in his table row.
static std::string IconOf(const std::string& model) {
    // The number is the lord's TypeId, so 2 gives "lord2"; before the lord is loaded it is 1.
    if (model == "Lord") return "lord" + std::to_string(UserInfo::lordInfo ? UserInfo::lordInfo->TypeId : 1);
    const auto& fighters = ConfigManager::fighterConfig.GetAllConfig();
    const auto found = std::ranges::find_if(fighters, [&](const auto& row) { return row.second.prefabName == model; });
    // Models that no fighter uses are taken as icon names themselves.
    return found == fighters.end() ? model : found->second.iconName;
}

void Speak(Speech& speech, const std::string& name, const std::string& model, const std::string& words) {
    speech.Say(IconOf(model), name == "a" ? UserInfo::nickname : name, words);
}
