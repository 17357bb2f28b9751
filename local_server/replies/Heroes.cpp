#include "replies/Heroes.h"

#include "Records.h"

namespace local_server {

namespace {

const Row& HeroRow(const World& world, int typeId) {
    return world.tables.Find("newFighterConfig", "typeId", typeId);
}

}  // namespace

void TakeSlotsOfStage(const World& world, Hero& hero) {
    int suitId = HeroRow(world, hero.typeId).Int("stage" + std::to_string(hero.stage) + "_Suit");
    const Row& suit = world.tables.Find("suitConfig", "typeId", suitId);
    hero.slots.clear();
    for (int i = 1; i <= 6; ++i) hero.slots.push_back({.typeId = suit.Int("equip" + std::to_string(i) + "Id")});
}

Hero& AddHero(World& world, Role& role, int typeId) {
    const Row& row = HeroRow(world, typeId);
    if (row.Int("soulStoneID") <= 0) Refuse("没有这个武将");
    for (const Hero& hero : role.heroes) {
        if (hero.typeId == typeId) Refuse("已经拥有这个武将");
    }

    Hero hero{.id = world.NewId(), .typeId = typeId, .star = std::max(1, row.Int("initStar"))};
    TakeSlotsOfStage(world, hero);
    // Slots: the special skill, then the three normal ones, which later stages unlock.
    hero.skills = {{row.Int("specialSkillID"), 1, 1},
                   {row.Int("normalSkill1ID"), 3, 0},
                   {row.Int("normalSkill2ID"), 4, 0},
                   {row.Int("normalSkill3ID"), 5, 0}};
    return role.heroes.emplace_back(std::move(hero));
}

void GainHeroExp(const World& world, const Role& role, Hero& hero, int exp) {
    hero.exp += exp;
    while (true) {
        const int needed = world.tables.Find("fighterExpConfig", "level", hero.level).Int("exp_toNextLv");
        if (needed <= 0 || hero.exp < needed) return;
        if (hero.level >= role.level) {
            hero.exp = needed - 1;
            return;
        }
        hero.exp -= needed;
        ++hero.level;
    }
}

static const Reply allHeroes(1111, [](Request& request, Body& body) {
    body.List(request.role->heroes, [&](const Hero& hero) { WriteHero(body, hero); });
});

}  // namespace local_server
