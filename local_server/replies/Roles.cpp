/*
 * Creates the players' roles and answers the login requests that create or choose one. AddRole
 * builds the basic role with its first heroes, items, beasts and welcome mail, and each other way
 * to get a role goes through it. The two roles for testing add a layer: AddTestRole raises the
 * basic role to a given progress, then AddVeteranRole and AddConquerorRole add what is special to
 * each. The request handler checks the name before it calls AddRole, which doesn't check anything
 * itself.
 */
#include "replies/Roles.h"

#include <algorithm>

#include "Lords.h"
#include "NameRules.h"
#include "Reply.h"
#include "replies/Chapters.h"
#include "replies/Friends.h"
#include "replies/Guard.h"
#include "replies/Guides.h"
#include "replies/Heroes.h"
#include "replies/Lord.h"
#include "replies/Mails.h"
#include "replies/Mines.h"
#include "replies/Slaves.h"

namespace local_server {

namespace {

constexpr int InitialHeroes[] = {121, 122, 123};
constexpr int NextHeroType = 125;  // the hero whose soul stones are in the initial bag
// Pairs of item type id and count.
constexpr std::pair<int, int> InitialBag[] = {{Gold, 20000}, {Diamond, 500}, {331, 10}, {311, 5}, {341, 2}, {313, 1}};
constexpr int WelcomeMailType = 10;

}  // namespace

// The result refers to the element inside account.roles, not to a copy, so callers can go on
// changing the role through it.
Role& AddRole(World& world, Account& account, const std::string& nickname, int lordTypeId) {
    Role& role = account.roles.emplace_back();
    role.id = world.NewId();
    role.nickname = nickname;
    role.lordTypeId = lordTypeId;
    role.icon = "lord" + std::to_string(lordTypeId);
    role.createTime = world.Now();

    const Table& heroes = world.tables.Get("newFighterConfig", "typeId");
    for (int typeId : InitialHeroes) {
        // The lineup stores the id of the hero, not his type id. Types that the table lacks are
        // skipped, so the lineup can start with fewer than three heroes.
        if (heroes.contains(typeId)) role.lineup.heroes.push_back(AddHero(world, role, typeId).id);
    }
    for (auto [typeId, count] : InitialBag) role.GainItem(typeId, count);
    const Row& nextHeroRow = HeroRow(world, NextHeroType);
    // A soul stone id of 0 means that there is nothing to give.
    if (nextHeroRow.Int("soulStoneID") > 0)
        role.GainItem(nextHeroRow.Int("soulStoneID"), nextHeroRow.Int("soul2Fighter"));

    AddMissingBeasts(world, role);
    for (const Beast& beast : role.beasts) {
        // A lineup beast of 0 means that none is chosen yet, so the first beast with a level above
        // 0 is taken. If there is none, the value stays 0.
        if (beast.level > 0 && role.lineup.beast == 0) role.lineup.beast = beast.typeId;
    }
    SendMail(world, role, {.typeId = WelcomeMailType, .attachments = {{Gold, 10000}, {Diamond, 100}}});
    return role;
}

namespace {

// The progress of an account that is created in advance for testing.
struct TestRoleProgress {
    std::string nickname;
    int level, heroLevel, beastLevel, stage;
    // Chapters 1 up to this number count as won.
    int wonChapterCount;
};

// The first four slots, with the indexes 0 to 3, are worn. The same number therefore serves as the
// index of the fifth slot, which stays open.
constexpr int WornSlotCount = 4;

// Raises a hero to the given progress. The stage must be set before the skills, because it decides
// which of them are learned.
void GrowHero(const World& world, Hero& hero, const TestRoleProgress& progress) {
    hero.level = progress.heroLevel;
    hero.star = std::max(hero.star, 3);
    hero.stage = progress.stage;
    ResetEquipSlots(world, hero);
    for (int i = 0; i < WornSlotCount; ++i) hero.slots[i].isWorn = true;
    for (Skill& skill : hero.skills) {
        const bool isLearned = SkillUnlockStage(skill.slot) <= hero.stage;
        // A learned skill is lower than the hero by its slot number: at hero level 38, the skill
        // in slot 2 gets level 36. The others get 0.
        skill.level = isLearned ? progress.heroLevel - skill.slot : 0;
    }
}

Role& AddTestRole(World& world, Account& account, const TestRoleProgress& progress) {
    constexpr int MaxEquipmentLevel = 15;
    Role& role = AddRole(world, account, progress.nickname, 1);
    role.level = progress.level;
    // AddRole has already made this call, but before the level was raised. The line for the first
    // beast below needs at least one beast.
    AddMissingBeasts(world, role);
    // For testing: the account's first beast is two feedings short of its next stage.
    Beast& beast = role.beasts.front();
    beast.level = progress.beastLevel;
    beast.lucky = world.tables.Find("beastConfig", "typeId", beast.typeId).Int("expToNextStage") - 2;
    for (Hero& hero : role.heroes) GrowHero(world, hero, progress);
    role.GainItem(Gold, 3000000);
    role.GainItem(Diamond, 20000);
    for (const auto& [id, item] : world.tables.Get("itemConfig", "typeID")) {
        constexpr int SoulStoneType = 3;
        // Relies on the currencies having consecutive ids from Gold to YunTie. They are left out
        // so that the amounts of gold and diamonds given above stay as they are.
        const bool isCurrency = id >= Gold && id <= YunTie;
        // Soul stones get 12 to 20 pieces depending on the id, so that the counts differ: id 100
        // gives 12 + 1 = 13. Other items get 60.
        if (!isCurrency) role.GainItem(id, item.Int("type") == SoulStoneType ? 12 + id % 9 : 60);
    }
    // Add the equipment for each hero's fifth slot, and the materials to forge the equipment for the sixth.
    for (const auto& [id, equipment] : world.tables.Get("fighterEquipConfig", "typeId")) {
        if (equipment.Int("requireLevel") <= MaxEquipmentLevel) role.GainItem(id, 3);
    }
    for (const Hero& hero : role.heroes) {
        role.GainItem(hero.slots[WornSlotCount].typeId, 1);
        role.GainItem(HeroRow(world, hero.typeId).Int("soulStoneID"), 70);
    }
    Chapters& chapters = role.Of<Chapters>();
    // With two won chapters, both kinds of chapters continue at the start of chapter 3, and the
    // loop below gives the stars for chapters 1 and 2.
    chapters.common = chapters.elite = {.chapter = progress.wonChapterCount + 1, .index = 0};
    for (int chapter = 1; chapter <= progress.wonChapterCount; ++chapter) {
        const Row& row = world.tables.Find("chapterConfig", "chapterID", chapter);
        for (const char* sequenceColumn : {"commonBattleSequence", "eliteBattleSequence"}) {
            for (const int battle : row.Ints(sequenceColumn)) {
                // Battles that can't be repeated get no entry for their stars.
                if (FindBattle(world, battle).Int("canRepeat")) chapters.starsByBattle[battle] = MaxStars;
            }
        }
    }
    return role;
}

}  // namespace

void AddVeteranRole(World& world, Account& account) {
    constexpr int GoldenKeyId = 318;
    Role& role = AddTestRole(
        world, account,
        {.nickname = "老将", .level = 40, .heroLevel = 38, .beastLevel = 30, .stage = 6, .wonChapterCount = 2});
    // These tutorials count as completed; the others are still offered.
    role.Of<Guides>().startedGuides = {1, 2, 3, 4, 5, 7, 9, 18, 19};
    // Removes the whole stack, including what the loop over all items in AddTestRole has put
    // there.
    role.bag.erase(GoldenKeyId);
    // For testing: one of the NPC lords is already a slave of this role. His model is the hero of his icon.
    Role& slave = NpcLords(world).back();
    const std::string model = HeroRow(world, slave.heroes.front().typeId).Text("prefabName");
    // The bond is stored on both sides: the slave knows his master's id, and the master's list has
    // an entry for the slave. Both must be changed together.
    slave.Of<Slaves>().masterId = role.id;
    role.Of<Friends>().friendIds.push_back(slave.id);
    role.Of<Slaves>().list.push_back({.roleId = slave.id, .model = model, .captureTime = world.Now()});
}

void AddConquerorRole(World& world, Account& account) {
    constexpr int AdditionalHeroes[] = {126, 124, 111, 112, 113, 116, 131, 133, 135, 141, 146};
    const TestRoleProgress progress{
        .nickname = "霸主", .level = 48, .heroLevel = 46, .beastLevel = 40, .stage = 8, .wonChapterCount = 3};
    Role& role = AddTestRole(world, account, progress);
    role.vipLevel = 3;
    // AddTestRole has only raised the heroes that existed then, so each additional one is raised
    // here.
    for (const int hero : AdditionalHeroes) GrowHero(world, AddHero(world, role, hero), progress);
    // Must come after the loop, since index 3 needs at least four heroes. It extends the lineup
    // that AddRole has filled.
    role.lineup.heroes.push_back(role.heroes[3].id);
    role.Of<Guides>().startedGuides = AllGuides();
    role.Of<WonGuardBattles>().wonBattleIds = {8001};  // the only guard battle that can be swept
    AddTestMine(world, role);
}

// The length counts characters, not bytes: in UTF-8, each byte of the form 10xxxxxx continues a
// character and is skipped. "老将" has 6 bytes but counts as 2.
static void CheckNickname(World& world, const std::string& name) {
    constexpr int maxLength = 31;
    const auto isFirstByte = [](unsigned char byte) { return (byte & 0xC0) != 0x80; };
    if (name.empty()) Refuse("请输入你要创建的角色名!");
    if (std::ranges::count_if(name, isFirstByte) > maxLength) Refuse("角色名长度超出限制!");
    CheckName(name);
    if (IsNameTaken(world, name)) Refuse("昵称重复！");
}

static const Reply createRole(
    1107,
    [](Request& request, Body& body) {
        const std::string nickname(TrimName(request.Text("nickName")));
        int lordTypeId = request.Int("roleTypeId");
        if (lordTypeId != 1 && lordTypeId != 2) Refuse("没有这种职业");
        // Deletes a role that was created but never entered: the reply was lost, and the player creates it again.
        std::erase_if(request.account->roles, [](Role& role) { return !role.Of<RolePresence>().hasSentRequest; });
        // Runs after the deletion above, so that a player who repeats a lost creation isn't
        // refused because of his own abandoned role with the same name.
        CheckNickname(request.world, nickname);
        const Role& role = AddRole(request.world, *request.account, nickname, lordTypeId);
        body.Int(role.vipLevel).Int(role.payTotal).Int(role.createTime).Int(role.id);
    },
    Reply::Login);

// Only checks that the role belongs to this account. The choice isn't stored here, and on success
// the handler adds nothing to the body.
static const Reply chooseRole(
    1002,
    [](Request& request, Body&) {
        int id = request.Int("roleId");
        for (const Role& role : request.account->roles) {
            if (role.id == id) return;
        }
        Refuse("没有这个角色");
    },
    Reply::Login);

}  // namespace local_server
