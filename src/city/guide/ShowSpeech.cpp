/*
 * Turns the name of a model into the name of an icon and passes it, with the speaker's name and
 * the text, to the speech bubble.
 */
#include "city/guide/ShowSpeech.h"

#include <algorithm>

#include "app/ui/Speech.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

// The icon that belongs to a model; a fighter's icon is in his table row.
static std::string GetModelIcon(const std::string& modelName) {
    // Type 1 is used while there is no lord data, which gives "lord1"; a TypeId of 3 gives
    // "lord3".
    if (modelName == "Lord") return "lord" + std::to_string(UserInfo::lordInfo ? UserInfo::lordInfo->TypeId : 1);
    const auto& fighters = ConfigManager::fighterConfig.GetAllConfig();
    const auto found =
        std::ranges::find_if(fighters, [&](const auto& row) { return row.second.prefabName == modelName; });
    // A model without a table row serves as its own icon name.
    return found == fighters.end() ? modelName : found->second.iconName;
}

void ShowSpeech(Speech& speech, const std::string& name, const std::string& modelName, const std::string& text) {
    speech.Say(GetModelIcon(modelName), name == "a" ? UserInfo::nickname : name, text);
}
