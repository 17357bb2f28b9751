#pragma once

#include "World.h"

namespace local_server {

// Gives the role a hero as it is recruited: its first star and stage, nothing worn. Refuses one that is unknown or
// owned.
Hero& AddHero(World& world, Role& role, int typeId);

const Row& HeroRow(const World& world, int typeId);
std::vector<Skill> SkillsOf(const Row& hero, int specialLevel, int normalLevel);
int StageOfSkill(int slot);  // at which a hero learns what stands there

// One of those whom players can have, of this rarity or of any. 0 when there is none.
int AnyHero(World& world, int rarity = 0);

// The pieces that the hero's stage asks for, none of them worn.
void TakeSlotsOfStage(const World& world, Hero& hero);

// Raises the hero's level as far as the experience goes, but not above the lord's.
void GainHeroExp(const World& world, const Role& role, Hero& hero, int exp);

}  // namespace local_server
