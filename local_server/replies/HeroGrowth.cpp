// Growth of heroes: equipment, stages, stars and skills.
#include <algorithm>

#include "Records.h"
#include "Refill.h"
#include "replies/Heroes.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int LastStage = 12;
constexpr int GeneralStone = 300;

Hero& HeroOf(const Request& request, const char* key) {
    return request.role->GetHero(request.Int(key));
}

}  // namespace

static const DailyTask skillLessons(TaskKind::UpSkill);

static const Reply putOnEquip(1113, [](Request& request, Body& body) {
    Hero& hero = HeroOf(request, "fighterID");
    int typeId = request.Int("equipTypeID");
    int position = request.Int("equipPositionIndex");
    if (position < 1 || position > static_cast<int>(hero.slots.size())) Refuse("没有这个装备位");
    EquipSlot& slot = hero.slots[position - 1];
    if (slot.typeId != typeId) Refuse("无法装备");
    const Row& piece = request.world.tables.Find("fighterEquipConfig", "typeId", typeId);
    if (hero.level < piece.Int("requireLevel")) Refuse("武将等级不足,无法装备");
    Change paid = request.role->Pay(typeId, slot.worn ? 0 : 1);  // costs nothing if the equipment is already worn
    slot.worn = true;
    body.Short(typeId).Int(paid.count);
});

static const Reply upStage(1116, [](Request& request, Body& body) {
    Hero& hero = HeroOf(request, "fighterID");
    if (hero.stage >= LastStage) Refuse("武将已达到最高阶");
    if (!std::ranges::all_of(hero.slots, &EquipSlot::worn)) Refuse("装备未穿齐");
    ++hero.stage;
    TakeSlotsOfStage(request.world, hero);
    body.Short(hero.typeId).Int(hero.id).Short(hero.level).Short(hero.stage);
    WriteSlots(body, hero);
    const auto skill =
        std::ranges::find(hero.skills, hero.stage, [](const Skill& one) { return StageOfSkill(one.slot); });
    const bool learned = skill != hero.skills.end() && skill->typeId != 0;
    body.Byte(learned);
    if (!learned) return;
    skill->level = 1;
    body.Short(skill->typeId).Short(skill->slot).Short(skill->level);
});

// Soul stones that were spent: the hero's own ones first, then general ones if allowed.
struct StonesPaid {
    int stone, own, general;
    Change ownLeft, generalLeft;
};
static StonesPaid PayStones(const Request& request, int heroType, int needed, bool useGeneral) {
    const int stone = HeroRow(request.world, heroType).Int("soulStoneID");
    const int own = std::min(needed, request.role->Count(stone));
    if (own < needed && !useGeneral) Refuse("魂石不足");
    const Change general = request.role->Pay(GeneralStone, needed - own);
    return {stone, own, needed - own, request.role->Pay(stone, own), general};
}
static void WriteStones(Body& body, const StonesPaid& paid) {
    body.Short(paid.stone).Int(paid.own).Int(paid.ownLeft.count);
    body.Short(GeneralStone).Int(paid.general).Int(paid.generalLeft.count);
}

static const Reply summon(1122, [](Request& request, Body& body) {
    const int typeId = request.Int("typeID");
    const int needed = HeroRow(request.world, typeId).Int("soul2Fighter");
    if (needed <= 0) Refuse("没有这个武将");
    if (request.role->HasHero(typeId)) Refuse("已经拥有这个武将");
    const StonesPaid paid = PayStones(request, typeId, needed, request.Int("useGeneralStone") != 0);
    WriteHero(body, AddHero(request.world, *request.role, typeId));
    WriteStones(body, paid);
});

static const Reply upStar(1123, [](Request& request, Body& body) {
    Hero& hero = HeroOf(request, "fighterId");
    const int needed = request.world.tables.Find("fighterStarParameter", "starlvl", hero.star).Int("fighter2NextStar");
    if (needed <= 0 || request.world.tables.Find("fighterStarParameter", "starlvl", hero.star + 1).cells.empty()) {
        Refuse("武将已达到最高星级");
    }
    const StonesPaid paid = PayStones(request, hero.typeId, needed, request.Int("useGStone") != 0);
    ++hero.star;
    body.Int(hero.id).Short(hero.star);
    WriteStones(body, paid);
});

// --- Skill points and skill levels

namespace {

constexpr int MostPoints = 10;
constexpr int SecondsOfPoint = 300;
constexpr int PointsBoughtAtOnce = 20;

struct SkillPoints : Refill {};
struct SkillPointPurchases {
    int count = 0;
};

SkillPoints& Points(const Request& request) {
    SkillPoints& points = request.role->Of<SkillPoints>();
    points.Recount(MostPoints, SecondsOfPoint, request.world.Now());
    return points;
}

int64_t SecondsLeft(const Request& request) {
    return Points(request).SecondsLeft(MostPoints, SecondsOfPoint, request.world.Now());
}

int PriceOfPoints(const Request& request) {
    return 20 * (1 + request.Daily<SkillPointPurchases>().count);
}

void WritePoints(const Request& request, Body& body) {
    body.Int(SecondsLeft(request)).Short(Points(request).count).Int(PriceOfPoints(request));
}

int PriceOfSkill(int level) {
    return level <= 40 ? level * 500 : level * 1000 - 20000;
}

}  // namespace

static const Reply skillPoints(1124, [](Request& request, Body& body) { WritePoints(request, body); });

static const Reply upSkill(1125, [](Request& request, Body& body) {
    Hero& hero = HeroOf(request, "fighterId");
    const auto skill = std::ranges::find(hero.skills, request.Int("skillSlot"), &Skill::slot);
    if (skill == hero.skills.end() || skill->typeId == 0 || skill->level == 0) Refuse("没有这个技能");
    if (skill->level >= hero.level) Refuse("技能等级不能超过武将等级！");
    if (Points(request).count <= 0) Refuse("技能点数不足");
    Change paid = request.role->Pay(Gold, PriceOfSkill(skill->level));
    --Points(request).count;
    ++skill->level;
    CountTask(request, TaskKind::UpSkill);
    body.Short(skill->slot).Short(skill->typeId).Short(skill->level);
    body.Short(Points(request).count).Short(SecondsLeft(request)).Int(paid.count);
});

static const Reply buySkillPoints(1126, [](Request& request, Body& body) {
    if (Points(request).count > 0) Refuse("技能点数还未用完");
    Change paid = request.role->Pay(Diamond, PriceOfPoints(request));
    ++request.Daily<SkillPointPurchases>().count;
    Points(request).count += PointsBoughtAtOnce;
    WritePoints(request, body);
    body.Int(paid.count);
});

}  // namespace local_server
