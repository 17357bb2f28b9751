#include "BattleSetup.h"

#include <algorithm>
#include <map>
#include <set>

#include "replies/Formation.h"
#include "replies/Heroes.h"

namespace local_server {

namespace {

constexpr int NormalMode = 1;
constexpr float SecondsOfMana = 8, ManaOfKill = 0.5f;

void WriteSkills(Body& body, const std::vector<Skill>& skills) {
    std::vector<Skill> learned;
    std::ranges::copy_if(skills, std::back_inserter(learned),
                         [](const Skill& skill) { return skill.typeId != 0 && skill.level > 0; });
    body.Int(learned.size());
    for (const Skill& skill : learned) body.Short(skill.typeId).Short(skill.slot).Short(skill.level);
}

// The stages of a battle in order.
std::vector<const Row*> StagesOf(const Request& request, int battleId) {
    std::map<int, const Row*> stages;
    for (const auto& [id, row] : request.world.tables.Get("battleStageConfig", "stageID"))
        if (row.Int("battleID") == battleId) stages.emplace(row.Int("index"), &row);
    std::vector<const Row*> inOrder;
    for (const auto& [index, row] : stages) inOrder.push_back(row);
    return inOrder;
}

void WriteIds(Body& body, const std::vector<int>& ids) {
    body.Int(ids.size());
    for (const int id : ids) body.Int(id);
}

}  // namespace

void WriteBattleTime(const Request& request, Body& body, const Row& battle) {
    const int type = battle.Int("battleType");
    body.Short(request.world.tables.Find("battleGlobalConfig", "battleType", type).Int("battleTime"));
}

void WriteBonds(const Request& request, Body& body, const Lineup& lineup) {
    std::set<int> kinds;
    for (const int id : lineup.heroes) kinds.insert(request.role->GetHero(id).typeId);
    std::vector<int> active;
    for (const auto& [id, row] : request.world.tables.Get("JiBanConfig", "TypeId")) {
        const std::vector<int> needed = row.Ints("RequireFighterList");
        if (!needed.empty() && std::ranges::all_of(needed, [&](int kind) { return kinds.contains(kind); }))
            active.push_back(id);
    }
    WriteIds(body, active);
}

const Beast* BeastIn(const World& world, const Role& role, const Lineup& lineup) {
    const auto kindOf = [&](int typeId) { return world.tables.Find("beastConfig", "typeId", typeId).Int("type"); };
    const auto beast =
        std::ranges::find(role.beasts, kindOf(lineup.beast), [&](const Beast& one) { return kindOf(one.typeId); });
    return beast == role.beasts.end() ? nullptr : &*beast;
}

void WriteLord(const Request& request, Body& body, const Lineup& lineup) {
    const Role& role = *request.role;
    const Row& row = request.world.tables.Find("lordConfig", "typeId", role.lordTypeId);
    const Beast* beast = BeastIn(request.world, role, lineup);
    for (const Beast& one : role.beasts)  // if the lineup has no beast, use the first unlocked one
        if (!beast && one.level > 0) beast = &one;
    body.Int(role.id).Short(role.lordTypeId).Short(role.level).Short(1);
    FighterValues::OfLord(request.world.tables, role).Write(body);
    body.Int(row.Int("init_Mana")).Float(SecondsOfMana).Float(row.Float("mana_recover_changeStage")).Float(ManaOfKill);
    body.Short(beast ? beast->typeId : 0).Short(beast ? beast->level : 0);
}

void WriteFighter(const Request& request, Body& body, const Hero& hero) {
    body.Int(hero.id).Short(hero.typeId).Short(hero.level).Short(hero.stage);
    FighterValues::OfHero(request.world.tables, hero).Write(body);
    WriteSkills(body, hero.skills);
}

void WriteSquad(const Request& request, Body& body, const Lineup& lineup) {
    WriteLord(request, body, lineup);
    body.Int(lineup.heroes.size());
    for (const int id : lineup.heroes) WriteFighter(request, body, request.role->GetHero(id));
}

// A monster's id consists of type, level and star, as in the client.
void WriteMonster(const Request& request, Body& body, int monster) {
    Hero hero{.id = monster, .typeId = monster / 1000, .level = monster / 10 % 100, .star = monster % 10};
    hero.stage = std::max(1, hero.level / 8) + 1;
    const int skillLevel = std::max(1, hero.level - 10);
    hero.skills = SkillsOf(HeroRow(request.world, hero.typeId), skillLevel, skillLevel);
    WriteFighter(request, body, hero);
}

void WriteBattleSetup(const Request& request, Body& body, const Row& battle, const Lineup& lineup,
                      const BattleRewards& rewards) {
    WriteBattleHead(request, body, battle, lineup, rewards);
    WriteStages(request, body, battle);
}

void WriteBattleHead(const Request& request, Body& body, const Row& battle, const Lineup& lineup,
                     const BattleRewards& rewards) {
    FormationBonus(request).Write(body);
    WriteBonds(request, body, lineup);
    WriteBattleTime(request, body, battle);
    body.Int(rewards.gold).Int(rewards.diamonds);
    WriteItems(body, rewards.items);
    WriteSquad(request, body, lineup);
}

void WriteStages(const Request& request, Body& body, const Row& battle) {
    body.Short(NormalMode);
    const std::vector<const Row*> stages = StagesOf(request, battle.Int("typeID"));
    std::set<int> pool;
    for (const Row* stage : stages) {
        if (const int lord = stage->Int("enemyLordID")) pool.insert(lord);
        for (const char* list : {"enemyIDList", "ambushIDList"})
            for (const int monster : stage->Ints(list)) pool.insert(monster);
    }
    body.Int(pool.size());
    for (const int monster : pool) WriteMonster(request, body, monster);
    body.Short(stages.size());
    for (const Row* stage : stages) {
        body.Short(stage->Int("stageID")).Int(stage->Int("enemyLordID"));
        WriteIds(body, stage->Ints("enemyIDList"));
        WriteIds(body, stage->Ints("ambushIDList"));
    }
}

}  // namespace local_server
