// Heroes grow: 1113, 1116, 1122 to 1126.
#include "config/fighters/FighterConfig.h"
#include "net/GameAction.h"
#include "net/records/NetFighterInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

class Action1113 : public GameAction {  // a hero puts on a piece of equipment
    void SendParameter() override {
        SendInt("fighterID");
        SendShort("equipTypeID");
        SendShort("equipPositionIndex");
    }
    void DecodePackage() override {
        ReadShort("typeID");
        ReadInt("itemNum");
    }
};
static const Registered<Action1113> action1113(ActionType::FighterPutOnEquip);

// What replies about one hero have in common.
class HeroAction : public GameAction {
protected:
    void EquipSlots() {
        ReadList("Children_1", [&] {
            ReadShort("position");
            ReadByteFlag("empty");
            ReadShort("fumoLv");
            ReadShort("equipTypeId");
        });
    }
    void Skill() {
        ReadShort("skillTypeId");
        ReadShort("skillSlotType");
        ReadShort("skillLv");
    }
    void SoulStoneCosts() {  // the hero's own stones, then the universal ones
        ReadShort("ssTypeId");
        ReadInt("costssNum");
        ReadInt("leftssNum");
        ReadShort("gssTypeId");
        ReadInt("costGssNum");
        ReadInt("curGssNum");
    }
};

class Action1116 : public HeroAction {  // the next stage
    void SendParameter() override { SendInt("fighterID"); }
    void DecodePackage() override {
        ReadShort("typeID");
        ReadInt("id");
        ReadShort("lv");
        ReadShort("stage");
        EquipSlots();
        if (ReadByteFlag("anyNewSkill")) Skill();
    }
};
static const Registered<Action1116> action1116(ActionType::FighterUpStage);

class Action1122 : public HeroAction {  // a new hero for soul stones
    void SendParameter() override {
        SendShort("typeID");
        SendByte("useGeneralStone");
    }
    void DecodePackage() override {
        ReadShort("typeID");
        ReadInt("id");
        ReadShort("lv");
        ReadInt("exp");
        ReadShort("star");
        ReadShort("stage");
        EquipSlots();
        ReadList("Children_2", [&] { Skill(); });
        SoulStoneCosts();
    }
    void Apply() override {
        const ActionResult& result = *actionResult;
        const auto hero = UserInfo::GetFighterDetail(result.Short("typeID"));
        if (!hero) return;
        NetFighterInfo summoned{.typeId = hero->configInfo->typeId,
                                .id = result.Int("id"),
                                .curLv = result.Short("lv"),
                                .curExp = result.Int("exp"),
                                .star = result.Short("star"),
                                .stage = result.Short("stage"),
                                .curEquipMap = hero->SlotsFrom(result)};
        for (const ActionResult& skill : result.List("Children_2")) {
            const auto slot = static_cast<SkillSlotType>(skill.Short("skillSlotType"));
            summoned.skillMap.Add(
                slot, std::make_shared<SkillInfo>(skill.Short("skillTypeId"), slot, skill.Short("skillLv")));
        }
        UserInfo::AddNewFighter(summoned);
        UserInfo::UpdateBagInfo(result.Short("ssTypeId"), result.Int("leftssNum"));
        UserInfo::UpdateBagInfo(result.Short("gssTypeId"), result.Int("curGssNum"));
    }
};
static const Registered<Action1122> action1122(ActionType::FighterSummon);

class Action1123 : public HeroAction {  // the next star
    void SendParameter() override {
        SendInt("fighterId");
        SendByte("useGStone");
    }
    void DecodePackage() override {
        ReadInt("fighterId");
        ReadShort("curStar");
        SoulStoneCosts();
    }
};
static const Registered<Action1123> action1123(ActionType::FighterUpStar);

class Action1124 : public GameAction {  // the skill points that came with time
    void DecodePackage() override {
        ReadInt("NextUpdateTimeLeft");
        ReadShort("curSkillPoint");
        ReadInt("nextDimaondCost");
    }
};
static const Registered<Action1124> action1124(ActionType::SkillPointTimeAdd);

class Action1125 : public GameAction {  // the next level of a skill
    void SendParameter() override {
        SendInt("fighterId");
        SendShort("skillSlot");
    }
    void DecodePackage() override {
        ReadShort("slotType");
        ReadShort("typeId");
        ReadShort("lv");
        ReadShort("curSkillPoint");
        ReadShort("nextPointTimeLeft");
        ReadInt("curGold");
    }
};
static const Registered<Action1125> action1125(ActionType::FighterUpSkill);

class Action1126 : public GameAction {  // skill points for diamonds
    void DecodePackage() override {
        ReadInt("NextUpdateTimeLeft");
        ReadShort("curSkillPoint");
        ReadInt("nextDimaondCost");
        ReadInt("curDiamond");
    }
};
static const Registered<Action1126> action1126(ActionType::BuySkillPoint);
