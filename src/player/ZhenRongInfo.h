#pragma once
#include <cstdint>
#include <memory>
#include <vector>

class FighterInfo;
struct NetZhenRongInfo;
struct SkillInfo;

// A lineup: the heroes, lord skills and beast for one battle.
class ZhenRongInfo {
public:
    static constexpr int MaxInZhenFighter = 4;
    static constexpr int MinInZhenFighter = 0;
    static constexpr int MaxInZhenActiveSkill = 2;
    static constexpr int MinInZhenActiveSkill = 0;
    static constexpr int MaxInZhenPassiveSkill = 2;
    static constexpr int MinInZhenPassiveSkill = 0;

    using FighterList = std::vector<std::shared_ptr<FighterInfo>>;
    using SkillList = std::vector<std::shared_ptr<SkillInfo>>;

    int CurChooseBeastTypeId = 0;
    FighterList shangzhenFighterList;  // heroes of the lineup, in the order in which they are sent to the server
    SkillList shangzhenPassiveSkillList;
    SkillList shangzhenActiveSkillList;

    void SetInBattleBeast(int typeId) { CurChooseBeastTypeId = typeId; }
    // Does nothing if the hero is null or already in the lineup, or if the lineup is full.
    void UpFighter(std::shared_ptr<FighterInfo> fighter);
    void DownFighter(const std::shared_ptr<FighterInfo>& fighter);
    void UpActiveSkill(std::shared_ptr<SkillInfo> skill);
    void DownActiveSkill(const std::shared_ptr<SkillInfo>& skill);
    void UpPassiveSkill(std::shared_ptr<SkillInfo> skill);
    void DownPassiveSkill(const std::shared_ptr<SkillInfo>& skill);
    bool IsFighterTypeInZhen(int fighterTypeId) const;
    int64_t curPower() const;                                         // the power of the heroes and the beast
    static int GetSkillIdFromList(int index, const SkillList& list);  // 0 if the slot is empty

    // Replaces the lineup by the server's.
    void UpdateFromNet(const NetZhenRongInfo& netInfo);
    NetZhenRongInfo TranslateToNetInfo() const;

private:
    void UpdateBeast(int typeId);
};
