#pragma once
#include <string>

#include "config/ConfigTable.h"

enum class DialogueType { LeftBase = 0, RightBase = 1 };

// One line of a dialogue.
struct DialogueConfig {
    int typeId = 0;
    std::string name;  // name of the speaker; "a" stands for the player's name
    std::string dialogue;
    std::string iconName;
    std::string prefabName;  // model of the speaker; "Lord" stands for the player's lord
    DialogueType type = DialogueType::LeftBase;
    bool dynamicIcon = false;

    void Read(const Row& row);
};

class DialogueDataBase : public ConfigTable<DialogueConfig, &DialogueConfig::typeId> {
public:
    using ConfigTable::ConfigTable;
};
