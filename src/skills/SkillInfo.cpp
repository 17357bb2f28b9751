/*
 * Ties a skill's id, slot and level to its config row and fills that level's values into the
 * description. The row's computeDesc is split at commas: the first part is the format text, the
 * others name its values by formula number or by key.
 */
#include "skills/SkillInfo.h"

#include <vector>

#include "config/ConfigManager.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

SkillInfo::SkillInfo(int typeId, SkillSlotType slotType, int curLevel)
    : typeId(typeId), slotType(slotType), level(curLevel), config(ConfigManager::skillData.GetDataByID(typeId)) {}

static float FormularValue(const SkillConfig& config, int number, int level) {
    // A missing formula or key counts as 0.
    const SkillFormularInfo* formular = config.formularMap.Find(number);
    if (!formular) return 0;
    const auto value = [&](const std::string& key) {
        const float* found = config.FindValue(key);
        return found ? *found : 0;
    };
    const float a = value(formular->valueA_Key), b = value(formular->valueB_Key), lv = static_cast<float>(level);
    switch (formular->type) {
        case 1: return a + b * lv;
        // With a = 10, b = 5 and level 20 this gives 10 + 20 / 5 = 14; a zero b leaves a alone and
        // avoids the division.
        case 2: return b == 0 ? a : a + lv / b;
        default: return 0;
    }
}

std::string SkillInfo::GetComputedDesc() const {
    if (!config) return "";
    const std::vector<std::string> parts = Text::Split(config->computeDesc, ",");
    if (parts.size() == 1) return parts[0];
    std::vector<FormatValue> values;
    for (size_t i = 1; i < parts.size(); ++i) {
        // Numbers are tried first, then keys. An unknown key still adds an empty text, so later
        // values keep their positions.
        if (const auto number = ParseInt(parts[i]))
            values.emplace_back(FormularValue(*config, *number, level));
        else if (const float* value = config->FindValue(parts[i]))
            values.emplace_back(*value);
        else
            values.emplace_back("");
    }
    return FormatWithValues(parts[0], values);
}
