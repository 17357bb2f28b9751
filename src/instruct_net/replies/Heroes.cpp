// Replies 2104, 2111, 2113, 2116, 2122 to 2126 and 2200: heroes and the lineup.
#include "instruct_net/replies/Heroes.h"

#include "app/EngineUtils.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "skills/SkillInfo.h"

// Updates the existing PvE lineup object instead of replacing it, so references to it stay valid.
void Rp_ZhenRongInfo::Apply() {
    UserInfo::pveZhenRong->UpdateFromNet(newZhenRong);
}
static const Registered<Rp_ZhenRongInfo> zhenRongInfo(ResponseInstruction::GetZhenRong_rp);
static const Registered<Rp_ShangZhen> shangZhen(ResponseInstruction::FighterShangZhen_rp);

// Leaves out heroes without a row in the tables.
void Rp_FighterInfo::Apply() {
    for (const NetFighterInfo& fighter : fighters) {
        const auto info = UserInfo::GetFighterDetail(fighter.typeId);
        // The type id found no hero details, so there is nothing to fill; the loop goes on with
        // the next hero, and one unknown id doesn't cost the player the others.
        if (!info) continue;
        // The details are filled in before the hero is added below, so that he joins the player's
        // heroes with his level, stars and equipment already set.
        info->SetInfo(fighter.id, fighter.curLv, fighter.star, fighter.stage, fighter.curExp, fighter.curEquipMap,
                      fighter.skillMap);
        UserInfo::AddEnableFighter(info);
    }
}
static const Registered<Rp_FighterInfo> fighterInfo(ResponseInstruction::FighterInfo_rp);

static const Registered<Rp_PutOnEquip> putOnEquip(ResponseInstruction::PutOnEquip_rp);

void Rp_FighterUpStage::Fields(PacketBody& body) {
    body(Short{fighterTypeId}, upFighterID, Short{fighterCurStage});
    // Needs fighterTypeId, so the id must have been read by the line above before the slots can be
    // handled.
    ReadOrWriteEquipSlots(body, equipMap, fighterTypeId);
    body(FlagAsNumber{anyNewSkill, 0});
    // A new skill isn't part of each promotion. Without one, the body ends at the flag and the
    // three skill members aren't touched.
    if (anyNewSkill) body(Short{skillId}, skillSlotType, Short{skillLv});
}
static const Registered<Rp_FighterUpStage> fighterUpStage(ResponseInstruction::FighterUpStage_rp);

void Fields(PacketBody& body, NetStoneCost& cost) {
    body(Short{cost.typeId}, cost.costNum, cost.curNum);
}
void Rp_SoulStoneSummon::Apply() {
    if (status != StandardStatus::Success) return;
    // Both kinds of stones are set to what is left, not reduced by costNum. The braces make a
    // temporary list of copies, so the loop can't change the reply's members.
    for (const NetStoneCost& cost : {heroStoneCost, universalStoneCost})
        UserInfo::UpdateBagInfo(cost.typeId, cost.curNum);
    UserInfo::AddNewFighter(newFighter);
}
static const Registered<Rp_SoulStoneSummon> soulStoneSummon(ResponseInstruction::SoulStoneSummon_rp);
static const Registered<Rp_FighterUpStar> fighterUpStar(ResponseInstruction::FighterUpStar_rp);

void Fields(PacketBody& body, NetSkillPoints& points) {
    body(points.nextPointTimeLeft, Short{points.curSkillPoint});
    // The time isn't part of the body but taken from the local clock while the fields are handled.
    // It is the moment from which nextPointTimeLeft runs, so the two belong together and must be
    // stored together.
    points.recordTime = EngineUtils::GetTimeNow();
}

// Stores just the price of the next purchase; the points themselves stay in the reply. There is no
// status to check, unlike in Rp_BuySkillPoint.
void Rp_SkillPointInfo::Apply() {
    UserInfo::buyNextSkillPointCost = nextSkillPointCost;
}
static const Registered<Rp_SkillPointInfo> skillPointInfo(ResponseInstruction::GetSkillPointInfo_rp);

void Rp_FighterUpSkill::Fields(PacketBody& body) {
    // points stands for two values in the middle of the body, handled by the overload above, which
    // also renews their recordTime.
    body(Short{fighterTypeId}, fighterId, Short{skillInfo.typeId}, skillInfo.slotType, Short{skillInfo.level}, points,
         costGold, curGold);
}
static const Registered<Rp_FighterUpSkill> fighterUpSkill(ResponseInstruction::FighterUpSkill_rp);

void Rp_BuySkillPoint::Apply() {
    // After a failure the price known so far stays valid, since this reply then doesn't bring a
    // new one.
    if (status == StandardStatus::Success) UserInfo::buyNextSkillPointCost = nextSkillPointCost;
}
static const Registered<Rp_BuySkillPoint> buySkillPoint(ResponseInstruction::BuySkillPoint_rp);
