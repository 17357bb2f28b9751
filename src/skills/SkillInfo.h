#pragma once
#include <string>

struct SkillConfig;

enum class SkillSlotType {
    LordSkill = 0,
    SpecialSkill = 1,
    UniqueSkill = 2,
    NormalSkill_1 = 3,
    NormalSkill_2 = 4,
    NormalSkill_3 = 5,
};

// A skill that a hero or lord owns, with its level and its row in the skill table.
struct SkillInfo {
    static constexpr int SkillLockLevel = 0;

    SkillInfo(int typeId, SkillSlotType slotType, int curLevel);
    virtual ~SkillInfo() = default;

    int typeId = 0;  // 0 if the slot is empty
    SkillSlotType slotType{};
    int level = SkillLockLevel;
    const SkillConfig* config = nullptr;

    bool IsAvailable() const { return typeId != 0; }
    bool IsLock() const { return level == SkillLockLevel; }
    std::string GetComputedDesc() const;  // description with the values of the current level
};

struct LordSkillInfo : SkillInfo {
    LordSkillInfo(int typeId, int level, int lordStage)
        : SkillInfo(typeId, SkillSlotType::LordSkill, level), relatedLordStage(lordStage) {}

    int relatedLordStage = 0;  // the lord's stage of development that unlocks the skill
};
