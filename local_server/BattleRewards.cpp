#include "BattleRewards.h"

#include <algorithm>
#include <map>

#include "replies/Heroes.h"
#include "replies/Lord.h"
#include "replies/Stamina.h"

namespace local_server {

// The number of pieces of a drop that one victory brings: half of them on average. A drop of several pieces always
// brings at least one.
static int RollDropCount(const Request& request, int maxCount) {
    const int minCount = maxCount > 1 ? 1 : 0;
    return std::uniform_int_distribution(minCount, maxCount - minCount)(request.world.random);
}

BattleRewards RollBattleRewards(const Request& request, const Row& battle, int times) {
    std::map<int, int> items;
    for (int i = 0; i < times; ++i)
        for (const auto& [item, count] : battle.Pairs("dropItem"))
            if (const int droppedCount = RollDropCount(request, count)) items[item] += droppedCount;
    return {.gold = times * battle.Int("gold"), .items = {items.begin(), items.end()}};
}

static void GiveCurrenciesAndItems(Role& role, Body& body, const BattleRewards& rewards) {
    const ItemChange gold = role.GainItem(Gold, rewards.gold), diamonds = role.GainItem(Diamond, rewards.diamonds);
    body.Int(gold.difference).Int(gold.count).Int(diamonds.difference).Int(diamonds.count);
    const std::vector<ItemChange> items = role.GainItems(rewards.items);
    body.Int(items.size());
    for (const ItemChange& item : items) body.Short(item.typeId).Int(item.difference).Int(item.count);
}

void GiveBattleRewards(const Request& request, Body& body, const BattleRewards& rewards) {
    GiveCurrenciesAndItems(*request.role, body, rewards);
    body.Short(0).Short(0).Short(0);
}

void GiveRewardsAndExp(Request& request, Body& body, const Row& battle, int times, const BattleRewards& rewards,
                       const std::vector<int>& heroes) {
    Role& role = *request.role;
    GiveCurrenciesAndItems(role, body, rewards);
    const int lordExp = GainLordExp(request.world, role, times * battle.Int("lordExp"));
    const int heroExp = times * battle.Int("heroExp");
    body.Short(1).Short(role.level).Int(lordExp).Int(role.exp);
    body.Short(1).Int(heroes.size());
    for (const int id : heroes) {
        Hero& hero = role.GetHero(id);
        const int gainedExp = GainHeroExp(request.world, role, hero, heroExp);
        body.Short(hero.typeId).Short(hero.level).Int(gainedExp).Int(hero.exp);
    }
    PayStamina(request, std::min(times * battle.Int("strengthCost"), CurrentStamina(request)));
    body.Short(1);
    WriteStamina(request, body);
}

}  // namespace local_server
