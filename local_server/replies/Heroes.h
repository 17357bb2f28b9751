#pragma once

#include "World.h"

namespace local_server {

// Adds a newly recruited hero: first star and stage, no equipment. Refuses the request if the hero is unknown or the
// role already has him.
Hero& AddHero(World& world, Role& role, int typeId);

const Row& HeroRow(const World& world, int typeId);
std::vector<Skill> CreateSkills(const Row& hero, int specialLevel, int normalLevel);
int SkillUnlockStage(int slot);

// Returns the type id of a random hero of this rarity, or 0 if there is none.
int PickRandomHero(World& world, int rarity);

// Sets the equipment slots of the hero's stage, all empty.
void ResetEquipSlots(const World& world, Hero& hero);

// Adds experience and raises the hero's level, up to the lord's level. Returns how much the hero has gained: the
// surplus is lost.
int GainHeroExp(const World& world, const Role& role, Hero& hero, int exp);
bool HasMaxLevel(const World& world, const Hero& hero);  // true if no lord's level allows him more experience

}  // namespace local_server
