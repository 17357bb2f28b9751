/*
 * Builds heroes from the config tables and raises their levels. AddHero checks that the role may
 * have the hero, fills his equipment slots and skills from his config row and stores him in the
 * role. ResetEquipSlots and SkillUnlockStage also serve the request that raises a hero's stage, so
 * new and promoted heroes follow the same tables.
 */
#include "replies/Heroes.h"

#include "Records.h"

namespace local_server {

const Row& HeroRow(const World& world, int typeId) {
    return world.tables.Find("newFighterConfig", "typeId", typeId);
}

// The special skill is in slot 1, normal skills start at slot 3.
std::vector<Skill> CreateSkills(const Row& hero, int specialLevel, int normalLevel) {
    return {{hero.Int("specialSkillID"), 1, specialLevel},
            {hero.Int("normalSkill1ID"), 3, normalLevel},
            {hero.Int("normalSkill2ID"), 4, normalLevel},
            {hero.Int("normalSkill3ID"), 5, normalLevel}};
}

int SkillUnlockStage(int slot) {
    return slot == 3 ? 2 : slot == 4 ? 4 : slot == 5 ? 7 : 1;
}

int PickRandomHero(World& world, int rarity) {
    std::vector<int> heroTypes;
    for (const auto& [typeId, row] : world.tables.Get("newFighterConfig", "typeId")) {
        // Heroes without a soul stone are left out, since AddHero refuses them.
        if (row.Int("soulStoneID") > 0 && row.Int("rare") == rarity) heroTypes.push_back(typeId);
    }
    return heroTypes.empty() ? 0 : heroTypes[world.random() % heroTypes.size()];
}

void ResetEquipSlots(const World& world, Hero& hero) {
    int suitId = HeroRow(world, hero.typeId).Int("stage" + std::to_string(hero.stage) + "_Suit");
    const Row& suit = world.tables.Find("suitConfig", "typeId", suitId);
    hero.slots.clear();
    for (int i = 1; i <= 6; ++i) hero.slots.push_back({.typeId = suit.Int("equip" + std::to_string(i) + "Id")});
}

Hero& AddHero(World& world, Role& role, int typeId) {
    const Row& row = HeroRow(world, typeId);
    if (row.Int("soulStoneID") <= 0) Refuse("没有这个武将");
    if (role.HasHero(typeId)) Refuse("已经拥有这个武将");

    // At least one star, even if the config gives none.
    Hero hero{.id = world.NewId(), .typeId = typeId, .star = std::max(1, row.Int("initStar"))};
    ResetEquipSlots(world, hero);
    hero.skills = CreateSkills(row, 1, 0);  // higher stages unlock the normal skills
    return role.heroes.emplace_back(std::move(hero));
}

int GainHeroExp(const World& world, const Role& role, Hero& hero, int exp) {
    hero.exp += exp;
    while (true) {
        const int neededExp = world.tables.Find("fighterExpConfig", "level", hero.level).Int("exp_toNextLv");
        // All stored experience is dropped here. If 50 were gained and 30 are left over at this
        // level, 20 are returned; the maximum covers a hero who held more than he gained.
        if (neededExp <= 0) return std::max(0, exp - std::exchange(hero.exp, 0));  // the maximum level
        if (hero.exp < neededExp) return exp;
        if (hero.level >= role.level) {
            // At the lord's level the hero stops one point short of the next level. With 100
            // needed, 90 held and 30 gained, 21 are lost, 99 stay and 9 are returned.
            const int lostExp = hero.exp - (neededExp - 1);
            hero.exp -= lostExp;
            return exp - lostExp;
        }
        hero.exp -= neededExp;
        ++hero.level;
    }
}

bool HasMaxLevel(const World& world, const Hero& hero) {
    return world.tables.Find("fighterExpConfig", "level", hero.level).Int("exp_toNextLv") <= 0;
}

static const Reply allHeroes(1111, [](Request& request, Body& body) {
    body.List(request.role->heroes, [&](const Hero& hero) { WriteHero(body, hero); });
});

}  // namespace local_server
