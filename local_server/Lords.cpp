/*
 * Creates the lords that the server runs and looks lords up by id or name. CreateNpcLord draws
 * type, heroes and beast from a random generator seeded with the lord's id, so the order of the
 * draws decides how he turns out. Lords are kept in three places: the accounts, a list that
 * NpcLords fills when it finds it empty, and a map for ids that neither of them has. FindLord
 * searches the first two; GetOrCreateLord also looks in the map and adds a lord there if he is
 * missing.
 */
#include "Lords.h"

#include <algorithm>
#include <map>

#include "replies/Heroes.h"
#include "replies/Lord.h"

namespace local_server {

namespace {

constexpr int FirstNpcLordId = 2001, NpcLordCount = 60, MinNpcLordLevel = 5;
constexpr int MaxHeroesInLineup = 4;
constexpr int LevelIdBase = 90000;  // additional NPC lords with a higher id have the level of their distance to it

// Holds the lords that GetOrCreateLord made. References to them stay valid while others are added,
// as std::map doesn't move its elements.
struct AdditionalLords {
    std::map<int, Role> lordsById;
};

// A name from the pool that players use as well. Each NPC lord gets a different one.
std::string CreateNpcName(const World& world, int id, bool isMan) {
    const Table& pool = world.tables.Get("NickNamePool", "");
    if (pool.empty()) return "主公" + std::to_string(id);
    const std::string column = std::string(id % 3 ? "oneSecondName" : "twoSecondName") + (isMan ? "Man" : "Woman");
    std::vector<std::string> givenNames;  // given names of the pool; some of its rows have only a family name
    for (const auto& [number, row] : pool)
        if (!row.Text(column).empty()) givenNames.push_back(row.Text(column));
    // Ids that share a family name differ by a multiple of the pool's size, and the quotient moves
    // each on to another given name. With 100 rows, id 2001 takes family name 1 and given name 20
    // + 1 = 21, id 2101 family name 1 and given name 22.
    const size_t familyNameIndex = static_cast<size_t>(id) % pool.size();
    const size_t givenNameIndex = static_cast<size_t>(id) / pool.size() + familyNameIndex;
    return std::next(pool.begin(), static_cast<std::ptrdiff_t>(familyNameIndex))->second.Text("firstName") +
           (givenNames.empty() ? "" : givenNames[givenNameIndex % givenNames.size()]);
}

// The highest equipment stage that a hero of this level can wear.
int MaxEquipmentStage(const World& world, const Row& hero, int level) {
    // Stage 1 is the least result and isn't checked. The search ends at the first stage whose
    // equip1Id piece is missing or needs a higher level, so later stages aren't looked at.
    int stage = 1;
    for (int nextStage = 2; nextStage <= 12; ++nextStage) {
        const Row& suit =
            world.tables.Find("suitConfig", "typeId", hero.Int("stage" + std::to_string(nextStage) + "_Suit"));
        const Row& equipment = world.tables.Find("fighterEquipConfig", "typeId", suit.Int("equip1Id"));
        if (equipment.cells.empty() || equipment.Int("requireLevel") > level) break;
        stage = nextStage;
    }
    return stage;
}

Hero CreateNpcHero(const World& world, int id, int typeId, int level, unsigned randomValue) {
    const Row& row = HeroRow(world, typeId);
    Hero hero{.id = id, .typeId = typeId, .level = level};
    // At level 40 with randomValue % 10 = 7, this is 1 + 47 / 15 = 4 stars. The lower bound of
    // std::clamp must not exceed the upper one, so initStar can be 5 at most.
    hero.star = std::clamp(1 + (level + static_cast<int>(randomValue % 10)) / 15, std::max(1, row.Int("initStar")), 5);
    hero.stage = MaxEquipmentStage(world, row, level);
    ResetEquipSlots(world, hero);
    for (size_t i = 0; i < hero.slots.size(); ++i) hero.slots[i].isWorn = i < randomValue % 7;
    hero.skills = CreateSkills(row, level, std::max(0, level - 5));
    for (Skill& skill : hero.skills)
        if (SkillUnlockStage(skill.slot) > hero.stage) skill.level = 0;
    return hero;
}

// Counts the rows of the table, which is the highest level as long as levels run from 1 without a
// gap.
int MaxLordLevel(const World& world) {
    return static_cast<int>(world.tables.Get("lordExpConfig", "level").size());
}

}  // namespace

Role CreateNpcLord(const World& world, int id, int level) {
    level = std::min(level, MaxLordLevel(world));
    // The draws below share this generator, so adding, removing or moving one changes the later
    // ones for the same id.
    std::mt19937 generator(id);
    Role role;
    role.id = id;
    role.lordTypeId = 1 + static_cast<int>(generator() % 2);
    role.icon = "lord" + std::to_string(role.lordTypeId);
    role.nickname = CreateNpcName(world, id, role.lordTypeId == 1);
    role.createTime = world.Now() - (1 + level) * 86400;
    role.level = level;

    std::vector<int> heroTypes;
    for (const auto& [typeId, row] : world.tables.Get("newFighterConfig", "typeId")) {
        if (row.Int("soulStoneID") > 0) heroTypes.push_back(typeId);
    }
    std::shuffle(heroTypes.begin(), heroTypes.end(), generator);
    // Start the lineup with a hero for the front line.
    const auto frontHero =
        std::ranges::find_if(heroTypes, [&](int heroType) { return HeroRow(world, heroType).Int("profession") <= 2; });
    if (frontHero != heroTypes.end()) std::iter_swap(heroTypes.begin(), frontHero);
    // Lords of a high level have heroes for three troops, others only for one.
    const size_t count = std::clamp(level / 3, MaxHeroesInLineup, 3 * MaxHeroesInLineup);
    // Level 30 gives 30 / 3 = 10 heroes, levels below 15 give 4 and levels from 36 on give 12,
    // unless there are fewer hero types.
    for (size_t i = 0; i < std::min(count, heroTypes.size()); ++i) {
        const int levelReduction =
            static_cast<int>(i) / MaxHeroesInLineup * 2;  // heroes of later troops have lower levels
        // Hero ids leave two digits for the index, so lord 2001 has heroes from 200100 to 200111
        // at most.
        role.heroes.push_back(CreateNpcHero(world, id * 100 + static_cast<int>(i), heroTypes[i],
                                            std::max(1, level - levelReduction), generator()));
        if (i < MaxHeroesInLineup) role.lineup.heroes.push_back(role.heroes.back().id);
    }
    // The lord's icon shows his first hero.
    if (!role.heroes.empty()) role.icon = "hero" + std::to_string(role.heroes.front().typeId);
    AddMissingBeasts(world, role);
    // These are pointers into role.beasts, so missing beasts have to be added before this point.
    std::vector<Beast*> unlockedBeasts;
    for (Beast& beast : role.beasts) {
        if (beast.level > 0) unlockedBeasts.push_back(&beast);
    }
    // Level 20 gives beasts of level 15. At level 1 the division yields 0, which the loop above
    // treats as locked, so 1 is the minimum.
    for (Beast* beast : unlockedBeasts) beast->level = std::max(1, level * 3 / 4);
    if (!unlockedBeasts.empty()) role.lineup.beast = unlockedBeasts[generator() % unlockedBeasts.size()]->typeId;
    return role;
}

std::list<Role>& NpcLords(World& world) {
    if (world.npcLords.empty()) {
        const int maxLevel = std::min(MaxLordLevel(world), 64);
        for (int i = 0; i < NpcLordCount; ++i) {
            // With a maxLevel of 64, the first lord has level 5 and the last one 5 + 59 * 59 / 60
            // = 63.
            const int level = MinNpcLordLevel + i * (maxLevel - MinNpcLordLevel) / NpcLordCount;
            world.npcLords.push_back(CreateNpcLord(world, FirstNpcLordId + i, std::max(MinNpcLordLevel, level)));
        }
    }
    return world.npcLords;
}

// Players are searched first, so the NPC lords are only created once no player matches. Lords that
// GetOrCreateLord added aren't searched. The pointer leads to the stored role, so changes through
// it are kept.
template <class Predicate>
static Role* FindLordIf(World& world, Predicate predicate) {
    for (Account& account : world.accounts) {
        const auto role = std::ranges::find_if(account.roles, predicate);
        if (role != account.roles.end()) return &*role;
    }
    const auto npcLord = std::ranges::find_if(NpcLords(world), predicate);
    return npcLord == NpcLords(world).end() ? nullptr : &*npcLord;
}

Role* FindLord(World& world, int id) {
    return FindLordIf(world, [id](const Role& role) { return role.id == id; });
}

Role* FindLord(World& world, const std::string& nickname) {
    return FindLordIf(world, [&](const Role& role) { return role.nickname == nickname; });
}

Role& GetOrCreateLord(World& world, int id) {
    if (Role* lord = FindLord(world, id)) return *lord;
    std::map<int, Role>& lords = world.Of<AdditionalLords>().lordsById;
    const auto found = lords.find(id);
    if (found != lords.end()) return found->second;
    // Id 90030 means level 30. Other positive ids get a level from 12 to 51, such as 12 + 21007 %
    // 40 = 19 for id 3001. CreateNpcLord still lowers it to the highest lord level.
    const int level = id > LevelIdBase ? id - LevelIdBase : 12 + id * 7 % 40;
    return lords.emplace(id, CreateNpcLord(world, id, level)).first->second;
}

// The level must be at least 1, because id 90000 isn't above LevelIdBase and would get level 12.
// Calls with the same level share one lord.
Role& GetNpcLordOfLevel(World& world, int level) {
    return GetOrCreateLord(world, LevelIdBase + level);
}

bool IsPlayer(const World& world, int id) {
    return std::ranges::any_of(
        world.accounts, [id](const Account& account) { return std::ranges::count(account.roles, id, &Role::id) != 0; });
}

}  // namespace local_server
