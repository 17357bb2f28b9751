/*
 * Loads the skill table and gives access to a skill's nine parameters by letter. Read also gathers
 * up to three description formulas, whose values stay text.
 */
#include "config/skills/SkillConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

SkillDataBase ConfigManager::skillData("Configs/skillConfig.json");

void SkillConfig::Read(const Row& row) {
    id = row["id"];
    name = row["name"];
    desc = row["desc"];
    computeDesc = row["computeDesc"];
    upLvDesc = row["upLvDesc"];
    iconName = row["iconName"];
    mainEffectName = row["mainEffectName"];
    castEffectName = row["castEffectName"];
    hitEffectName_1 = row["hitEffectName_1"];
    hitEffectName_2 = row["hitEffectName_2"];
    hitEffectName_3 = row["hitEffectName_3"];
    manaCost = row["manaCost"];
    cdTime = row["cdTime"];
    A = row["A"];
    B = row["B"];
    C = row["C"];
    D = row["D"];
    E = row["E"];
    F = row["F"];
    G = row["G"];
    H = row["H"];
    I = row["I"];
    for (int number = 1; number <= 3; ++number) {
        // Builds the cell names: number 2 reads formular2Type, formular2Value_1 and
        // formular2Value_2.
        const std::string formular = "formular" + std::to_string(number);
        const int type = row[formular + "Type"];
        // Type 0 means that there is no formula, so the number gets no entry. The others keep
        // theirs: with only 1 and 3 set, the keys are 1 and 3.
        if (type != 0) formularMap.Add(number, {type, row[formular + "Value_1"], row[formular + "Value_2"]});
    }
}

const float* SkillConfig::FindValue(std::string_view letter) const {
    // The order must follow the alphabet, as the letter's distance from A is the index: "C" gives
    // 2 and so the member C.
    static constexpr float SkillConfig::*valueMembers[] = {&SkillConfig::A, &SkillConfig::B, &SkillConfig::C,
                                                           &SkillConfig::D, &SkillConfig::E, &SkillConfig::F,
                                                           &SkillConfig::G, &SkillConfig::H, &SkillConfig::I};
    // The length is tested first, so letter[0] is never read from an empty view. Lower-case
    // letters are refused, too.
    if (letter.size() != 1 || letter[0] < 'A' || letter[0] > 'I') return nullptr;
    // Points into this config, so it is valid only as long as the config is.
    return &(this->*valueMembers[letter[0] - 'A']);
}
