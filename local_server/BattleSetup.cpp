#include "BattleSetup.h"

#include <algorithm>
#include <map>
#include <set>

#include "replies/Formation.h"
#include "replies/Heroes.h"

namespace local_server {

namespace {

constexpr int NormalMode = 1;
constexpr float SecondsPerMana = 8, ManaPerKill = 0.5f;

void WriteSkills(Body& body, const std::vector<Skill>& skills) {
    std::vector<Skill> learnedSkills;
    std::ranges::copy_if(skills, std::back_inserter(learnedSkills),
                         [](const Skill& skill) { return skill.typeId != 0 && skill.level > 0; });
    body.Int(learnedSkills.size());
    for (const Skill& skill : learnedSkills) body.Short(skill.typeId).Short(skill.slot).Short(skill.level);
}

// The stages of a battle in order.
std::vector<const Row*> FindBattleStages(const Request& request, int battleId) {
    std::map<int, const Row*> stages;
    for (const auto& [id, row] : request.world.tables.Get("battleStageConfig", "stageID"))
        if (row.Int("battleID") == battleId) stages.emplace(row.Int("index"), &row);
    std::vector<const Row*> orderedStages;
    for (const auto& [index, row] : stages) orderedStages.push_back(row);
    return orderedStages;
}

void WriteFighterValues(Body& body, const Hero& hero, const FighterValues& values) {
    body.Int(hero.id).Short(hero.typeId).Short(hero.level).Short(hero.stage);
    values.Write(body);
    WriteSkills(body, hero.skills);
}

void WriteIds(Body& body, const std::vector<int>& ids) {
    body.Int(ids.size());
    for (const int id : ids) body.Int(id);
}

}  // namespace

void WriteTimeLimit(const Request& request, Body& body, const Row& battle) {
    const int type = battle.Int("battleType");
    body.Short(request.world.tables.Find("battleGlobalConfig", "battleType", type).Int("battleTime"));
}

void WriteActiveBonds(const Request& request, Body& body, const Lineup& lineup) {
    const std::vector<int> formationHeroTypes = FormationHeroTypes(request);
    std::set<int> heroTypes(formationHeroTypes.begin(), formationHeroTypes.end());
    for (const int id : lineup.heroes) heroTypes.insert(request.role->GetHero(id).typeId);
    std::vector<int> activeBonds;
    for (const auto& [id, row] : request.world.tables.Get("JiBanConfig", "TypeId")) {
        const std::vector<int> requiredHeroTypes = row.Ints("RequireFighterList");
        if (!requiredHeroTypes.empty() &&
            std::ranges::all_of(requiredHeroTypes, [&](int heroType) { return heroTypes.contains(heroType); }))
            activeBonds.push_back(id);
    }
    WriteIds(body, activeBonds);
}

const Beast* FindLineupBeast(const World& world, const Role& role, const Lineup& lineup) {
    const auto beastKindOf = [&](int typeId) { return world.tables.Find("beastConfig", "typeId", typeId).Int("type"); };
    const auto beast = std::ranges::find(role.beasts, beastKindOf(lineup.beast),
                                         [&](const Beast& ownedBeast) { return beastKindOf(ownedBeast.typeId); });
    return beast == role.beasts.end() ? nullptr : &*beast;
}

void WriteLord(const Request& request, Body& body, const Lineup& lineup) {
    const Role& role = *request.role;
    const Row& row = request.world.tables.Find("lordConfig", "typeId", role.lordTypeId);
    const Beast* beast = FindLineupBeast(request.world, role, lineup);
    for (const Beast& unlockedBeast : role.beasts)  // if the lineup has no beast, use the first unlocked one
        if (!beast && unlockedBeast.level > 0) beast = &unlockedBeast;
    body.Int(role.id).Short(role.lordTypeId).Short(role.level).Short(1);
    FighterValues values = FighterValues::OfLord(request.world.tables, role);
    values.Add(GetFormationBonus(request).health);
    values.Write(body);
    body.Int(row.Int("init_Mana"))
        .Float(SecondsPerMana)
        .Float(row.Float("mana_recover_changeStage"))
        .Float(ManaPerKill);
    body.Short(beast ? beast->typeId : 0).Short(beast ? beast->level : 0);
}

void WriteFighter(const Request& request, Body& body, const Hero& hero) {
    FighterValues values = FighterValues::OfHero(request.world.tables, hero);
    values.Add(GetFormationBonus(request).health);
    WriteFighterValues(body, hero, values);
}

void WriteLordAndHeroes(const Request& request, Body& body, const Lineup& lineup) {
    WriteLord(request, body, lineup);
    body.Int(lineup.heroes.size());
    for (const int id : lineup.heroes) WriteFighter(request, body, request.role->GetHero(id));
}

// A monster's id consists of type, level and star, as in the client.
void WriteMonster(const Request& request, Body& body, int monsterId) {
    Hero hero{.id = monsterId, .typeId = monsterId / 1000, .level = monsterId / 10 % 100, .star = monsterId % 10};
    hero.stage = std::max(1, hero.level / 8) + 1;
    const int skillLevel = std::max(1, hero.level - 10);
    hero.skills = CreateSkills(HeroRow(request.world, hero.typeId), skillLevel, skillLevel);
    WriteFighterValues(body, hero, FighterValues::OfHero(request.world.tables, hero));
}

void WriteBattleSetup(const Request& request, Body& body, const Row& battle, const Lineup& lineup,
                      const BattleRewards& rewards) {
    WriteSetupWithoutEnemies(request, body, battle, lineup, rewards);
    WriteBattleStages(request, body, battle);
}

void WriteSetupWithoutEnemies(const Request& request, Body& body, const Row& battle, const Lineup& lineup,
                              const BattleRewards& rewards) {
    GetFormationBonus(request).record.Write(body);
    WriteActiveBonds(request, body, lineup);
    WriteTimeLimit(request, body, battle);
    body.Int(rewards.gold).Int(rewards.diamonds);
    WriteItems(body, rewards.items);
    WriteLordAndHeroes(request, body, lineup);
}

void WriteBattleStages(const Request& request, Body& body, const Row& battle) {
    body.Short(NormalMode);
    const std::vector<const Row*> stages = FindBattleStages(request, battle.Int("typeID"));
    std::set<int> enemyIds;
    for (const Row* stage : stages) {
        if (const int enemyLordId = stage->Int("enemyLordID")) enemyIds.insert(enemyLordId);
        for (const char* column : {"enemyIDList", "ambushIDList"})
            for (const int monsterId : stage->Ints(column)) enemyIds.insert(monsterId);
    }
    body.Int(enemyIds.size());
    for (const int monsterId : enemyIds) WriteMonster(request, body, monsterId);
    body.Short(stages.size());
    for (const Row* stage : stages) {
        body.Short(stage->Int("stageID")).Int(stage->Int("enemyLordID"));
        WriteIds(body, stage->Ints("enemyIDList"));
        WriteIds(body, stage->Ints("ambushIDList"));
    }
}

}  // namespace local_server
