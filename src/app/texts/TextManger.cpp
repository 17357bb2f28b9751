#include "app/texts/TextManger.h"

#include "config/ConfigManager.h"
#include "config/texts/TextConfig.h"

std::string TextManger::GetTextByType(TextConfigType type) {
    return ConfigManager::textConfig.GetConfigByType(type);
}
