#include "Lords.h"

#include <algorithm>
#include <map>

#include "replies/Heroes.h"
#include "replies/Lord.h"

namespace local_server {

namespace {

constexpr int FirstNeighbour = 2001, Neighbourhood = 60, LowestLevel = 5;
constexpr int HeroesWhoFight = 4;
constexpr int IdOfLevel0 = 90000;  // additional NPC lords with a higher id have the level of their distance to it

struct AdditionalLords {
    std::map<int, Role> byId;
};

// A name from the pool that players use as well. Each NPC lord gets a different one.
std::string NameOf(const World& world, int id, bool isMan) {
    const Table& pool = world.tables.Get("NickNamePool", "");
    if (pool.empty()) return "主公" + std::to_string(id);
    const std::string column = std::string(id % 3 ? "oneSecondName" : "twoSecondName") + (isMan ? "Man" : "Woman");
    std::vector<std::string> given;  // given names of the pool; some of its rows have only a family name
    for (const auto& [number, row] : pool)
        if (!row.Text(column).empty()) given.push_back(row.Text(column));
    const size_t family = static_cast<size_t>(id) % pool.size();
    const size_t own = static_cast<size_t>(id) / pool.size() + family;
    return std::next(pool.begin(), static_cast<std::ptrdiff_t>(family))->second.Text("firstName") +
           (given.empty() ? "" : given[own % given.size()]);
}

// The highest equipment stage that a hero of this level can wear.
int StageOf(const World& world, const Row& hero, int level) {
    int stage = 1;
    for (int next = 2; next <= 12; ++next) {
        const Row& suit = world.tables.Find("suitConfig", "typeId", hero.Int("stage" + std::to_string(next) + "_Suit"));
        const Row& piece = world.tables.Find("fighterEquipConfig", "typeId", suit.Int("equip1Id"));
        if (piece.cells.empty() || piece.Int("requireLevel") > level) break;
        stage = next;
    }
    return stage;
}

Hero HeroOf(const World& world, int id, int typeId, int level, unsigned chance) {
    const Row& row = HeroRow(world, typeId);
    Hero hero{.id = id, .typeId = typeId, .level = level};
    hero.star = std::clamp(1 + (level + static_cast<int>(chance % 10)) / 15, std::max(1, row.Int("initStar")), 5);
    hero.stage = StageOf(world, row, level);
    TakeSlotsOfStage(world, hero);
    for (size_t i = 0; i < hero.slots.size(); ++i) hero.slots[i].worn = i < chance % 7;
    hero.skills = SkillsOf(row, level, std::max(0, level - 5));
    for (Skill& skill : hero.skills)
        if (StageOfSkill(skill.slot) > hero.stage) skill.level = 0;
    return hero;
}

int HighestLevel(const World& world) {
    return static_cast<int>(world.tables.Get("lordExpConfig", "level").size());
}

}  // namespace

Role MakeLord(const World& world, int id, int level) {
    level = std::min(level, HighestLevel(world));
    std::mt19937 chance(id);
    Role role;
    role.id = id;
    role.lordTypeId = 1 + static_cast<int>(chance() % 2);
    role.icon = "lord" + std::to_string(role.lordTypeId);
    role.nickname = NameOf(world, id, role.lordTypeId == 1);
    role.createTime = world.Now() - (1 + level) * 86400;
    role.level = level;

    std::vector<int> kinds;
    for (const auto& [typeId, row] : world.tables.Get("newFighterConfig", "typeId")) {
        if (row.Int("soulStoneID") > 0) kinds.push_back(typeId);
    }
    std::shuffle(kinds.begin(), kinds.end(), chance);
    // Start the lineup with a hero for the front line.
    const auto guard =
        std::ranges::find_if(kinds, [&](int kind) { return HeroRow(world, kind).Int("profession") <= 2; });
    if (guard != kinds.end()) std::iter_swap(kinds.begin(), guard);
    // Lords of a high level have heroes for three troops, others only for one.
    const size_t count = std::clamp(level / 3, HeroesWhoFight, 3 * HeroesWhoFight);
    for (size_t i = 0; i < std::min(count, kinds.size()); ++i) {
        const int behind = static_cast<int>(i) / HeroesWhoFight * 2;  // heroes of later troops have lower levels
        role.heroes.push_back(
            HeroOf(world, id * 100 + static_cast<int>(i), kinds[i], std::max(1, level - behind), chance()));
        if (i < HeroesWhoFight) role.lineup.heroes.push_back(role.heroes.back().id);
    }
    // The lord's icon shows his first hero.
    if (!role.heroes.empty()) role.icon = "hero" + std::to_string(role.heroes.front().typeId);
    AddMissingBeasts(world, role);
    std::vector<Beast*> joined;
    for (Beast& beast : role.beasts) {
        if (beast.level > 0) joined.push_back(&beast);
    }
    for (Beast* beast : joined) beast->level = std::max(1, level * 3 / 4);
    if (!joined.empty()) role.lineup.beast = joined[chance() % joined.size()]->typeId;
    return role;
}

std::list<Role>& NpcLords(World& world) {
    if (world.neighbours.empty()) {
        const int highest = std::min(HighestLevel(world), 64);
        for (int i = 0; i < Neighbourhood; ++i) {
            const int level = LowestLevel + i * (highest - LowestLevel) / Neighbourhood;
            world.neighbours.push_back(MakeLord(world, FirstNeighbour + i, std::max(LowestLevel, level)));
        }
    }
    return world.neighbours;
}

template <class Is>
static Role* Find(World& world, Is is) {
    for (Account& account : world.accounts) {
        const auto role = std::ranges::find_if(account.roles, is);
        if (role != account.roles.end()) return &*role;
    }
    const auto neighbour = std::ranges::find_if(NpcLords(world), is);
    return neighbour == NpcLords(world).end() ? nullptr : &*neighbour;
}

Role* FindLord(World& world, int id) {
    return Find(world, [id](const Role& role) { return role.id == id; });
}

Role* FindLord(World& world, const std::string& nickname) {
    return Find(world, [&](const Role& role) { return role.nickname == nickname; });
}

Role& LordOf(World& world, int id) {
    if (Role* lord = FindLord(world, id)) return *lord;
    std::map<int, Role>& lords = world.Of<AdditionalLords>().byId;
    const auto found = lords.find(id);
    if (found != lords.end()) return found->second;
    const int level = id > IdOfLevel0 ? id - IdOfLevel0 : 12 + id * 7 % 40;
    return lords.emplace(id, MakeLord(world, id, level)).first->second;
}

Role& LordOfLevel(World& world, int level) {
    return LordOf(world, IdOfLevel0 + level);
}

bool IsPlayed(const World& world, int id) {
    return std::ranges::any_of(
        world.accounts, [id](const Account& account) { return std::ranges::count(account.roles, id, &Role::id) != 0; });
}

}  // namespace local_server
