#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "config/ConfigTable.h"

enum class CustomEventType : uint32_t;

enum class TriggerType { Normal = 0, Delay = 1, Event = 2 };
enum class CompleteCondition { ClickAnyArea = 1, ClickTarget = 2, TimeDelay = 3 };

// One step of the tutorial.
struct GuideInfo {
    int typeId = 0;
    std::string dialogueName;
    std::string dialog;
    std::string iconName;
    std::string triggerScene;  // the step is only shown while this scene is loaded
    std::string prefabName;
    std::string targetName;  // name of the object that the arrow points at
    bool fullBlack = false;
    bool canAutoComplete = false;
    float autoCompleteTime = 0;  // real seconds until the step completes by itself
    TriggerType triggerType = TriggerType::Normal;
    float delayTime = 0;  // real seconds until the step is shown
    CustomEventType triggerEvent{};
    bool pauseTime = false;
    CompleteCondition completeCondition{};

    void Read(const Row& row);
};

class GuideDataBase : public ConfigTable<GuideInfo, &GuideInfo::typeId> {
public:
    using ConfigTable::ConfigTable;
};

// The event that starts a tutorial sequence.
struct GuideTriggerInfo {
    int typeId = 0;
    CustomEventType triggerEvent{};
    bool needEventParam = false;  // whether the event's parameter must equal triggerEventParam, or only reach it
    int triggerEventParam = 0;
    std::vector<int> guideSequence;

    bool MatchesEventParam(int param) const {
        return needEventParam ? param == triggerEventParam : param >= triggerEventParam;
    }

    void Read(const Row& row);
};

class TriggerGuideDataBase : public ConfigTable<GuideTriggerInfo, &GuideTriggerInfo::typeId> {
public:
    using ConfigTable::ConfigTable;
};
