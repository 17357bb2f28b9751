#pragma once
#include <memory>
#include <string>

#include "config/fighters/FighterAttrMap.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"
#include "player/FighterStage.h"
#include "skills/SkillInfo.h"

class ActionResult;
class EquipSlotInfo;
struct FighterConfig;
struct FighterStarConfig;

using EquipSlotMap = OrderedMap<int, std::shared_ptr<EquipSlotInfo>>;  // equipment slots by position, 1 to 6
using SkillMap = OrderedMap<SkillSlotType, std::shared_ptr<SkillInfo>>;

// A snapshot of a hero's stage and attributes.
struct FighterStageInfo {
    std::string iconName;
    FighterStage stage = FighterStage::White;
    FighterAttrMap attrMap;
};

// The state before and after a stage-up.
struct FighterStageUp {
    FighterStageInfo preInfo;
    FighterStageInfo curInfo;
    std::shared_ptr<SkillInfo> newSkill;  // null if the stage has no new skill
};

// A hero type, owned or not. Attributes and power are computed on the client from the tables.
class FighterInfo : public Tracked, public std::enable_shared_from_this<FighterInfo> {
public:
    static constexpr int MaxEquipNum = 6;
    static constexpr float MinAttrValue = 0.01f;  // attributes up to this value count as missing

    explicit FighterInfo(const FighterConfig* config) : configInfo(config) {}

    const FighterConfig* const configInfo;
    int id = 0;           // server id of the owned hero
    bool enable = false;  // the player owns the hero
    int level = 1;
    FighterStage stage = FighterStage::White;
    int star = 0;
    int curExp = 0;  // experience within the current level
    int maxExp = 0;
    FighterAttrMap curAttrMap;  // the hero's own attributes, without equipment
    FighterAttrMap curEquipAttrMap;
    EquipSlotMap curEquipMap;  // equipment slots of the current stage
    const FighterStarConfig* starConfig = nullptr;
    SkillMap skillMap;

    // Sets all data from the server and marks the hero as owned.
    void SetInfo(int id, int lv, int star, int curStage, int exp, EquipSlotMap equipList, SkillMap skillMap);
    void UpdateLevel(int newLv);
    void ChangeExp(int exp);
    void UpStar(int newStar);
    void UpStage(int newStage, EquipSlotMap equipList);
    void UpSkill(SkillSlotType slot, int typeId, int curLv);
    void PutOnEquip();
    EquipSlotMap ReadEquipSlots(const ActionResult& result);  // reads the hero's equipment slots from a reply
    void OnChange();

    int curPower() const { return m_battlePower; }
    float GetCurAttr(FighterAttrEnum attr) const { return curAttrMap.Get(attr) + curEquipAttrMap.Get(attr); }
    int GetSkillLv(SkillSlotType type) const;  // 0 if the skill is locked
    bool CanUpStar() const;
    bool EquipFull() const;
    static bool IsNeedPercent(FighterAttrEnum attr);  // whether the attribute is displayed as a percentage
    bool StageMax() const { return stage == FighterStage::Orange; }
    bool IsEnoughStoneToSummon(bool useGeneral) const;
    int GetNotifyNum() const;

    // Requests to upgrade the hero. The caller must check level and cost first, and show a message if they aren't
    // sufficient.
    void SendUpStarReq(bool useGeneral, Handler<> onEnd);
    void SendUpStageReq(Handler<const FighterStageUp&> onEnd);
    void SendUpSkillReq(SkillSlotType slot, Handler<> onEnd);

private:
    float LvGrow(float growValue, int oldLv, int newLv) const;
    void UpdateAllAttr();
    void InitAttr();
    void UpdateStage();
    void UpdateEquipInfo();
    void UpdatePower();

    int m_battlePower = 0;
};

// A hero in the lineup editor, and whether he is already in the lineup or the formation.
struct FighterSlotInfo {
    std::shared_ptr<FighterInfo> fighterDetail;
    bool isInZhen = false;
    int inZhenRongIndex = -1;
    bool IsInZhenFa = false;
};
