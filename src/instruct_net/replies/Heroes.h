/*
 * Defines the replies for the lineup, the hero list, equipment, promotions, soul stones and
 * skills. Fields maps the members to the binary body in their fixed order, with stone costs and
 * skill points as shared records that have overloads of their own. Only some replies change the
 * player's data in Apply; the others, such as those for promotion, stars and skill upgrades, keep
 * their results for whoever reads the reply.
 */
#pragma once

#include <vector>

#include "instruct_net/BaseResponse.h"
#include "instruct_net/Records.h"
#include "net/records/NetFighterInfo.h"

struct Rp_ZhenRongInfo : PacketResponse {
    NetZhenRongInfo newZhenRong;
    void Fields(PacketBody& body) override { body(newZhenRong); }
    void Apply() override;
};

// The numbers are written out because they are the status values of the reply; a new status must
// not renumber the existing ones.
enum class ShangZhenStatus { Success = 0, Full = 1, AlreadyInZhen = 2, NoSuchFighter = 3 };
struct Rp_ShangZhen : StatusResponse<ShangZhenStatus> {};

// All heroes of the player.
struct Rp_FighterInfo : PacketResponse {
    std::vector<NetFighterInfo> fighters;
    void Fields(PacketBody& body) override { body(fighters); }
    void Apply() override;
};

struct Rp_PutOnEquip : StatusResponse<> {
    int curEquipType = 0, curEquipNum = 0;
    void Fields(PacketBody& body) override { body(Short{curEquipType}, curEquipNum); }
};

struct Rp_FighterUpStage : StatusResponse<> {
    int fighterTypeId = 0;
    int upFighterID = 0;
    int fighterCurStage = 0;
    // Filled with the help of fighterTypeId, which stands before it in the body.
    EquipSlotMap equipMap;
    // Check this before using the skill members below, which are part of the body only if it is
    // true.
    bool anyNewSkill = false;
    int skillId = 0;
    SkillSlotType skillSlotType{};
    int skillLv = 0;

    void Fields(PacketBody& body) override;
};

// The soul stones that were spent, and how many are left.
struct NetStoneCost {
    int typeId = 0, costNum = 0, curNum = 0;
};
void Fields(PacketBody& body, NetStoneCost& cost);

struct Rp_SoulStoneSummon : StatusResponse<> {
    NetFighterInfo newFighter;
    // Two records, since a summon can draw on the hero's own stones and on universal ones. Their
    // order in Fields is the only thing that tells them apart.
    NetStoneCost heroStoneCost, universalStoneCost;
    void Fields(PacketBody& body) override { body(newFighter, heroStoneCost, universalStoneCost); }
    void Apply() override;
};

struct Rp_FighterUpStar : StatusResponse<> {
    int fighterTypeId = 0, fighterId = 0, fighterStar = 0;
    NetStoneCost heroStoneCost, universalStoneCost;
    // Has the same two stone records as the summon, but no Apply of its own, so this reply by
    // itself doesn't update the bag.
    void Fields(PacketBody& body) override {
        body(Short{fighterTypeId}, fighterId, Short{fighterStar}, heroStoneCost, universalStoneCost);
    }
};

// Skill points regenerate up to a limit, counted from the time of the reply.
struct NetSkillPoints {
    int nextPointTimeLeft = 0;  // seconds
    int curSkillPoint = 0;
    // Not sent by the server: Fields sets it from the local clock. Without it, nextPointTimeLeft
    // couldn't be judged later, as it is only true at that moment.
    int recordTime = 0;
};
void Fields(PacketBody& body, NetSkillPoints& points);

struct Rp_SkillPointInfo : PacketResponse {
    NetSkillPoints points;
    int nextSkillPointCost = 0;
    void Fields(PacketBody& body) override { body(points, nextSkillPointCost); }
    void Apply() override;
};

// Brings the new skill level together with the points and gold left, so one reply covers
// everything the upgrade changed.
struct Rp_FighterUpSkill : StatusResponse<> {
    int fighterTypeId = 0, fighterId = 0;
    NetSkillInfo skillInfo;
    NetSkillPoints points;
    int costGold = 0, curGold = 0;
    void Fields(PacketBody& body) override;
};

struct Rp_BuySkillPoint : StatusResponse<> {
    NetSkillPoints points;
    int costDiamond = 0, curDiamond = 0;
    // The price of the following purchase, not the one just paid, which is costDiamond. This is
    // the value Apply stores.
    int nextSkillPointCost = 0;
    void Fields(PacketBody& body) override { body(points, costDiamond, curDiamond, nextSkillPointCost); }
    void Apply() override;
};
