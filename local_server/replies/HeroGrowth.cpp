// Growth of heroes: equipment, stages, stars and skills.
#include <algorithm>

#include "Records.h"
#include "RegeneratingCounter.h"
#include "replies/Heroes.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int MaxStage = 12;
constexpr int GeneralStoneId = 300;

Hero& FindRequestedHero(const Request& request, const char* key) {
    return request.role->GetHero(request.Int(key));
}

// True if a hero can still gain a level, which raises the limit of his skills, or has an unlocked
// skill below his level. Skills of level 0 are locked and don't count.
bool CanRaiseAnySkill(const Request& request) {
    return std::ranges::any_of(request.role->heroes, [&](const Hero& hero) {
        const auto canBeRaised = [&](const Skill& skill) { return skill.level > 0 && skill.level < hero.level; };
        return !HasMaxLevel(request.world, hero) || std::ranges::any_of(hero.skills, canBeRaised);
    });
}

}  // namespace

static const DailyTask upgradeSkillTask(TaskKind::UpSkill, CanRaiseAnySkill);

static const Reply wearEquipment(1113, [](Request& request, Body& body) {
    Hero& hero = FindRequestedHero(request, "fighterID");
    int typeId = request.Int("equipTypeID");
    int position = request.Int("equipPositionIndex");
    // Positions are counted from 1, so this check keeps position - 1 inside the slots.
    if (position < 1 || position > static_cast<int>(hero.slots.size())) Refuse("没有这个装备位");
    EquipSlot& slot = hero.slots[position - 1];
    // A slot takes only the type that ResetEquipSlots copied from the suit of the hero's stage.
    if (slot.typeId != typeId) Refuse("无法装备");
    const Row& equipment = request.world.tables.Find("fighterEquipConfig", "typeId", typeId);
    if (hero.level < equipment.Int("requireLevel")) Refuse("武将等级不足,无法装备");
    ItemChange paid =
        request.role->PayItem(typeId, slot.isWorn ? 0 : 1);  // costs nothing if the equipment is already worn
    slot.isWorn = true;
    body.Short(typeId).Int(paid.count);
});

static const Reply raiseHeroStage(1116, [](Request& request, Body& body) {
    Hero& hero = FindRequestedHero(request, "fighterID");
    if (hero.stage >= MaxStage) Refuse("武将已达到最高阶");
    if (!std::ranges::all_of(hero.slots, &EquipSlot::isWorn)) Refuse("装备未穿齐");
    ++hero.stage;
    // Must follow the increment, because the suit is looked up by stage. The worn equipment is
    // used up: the new slots all start empty.
    ResetEquipSlots(request.world, hero);
    body.Short(hero.typeId).Int(hero.id).Short(hero.level).Short(hero.stage);
    WriteEquipSlots(body, hero);
    // Finds the skill that unlocks at exactly this stage: slot 3 at stage 2, slot 4 at stage 4,
    // slot 5 at stage 7. Other stages usually bring none.
    const auto skill = std::ranges::find(hero.skills, hero.stage,
                                         [](const Skill& candidate) { return SkillUnlockStage(candidate.slot); });
    // A type id of 0 means that the hero's config has no skill for this slot.
    const bool hasNewSkill = skill != hero.skills.end() && skill->typeId != 0;
    // The skill's fields follow only if this byte is 1.
    body.Byte(hasNewSkill);
    if (!hasNewSkill) return;
    skill->level = 1;
    body.Short(skill->typeId).Short(skill->slot).Short(skill->level);
});

// Soul stones that were spent: the hero's own ones first, then general ones if allowed.
struct SoulStonePayment {
    int stoneTypeId, paidHeroStones, paidUniversalStones;
    ItemChange heroStoneChange, universalStoneChange;
};
// If 30 stones are needed and the bag holds 22 of the hero's own, this pays 22 of them and 8
// general ones. Without permission for general stones it refuses before paying anything.
static SoulStonePayment PaySoulStones(const Request& request, int heroType, int neededStones,
                                      bool canUseUniversalStones) {
    const int stoneTypeId = HeroRow(request.world, heroType).Int("soulStoneID");
    const int heroStonesToPay = std::min(neededStones, request.role->ItemCount(stoneTypeId));
    if (heroStonesToPay < neededStones && !canUseUniversalStones) Refuse("魂石不足");
    // Only general stones can run short here, because heroStonesToPay is capped at what the bag
    // holds. They are paid first, so that a refusal comes before the hero's own stones are
    // touched.
    const ItemChange universalStonesPaid = request.role->PayItem(GeneralStoneId, neededStones - heroStonesToPay);
    return {stoneTypeId, heroStonesToPay, neededStones - heroStonesToPay,
            request.role->PayItem(stoneTypeId, heroStonesToPay), universalStonesPaid};
}
// Writes both kinds even if one of them wasn't needed; its paid amount is 0 then.
static void WriteSoulStonePayment(Body& body, const SoulStonePayment& paid) {
    body.Short(paid.stoneTypeId).Int(paid.paidHeroStones).Int(paid.heroStoneChange.count);
    body.Short(GeneralStoneId).Int(paid.paidUniversalStones).Int(paid.universalStoneChange.count);
}

static const Reply summonHero(1122, [](Request& request, Body& body) {
    const int typeId = request.Int("typeID");
    const int neededStones = HeroRow(request.world, typeId).Int("soul2Fighter");
    if (neededStones <= 0) Refuse("没有这个武将");
    // Checked here although AddHero checks it too, because the stones are paid before AddHero
    // runs.
    if (request.role->HasHero(typeId)) Refuse("已经拥有这个武将");
    const SoulStonePayment paid = PaySoulStones(request, typeId, neededStones, request.Int("useGeneralStone") != 0);
    WriteHero(body, AddHero(request.world, *request.role, typeId));
    WriteSoulStonePayment(body, paid);
});

static const Reply raiseHeroStar(1123, [](Request& request, Body& body) {
    Hero& hero = FindRequestedHero(request, "fighterId");
    const int neededStones =
        request.world.tables.Find("fighterStarParameter", "starlvl", hero.star).Int("fighter2NextStar");
    // The row of the current star holds the price of the next one. The hero is at the top if that
    // price isn't positive or if the next star has no row.
    if (neededStones <= 0 ||
        request.world.tables.Find("fighterStarParameter", "starlvl", hero.star + 1).cells.empty()) {
        Refuse("武将已达到最高星级");
    }
    const SoulStonePayment paid = PaySoulStones(request, hero.typeId, neededStones, request.Int("useGStone") != 0);
    ++hero.star;
    body.Int(hero.id).Short(hero.star);
    WriteSoulStonePayment(body, paid);
});

// --- Skill points and skill levels

namespace {

constexpr int MaxSkillPoints = 10;
constexpr int SecondsPerSkillPoint = 300;
constexpr int SkillPointsPerPurchase = 20;

// A type of its own, by which Role::Of finds this counter.
struct SkillPoints : RegeneratingCounter {};
struct SkillPointPurchases {
    int count = 0;
};

// Updates the count to the current time before returning it. Use this instead of
// Of<SkillPoints>(), or the points regenerated since the last call are left out.
SkillPoints& GetSkillPoints(const Request& request) {
    SkillPoints& points = request.role->Of<SkillPoints>();
    points.UpdateCount(MaxSkillPoints, SecondsPerSkillPoint, request.world.Now());
    return points;
}

int64_t SecondsUntilSkillPoint(const Request& request) {
    return GetSkillPoints(request).SecondsUntilNextPoint(MaxSkillPoints, SecondsPerSkillPoint, request.world.Now());
}

// The first purchase of a day costs 20, the second 40, the third 60.
int SkillPointPrice(const Request& request) {
    return 20 * (1 + request.Daily<SkillPointPurchases>().count);
}

void WriteSkillPoints(const Request& request, Body& body) {
    body.Int(SecondsUntilSkillPoint(request)).Short(GetSkillPoints(request).count).Int(SkillPointPrice(request));
}

// The price of raising a skill from this level to the next. Both formulas give 20000 at level 40,
// so there is no jump; beyond it each level adds 1000 instead of 500, and level 41 costs 21000.
int SkillUpgradePrice(int level) {
    return level <= 40 ? level * 500 : level * 1000 - 20000;
}

}  // namespace

static const Reply skillPoints(1124, [](Request& request, Body& body) { WriteSkillPoints(request, body); });

static const Reply raiseSkillLevel(1125, [](Request& request, Body& body) {
    Hero& hero = FindRequestedHero(request, "fighterId");
    const auto skill = std::ranges::find(hero.skills, request.Int("skillSlot"), &Skill::slot);
    if (skill == hero.skills.end() || skill->typeId == 0 || skill->level == 0) Refuse("没有这个技能");
    if (skill->level >= hero.level) Refuse("技能等级不能超过武将等级！");
    if (GetSkillPoints(request).count <= 0) Refuse("技能点数不足");
    // The price depends on the old level, so it is paid before the level is raised.
    ItemChange paid = request.role->PayItem(Gold, SkillUpgradePrice(skill->level));
    --GetSkillPoints(request).count;
    ++skill->level;
    AddTaskProgress(request, TaskKind::UpSkill);
    body.Short(skill->slot).Short(skill->typeId).Short(skill->level);
    body.Short(GetSkillPoints(request).count).Short(SecondsUntilSkillPoint(request)).Int(paid.count);
});

static const Reply buySkillPoints(1126, [](Request& request, Body& body) {
    if (GetSkillPoints(request).count > 0) Refuse("技能点数还未用完");
    ItemChange paid = request.role->PayItem(Diamond, SkillPointPrice(request));
    // Counted after the payment, which uses the old count. WriteSkillPoints below then reports the
    // price of the next purchase, such as 40 after the first one.
    ++request.Daily<SkillPointPurchases>().count;
    // Added without regard to MaxSkillPoints: a count of 0 becomes 20, not 10.
    GetSkillPoints(request).count += SkillPointsPerPurchase;
    WriteSkillPoints(request, body);
    body.Int(paid.count);
});

}  // namespace local_server
