#include "BattleAward.h"

#include <algorithm>
#include <map>

#include "replies/Heroes.h"
#include "replies/Lord.h"
#include "replies/Stamina.h"

namespace local_server {

// The number of pieces of a drop that one victory brings: half of them on average. A drop of several pieces always
// brings at least one.
static int DrawCount(const Request& request, int pieces) {
    const int least = pieces > 1 ? 1 : 0;
    return std::uniform_int_distribution(least, pieces - least)(request.world.random);
}

BattleRewards DrawBattleRewards(const Request& request, const Row& battle, int times) {
    std::map<int, int> items;
    for (int i = 0; i < times; ++i)
        for (const auto& [item, count] : battle.Pairs("dropItem"))
            if (const int drawn = DrawCount(request, count)) items[item] += drawn;
    return {.gold = times * battle.Int("gold"), .items = {items.begin(), items.end()}};
}

static void GiveGoods(Role& role, Body& body, const BattleRewards& rewards) {
    const Change gold = role.Gain(Gold, rewards.gold), diamonds = role.Gain(Diamond, rewards.diamonds);
    body.Int(gold.changed).Int(gold.count).Int(diamonds.changed).Int(diamonds.count);
    const std::vector<Change> items = role.Gain(rewards.items);
    body.Int(items.size());
    for (const Change& item : items) body.Short(item.typeId).Int(item.changed).Int(item.count);
}

void GiveBattleRewards(const Request& request, Body& body, const BattleRewards& rewards) {
    GiveGoods(*request.role, body, rewards);
    body.Short(0).Short(0).Short(0);
}

void GiveAward(Request& request, Body& body, const Row& battle, int times, const BattleRewards& rewards,
               const std::vector<int>& heroes) {
    Role& role = *request.role;
    GiveGoods(role, body, rewards);
    const int lordExp = times * battle.Int("lordExp"), heroExp = times * battle.Int("heroExp");
    GainLordExp(request.world, role, lordExp);
    body.Short(1).Short(role.level).Int(lordExp).Int(role.exp);
    body.Short(1).Int(heroes.size());
    for (const int id : heroes) {
        Hero& hero = role.GetHero(id);
        GainHeroExp(request.world, role, hero, heroExp);
        body.Short(hero.typeId).Short(hero.level).Int(heroExp).Int(hero.exp);
    }
    PayStamina(request, std::min(times * battle.Int("strengthCost"), CountStamina(request)));
    body.Short(1);
    WriteStamina(request, body);
}

}  // namespace local_server
