// Messages 1113, 1116 and 1122 to 1126: growth of heroes.
#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "config/fighters/FighterConfig.h"
#include "net/GameAction.h"
#include "net/records/NetFighterInfo.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

// Handles equipping, stage, star and skill upgrades, summoning, and skill points. Replies carry
// new totals and levels rather than differences, so the handlers store them in UserInfo and in the
// hero instead of calculating them. A hero base class reads the groups of fields that several
// replies share, and each of its methods must be called at the point where its group lies in the
// packet. This function takes the remaining time together with the current time, since the reply
// gives a duration and not a moment.
static void ApplySkillPoints(const ActionResult& result) {
    UserInfo::buyNextSkillPointCost = result.Int("nextDimaondCost");
    UserInfo::UpdateSkillPoint(result.Short("curSkillPoint"), result.Int("NextUpdateTimeLeft"),
                               EngineUtils::GetTimeNow());
}

class Action1113 : public GameAction {  // puts an item into an equipment slot of a hero
    void SendParameter() override {
        SendInt("fighterID");
        SendShort("equipTypeID");
        SendShort("equipPositionIndex");
    }
    void DecodePackage() override {
        ReadShort("typeID");
        ReadInt("itemNum");
    }
    void Apply() override {
        // The bag is updated before the hero is looked up, so the count is right even if the hero
        // isn't found.
        UserInfo::UpdateBagInfo(actionResult->Short("typeID"), actionResult->Int("itemNum"));
        const auto hero = UserInfo::GetEnableFighter(param.Int("fighterID"));
        // The reply doesn't name the hero or the slot, so both come from the request. An unknown
        // hero or an unused position gives a null pointer, and nothing is put on.
        if (const auto* slot = hero ? hero->curEquipMap.Find(param.Short("equipPositionIndex")) : nullptr)
            (*slot)->PutOn();
    }
};
static const Registered<Action1113> fighterPutOnEquip(ActionType::FighterPutOnEquip, Command);

// Base for replies about one hero, with the fields that they share.
class HeroAction : public GameAction {
protected:
    void ReadEquipSlots() {
        // The slots are stored as a list named "Children_1", which the hero's own ReadEquipSlots
        // later takes from the result.
        ReadList("Children_1", [&] {
            ReadShort("position");
            ReadByteFlag("empty");
            ReadShort("fumoLv");
            ReadShort("equipTypeId");
        });
    }
    // Reads into the record that is current: the reply itself after a stage upgrade, or one entry
    // of "Children_2" after a summons.
    void ReadSkill() {
        ReadShort("skillTypeId");
        ReadShort("skillSlotType");
        ReadShort("skillLv");
    }
    void ReadSoulStoneCosts() {  // reads the costs in the hero's own soul stones, then in general ones
        ReadShort("ssTypeId");
        ReadInt("costssNum");
        ReadInt("leftssNum");
        ReadShort("gssTypeId");
        ReadInt("costGssNum");
        ReadInt("curGssNum");
    }
    // Stores the counts that are left. The cost fields are read just to get past them in the
    // packet, and subtracting them as well would count the price twice.
    void ApplySoulStones() {
        UserInfo::UpdateBagInfo(actionResult->Short("ssTypeId"), actionResult->Int("leftssNum"));
        UserInfo::UpdateBagInfo(actionResult->Short("gssTypeId"), actionResult->Int("curGssNum"));
    }
};

class Action1116 : public HeroAction {  // raises a hero's stage
    void SendParameter() override { SendInt("fighterID"); }
    void DecodePackage() override {
        ReadShort("typeID");
        ReadInt("id");
        ReadShort("lv");
        ReadShort("stage");
        ReadEquipSlots();
        // The skill fields follow only if the flag is set, and Apply tests the same flag before it
        // uses them.
        if (ReadByteFlag("anyNewSkill")) ReadSkill();
    }
    void Apply() override {
        const ActionResult& result = *actionResult;
        const auto hero = UserInfo::GetEnableFighter(result.Int("id"));
        // If the hero isn't found, "stageUp" is never set, so code that shows the upgrade must
        // allow for that.
        if (!hero) return;
        // Called once on each side of UpStage, so the two snapshots are built from the same fields
        // and can be compared.
        const auto currentStageInfo = [&] {
            return FighterStageInfo{hero->configInfo->iconName, hero->stage, hero->curAttrMap};
        };
        // Has to come before UpStage, which changes the hero; taken later, the old and the new
        // stage would look the same. For a step from stage 2 to 3, preInfo has 2 and curInfo has
        // 3.
        FighterStageUp stageUp{.preInfo = currentStageInfo()};
        hero->UpStage(result.Short("stage"), hero->ReadEquipSlots(result));
        stageUp.curInfo = currentStageInfo();
        if (result.Bool("anyNewSkill")) {
            const auto slot = static_cast<SkillSlotType>(result.Short("skillSlotType"));
            // The new skill is applied first and then looked up in the hero's map, so that stageUp
            // gets the hero's own entry for that slot.
            hero->UpSkill(slot, result.Short("skillTypeId"), result.Short("skillLv"));
            if (const auto* skill = hero->skillMap.Find(slot)) stageUp.newSkill = *skill;
        }
        actionResult->Set("stageUp", stageUp);
    }
};
static const Registered<Action1116> fighterUpStage(ActionType::FighterUpStage, Command);

class Action1122 : public HeroAction {  // summons a hero for soul stones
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
        ReadEquipSlots();
        ReadList("Children_2", [&] { ReadSkill(); });
        ReadSoulStoneCosts();
    }
    void Apply() override {
        const ActionResult& result = *actionResult;
        // The hero is found by type, because the id in the reply is new to the player.
        // GetEnableFighter, used by the upgrades, looks for ids of heroes he already has.
        const auto hero = UserInfo::GetFighterDetail(result.Short("typeID"));
        if (!hero) return;
        NetFighterInfo summoned{.typeId = hero->configInfo->typeId,
                                .id = result.Int("id"),
                                .curLv = result.Short("lv"),
                                .curExp = result.Int("exp"),
                                .star = result.Short("star"),
                                .stage = result.Short("stage"),
                                .curEquipMap = hero->ReadEquipSlots(result)};
        for (const ActionResult& skill : result.List("Children_2")) {
            const auto slot = static_cast<SkillSlotType>(skill.Short("skillSlotType"));
            // Each entry is keyed by its slot type, which is also passed to the skill itself, so
            // the key and the skill agree.
            summoned.skillMap.Add(
                slot, std::make_shared<SkillInfo>(skill.Short("skillTypeId"), slot, skill.Short("skillLv")));
        }
        ApplySoulStones();  // before the list of heroes is sorted, which depends on the stones that are left
        UserInfo::AddNewFighter(summoned);
    }
};
static const Registered<Action1122> fighterSummon(ActionType::FighterSummon, Command);

class Action1123 : public HeroAction {  // raises a hero's stars
    void SendParameter() override {
        SendInt("fighterId");
        SendByte("useGStone");
    }
    void DecodePackage() override {
        ReadInt("fighterId");
        ReadShort("curStar");
        ReadSoulStoneCosts();
    }
    void Apply() override {
        // The stones are stored even if the hero isn't found below.
        ApplySoulStones();
        const auto hero = UserInfo::GetEnableFighter(actionResult->Int("fighterId"));
        if (hero) hero->UpStar(actionResult->Short("curStar"));
    }
};
static const Registered<Action1123> fighterUpStar(ActionType::FighterUpStar, Command);

class Action1124 : public GameAction {  // gets the skill points, which regenerate over time
    void DecodePackage() override {
        ReadInt("NextUpdateTimeLeft");
        ReadShort("curSkillPoint");
        ReadInt("nextDimaondCost");
    }
    // This reply and the one for buying points use the same field names, which is what lets both
    // share ApplySkillPoints.
    void Apply() override { ApplySkillPoints(*actionResult); }
};
static const Registered<Action1124> skillPointTimeAdd(ActionType::SkillPointTimeAdd);

class Action1125 : public GameAction {  // raises a skill's level
    void SendParameter() override {
        SendInt("fighterId");
        SendShort("skillSlot");
    }
    void DecodePackage() override {
        ReadShort("slotType");
        ReadShort("typeId");
        ReadShort("lv");
        ReadShort("curSkillPoint");
        // The remaining time has another name and is a short here, and there is no price for the
        // next points. ApplySkillPoints therefore can't be used, and the known price stays as it
        // is.
        ReadShort("nextPointTimeLeft");
        ReadInt("curGold");
    }
    void Apply() override {
        const ActionResult& result = *actionResult;
        UserInfo::SetGoldNum(result.Int("curGold"));
        UserInfo::UpdateSkillPoint(result.Short("curSkillPoint"), result.Short("nextPointTimeLeft"),
                                   EngineUtils::GetTimeNow());
        // The hero comes from the request, but slot, skill type and level come from the reply.
        if (const auto hero = UserInfo::GetEnableFighter(param.Int("fighterId")))
            hero->UpSkill(static_cast<SkillSlotType>(result.Short("slotType")), result.Short("typeId"),
                          result.Short("lv"));
        // Sent last, so that listeners find the new gold, points and skill level already stored.
        // It is also sent if the hero wasn't found.
        EventManager::DispatchSimpleEvent(CustomEventType::Fighter_Up_Skill);
    }
};
static const Registered<Action1125> fighterUpSkill(ActionType::FighterUpSkill, Command);

class Action1126 : public GameAction {  // buys skill points
    void DecodePackage() override {
        ReadInt("NextUpdateTimeLeft");
        ReadShort("curSkillPoint");
        ReadInt("nextDimaondCost");
        ReadInt("curDiamond");
    }
    void Apply() override {
        UserInfo::SetDiamondNum(actionResult->Int("curDiamond"));
        ApplySkillPoints(*actionResult);
    }
};
static const Registered<Action1126> buySkillPoint(ActionType::BuySkillPoint, Command);
