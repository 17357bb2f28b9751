#pragma once
#include "battle/Battlefield.h"

// A test of one skill, cast as in a real battle, while all other fighters stand still:
//
//     {.skill = 15, .parameters = "A100 C5", .field = "enemy 3, enemy 7, enemy 20",
//      .changes = "enemy1 hp -100, enemy1 slowed, enemy2 hp -100"},
//
// `parameters` sets the values A to I of the skill; the others are 0. Its effects are those of the
// tables.
//
// `field` lists the other fighters with their z coordinates, and with attributes that differ from the usual ones:
//
//     enemy 3 level=30 hp=500, friend 2 ranged, friend 4 lord
//
// A lord has 3 mana and recovers one a second. The caster is "me"; he stands at 0 and looks along z. "me hp=200"
// changes his attributes. Everybody has level 10 and 1000 health, and 0 for the rest.
//
// `events` happen one after the other after the cast:
//
//     enemy1 hits me 100     damage of a normal attack
//     enemy1 cuts me 100     damage of a physical skill
//     enemy1 burns me 100    damage of a magical skill
//     enemy1 strikes me      a normal attack lands
//     enemy1 casts, enemy1 dies, me healed 50, stage ends, stage begins
//
// `changes` are compared with the state before the fight, so they include the effects of passive skills: a number ("me
// armor_physical +30"), a state ("enemy1 stunned"; also frozen, silenced, slowed, dead, turned, taunted, free) or the
// size of a side ("enemies +1", "friends 0"). The health of fighters that aren't named must be unchanged.
struct SkillCase {
    int skill;
    std::string parameters = {};
    int level = 10;
    std::string field = {};
    std::vector<double> chance = {};  // results of the next random draws
    std::string events = {};
    float seconds = 2;  // time from the cast, or from the last event, to the check of `changes`
    std::string changes = {};
    float later = 0;  // seconds from the check of `changes` to that of `finally`; 0: no second check
    std::string finally = {};
};

class MagicManager;

class SkillBattle : public Battlefield {
protected:
    void Play(const std::vector<SkillCase>& cases) {
        for (const SkillCase& each : cases) Play(each);
    }
    void Play(const SkillCase& row);

    // The steps of Play, for tests that do more between them.
    void Set(const SkillCase& row);  // places the fighters and starts the fight, without a cast
    bool Cast();                     // false if the skill can't be cast now
    void Happen(const std::string& events);
    void ExpectChanges(const std::string& changes);  // checks changes since Set or the last SaveState
    void SaveState();
    Fighter* FighterNamed(const std::string& name);
    MagicManager* PlaceLord(BattleSide side);  // places a lord behind his side; his mana grows once a fight starts
    void RealTime(float seconds);              // runs frames; this time also passes while the game is paused

    BaseSkill* skill = nullptr;
    Fighter* me = nullptr;
    std::map<std::string, Fighter*> squad;

private:
    static std::shared_ptr<FighterBattleAttribute> Dummy();  // attributes of a fighter of level 10 who does no damage
    Fighter* PlaceAt(BattleSide side, std::shared_ptr<FighterBattleAttribute> record, float z);
    Fighter* PlaceLord(BattleSide side, const FighterBattleAttribute& record);
    static std::map<std::string, double> NumbersOf(const FighterBattleAttribute& record);
    std::map<std::string, double> NumbersOf(const Fighter* fighter) const;

    std::map<std::string, std::map<std::string, double>> m_before;
    std::map<std::string, int> m_countBefore;
};
