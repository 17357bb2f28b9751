#include "replies/Roles.h"

#include "Reply.h"
#include "replies/Heroes.h"
#include "replies/Lord.h"
#include "replies/Mails.h"

namespace local_server {

namespace {

constexpr int FirstHeroes[] = {121, 122, 123};
constexpr int NextHero = 125;  // his soul stones lie in the bag already
constexpr std::pair<int, int> FirstBag[] = {{Gold, 20000}, {Diamond, 500}, {331, 10}, {311, 5}};
constexpr int WelcomeMail = 10;

}  // namespace

Role& AddRole(World& world, Account& account, const std::string& nickname, int lordTypeId) {
    Role& role = account.roles.emplace_back();
    role.id = world.NewId();
    role.nickname = nickname;
    role.lordTypeId = lordTypeId;
    role.icon = "lord" + std::to_string(lordTypeId);
    role.createTime = world.Now();

    const Table& heroes = world.tables.Get("newFighterConfig", "typeId");
    for (int typeId : FirstHeroes) {
        if (heroes.contains(typeId)) role.lineup.heroes.push_back(AddHero(world, role, typeId).id);
    }
    for (auto [typeId, count] : FirstBag) role.Gain(typeId, count);
    const Row& next = world.tables.Find("newFighterConfig", "typeId", NextHero);
    if (next.Int("soulStoneID") > 0) role.Gain(next.Int("soulStoneID"), next.Int("soul2Fighter"));

    MeetBeasts(world, role);
    for (const Beast& beast : role.beasts) {
        if (beast.level > 0 && role.lineup.beast == 0) role.lineup.beast = beast.typeId;
    }
    SendMail(world, role, {.typeId = WelcomeMail, .attachments = {{Gold, 10000}, {Diamond, 100}}});
    return role;
}

static const Reply createRole(
    1107,
    [](Request& request, Body& body) {
        std::string nickname = request.Text("nickName");
        int lordTypeId = request.Int("roleTypeId");
        if (nickname.empty()) Refuse("请输入你要创建的角色名!");
        if (request.world.FindRole(nickname)) Refuse("昵称重复！");
        if (lordTypeId != 1 && lordTypeId != 2) Refuse("没有这种职业");
        Role& role = AddRole(request.world, *request.account, nickname, lordTypeId);
        body.Int(role.vipLevel).Int(role.payTotal).Int(role.createTime).Int(role.id);
    },
    Reply::Login);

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
