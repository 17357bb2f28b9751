#pragma once
#include <memory>
#include <vector>

#include "app/EventSubject.h"
#include "config/fighters/FighterAttrMap.h"
#include "platform/base/OrderedMap.h"

class BeastInfo;
class LordEquipInfo;
struct BeastConfig;
struct LordConfig;
struct LordEquipConfig;
struct LordSkillInfo;
struct SkillInfo;

// The player's lord outside of battles.
class LordInfo : public EventSubject, public std::enable_shared_from_this<LordInfo> {
public:
    static constexpr const char* LordInfoChange = "infoChange";
    static constexpr int MaxEquipNum = 4;

    using LordSkillMap = OrderedMap<int, std::shared_ptr<LordSkillInfo>>;  // by skill id
    using BeastMap = OrderedMap<int, std::shared_ptr<BeastInfo>>;          // by the beast's current type id

    const LordConfig* config = nullptr;
    int TypeId = 0;
    int level = 1;
    int oldLv = 0;
    int stage = 1;
    int curExp = 0;  // experience within the current level
    int maxExp = 0;
    int curHorseId = 1;
    FighterAttrMap curAttrMap;  // the lord's own attributes, without equipment
    FighterAttrMap curEquipAttrMap;
    OrderedMap<int, std::shared_ptr<LordEquipInfo>> curEquipMap;  // equipment by position, 1 to 4
    LordSkillMap activeSkillMap, passiveSkillMap;                 // only unlocked skills
    LordSkillMap allActiveSkillMap, allPassiveSkillMap;
    BeastMap beastMap;  // includes locked beasts

    // Sets all data from the server.
    void UpdateInfo(int typeId, int lv, int exp, BeastMap initBeastMap);
    void UpdateLevel(int newLv, bool initLv = false);
    void ChangeExp(int exp);
    void UpdateStage(int newStage);
    void UpdateEquipInfo();
    void UnlockBeast(int typeId);
    void BeastUpStage(int preTypeId, int curTypeId);  // re-adds the beast under the type id of its new stage
    void OnChange();

    int curPower() const;  // follows level and equipment
    float GetCurAttr(FighterAttrEnum attrType) const {
        return curAttrMap.Get(attrType) + curEquipAttrMap.Get(attrType);
    }
    int GetNotifyNum() const;

    // The lord's skills. The server doesn't send any yet.
    void InitSkill(const std::vector<int>& activeSkillIdList, const std::vector<int>& passiveSkillIdList);
    void GetNewSkill(const std::vector<int>& idList, bool isActiveSkill);
    std::shared_ptr<SkillInfo> GetActiveSkillInfo(int typeId) const;
    std::shared_ptr<SkillInfo> GetPassiveSkillInfo(int typeId) const;

private:
    void InitAttr();
    static int LvGrow(float growValue, int newLv);
    void OnLevelUp();
    void ShowUpLv(int oldLv, int newLv);
    static void AddSkillInfoToMap(int typeId, int lv, int stage, LordSkillMap& skillMap);
    static void UnLockSkill(int typeId, int skillLv, LordSkillMap& skillMap, const LordSkillMap& allSkillMap);
};

// One piece of the lord's equipment.
class LordEquipInfo : public std::enable_shared_from_this<LordEquipInfo> {
public:
    const LordEquipConfig* config = nullptr;
    int curLv = 0;
    int positionIndex = 0;

    float GetCurAttr(FighterAttrEnum attrType) const;
    void UpdateLv(int newLv);
    void UpdateStage(int newTypeId, int lv);
    bool StageLvEnough() const;
    bool AnyNewNotify() const;
};

// The state before or after a level-up.
struct LordLvUpInfo {
    int lv = 0;
    int strengthMax = 0;
    bool anyNewBeast = false;
    const BeastConfig* beastConfig = nullptr;
};
