#pragma once
#include "battle/Battlefield.h"

// One skill on a field on which nobody else does anything, driven through the real cast:
//
//     {.skill = 15, .letters = "A100 C5", .field = "enemy 3, enemy 7, enemy 20",
//      .changes = "enemy1 hp -100, enemy1 slowed, enemy2 hp -100"},
//
// "me" stands at 0 and looks along z; the others stand where the number says, and may have marks ("ranged"; a "lord"
// has 3 mana and a unit more each second) and numbers of their own ("enemy 3 level=30 hp=500"); "me hp=200" changes the
// caster. All have level 10, 1000 health and nothing else. Letters that aren't named are 0; effects come from the
// skill's row.
//
// What happens besides, in order, once the cast is through: "enemy1 hits me 100" (a normal attack took that),
// "enemy1 cuts me 100" and "enemy1 burns me 100" (a physical, a magical skill), "enemy1 strikes me" (a normal attack
// landed), "enemy1 casts", "enemy1 dies", "me healed 50", "stage ends", "stage begins".
//
// What the caster's own skill gave him before the fight is a change, too. One is a number's ("me armor_physical +30")
// or a state ("enemy1 stunned": also frozen, silenced, slowed, dead, turned, taunted, and "enemies +1" for who is
// there). Health that isn't named must be as before.
struct SkillCase {
    int skill;
    std::string letters = {};
    int level = 10;
    std::string field = {};
    std::vector<double> chance = {};  // the next draws
    std::string events = {};
    float seconds = 2;  // from the cast, or the events, to the look
    std::string changes = {};
    float later = 0;  // seconds after the first look
    std::string finally = {};
};

class MagicManager;

class SkillBattle : public Battlefield {
protected:
    void Play(const std::vector<SkillCase>& cases) {
        for (const SkillCase& each : cases) Play(each);
    }
    void Play(const SkillCase& row);

    // The same in steps of one's own.
    void Set(const SkillCase& row);  // the field; nobody has cast yet
    bool Cast();                     // false when it may not
    void Happen(const std::string& events);
    void Look(const std::string& changes);  // against the moment of the first cast, or of Remember
    void Remember();
    Fighter* Who(const std::string& name);
    MagicManager* PlaceLord(BattleSide side);  // behind the lines; his mana grows from the next start of a fight on
    void RealTime(float seconds);              // also while the game's own time stands

    BaseSkill* skill = nullptr;
    Fighter* me = nullptr;
    std::map<std::string, Fighter*> squad;

private:
    static std::shared_ptr<FighterBattleAttribute> Dummy();  // whoever has no numbers of his own
    Fighter* Stand(BattleSide side, std::shared_ptr<FighterBattleAttribute> record, float z);
    Fighter* PlaceLord(BattleSide side, const FighterBattleAttribute& record);
    static std::map<std::string, double> NumbersOf(const FighterBattleAttribute& record);
    std::map<std::string, double> NumbersOf(const Fighter* fighter) const;

    std::map<std::string, std::map<std::string, double>> m_before;
    std::map<std::string, int> m_countBefore;
};
