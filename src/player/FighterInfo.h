#pragma once
#include <memory>
#include <string>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"
#include "player/FighterAttrMap.h"
#include "player/FighterStage.h"
#include "skills/SkillInfo.h"

class ActionResult;
class EquipSlotInfo;
struct FighterConfig;
struct FighterStarConfig;

using EquipSlotMap = OrderedMap<int, std::shared_ptr<EquipSlotInfo>>;  // by position
using SkillMap = OrderedMap<SkillSlotType, std::shared_ptr<SkillInfo>>;

// A hero's stage and attributes at one moment.
struct FighterStageInfo {
    std::string iconName;
    FighterStage stage = FighterStage::White;
    FighterAttrMap attrMap;
};

// What a stage-up brought.
struct FighterStageUp {
    FighterStageInfo preInfo;
    FighterStageInfo curInfo;
    std::shared_ptr<SkillInfo> newSkill;  // none at most stages
};

// One kind of hero, owned or not. Its attributes and power are computed here from the tables.
class FighterInfo : public Tracked, public std::enable_shared_from_this<FighterInfo> {
public:
    static constexpr int MaxEquipNum = 6;
    static constexpr float MinAttrValue = 0.01f;  // what isn't above it counts as absent

    explicit FighterInfo(const FighterConfig* config) : configInfo(config) {}

    const FighterConfig* const configInfo;
    int id = 0;           // of the owned hero
    bool enable = false;  // owned
    int level = 1;
    FighterStage stage = FighterStage::White;
    int star = 0;
    int curExp = 0;  // within the level
    int maxExp = 0;
    FighterAttrMap curAttrMap;  // without the equipment
    FighterAttrMap curEquipAttrMap;
    EquipSlotMap curEquipMap;  // of the current stage
    const FighterStarConfig* starConfig = nullptr;
    SkillMap skillMap;

    // Takes the hero as the server has it, which makes it the player's.
    void SetInfo(int id, int lv, int star, int curStage, int exp, EquipSlotMap equipList, SkillMap skillMap);
    void UpdateLevel(int newLv);
    void ChangeExp(int exp);
    void UpStar(int newStar);
    void UpStage(int newStage, EquipSlotMap equipList);
    void UpSkill(SkillSlotType slot, int typeId, int curLv);
    void PutOnEquip();
    EquipSlotMap SlotsFrom(const ActionResult& result);  // his, as a reply about him brings them
    void OnChange();

    int curPower() const { return m_power; }
    float GetCurAttr(FighterAttrEnum attr) const { return curAttrMap.Get(attr) + curEquipAttrMap.Get(attr); }
    int GetSkillLv(SkillSlotType type) const;  // 0 while it is locked
    bool CanUpStar() const;
    bool EquipFull() const;
    static bool IsNeedPercent(FighterAttrEnum attr);  // shown as a percentage
    bool StageMax() const { return stage == FighterStage::Orange; }
    bool IsEnoughStoneToSummon(bool useGeneral) const;
    int GetNotifyNum() const;

    // Growth by the server's leave. Whoever sends one has checked what the player is to be told beforehand.
    void SendUpStarReq(bool useGeneral, Handler<> onEnd);
    void SendUpStageReq(Handler<const FighterStageUp&> onEnd);
    void SendUpSkillReq(SkillSlotType slot, Handler<> onEnd);

private:
    int LvGrow(float growValue, int oldLv, int newLv) const;
    void UpdateAllAttr();
    void InitAttr();
    void UpdateStage();
    void UpdateEquipInfo();
    void UpdatePower();

    int m_power = 0;
};

// An entry of the lineup editors.
struct FighterSlotInfo {
    std::shared_ptr<FighterInfo> fighterDetail;
    bool isInZhen = false;
    int inZhenRongIndex = -1;
    bool IsInZhenFa = false;
};
