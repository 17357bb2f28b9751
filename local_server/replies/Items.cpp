// The bag: selling, crafting and using items.
#include <algorithm>
#include <limits>

#include "Records.h"
#include "replies/Ads.h"
#include "replies/Charge.h"
#include "replies/Heroes.h"
#include "replies/Lord.h"
#include "replies/Stamina.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// These values are compared with the usetype column of the item table, so they must match it.
enum UseType { StaminaItem = 1, HeroExpItem = 2, LordExpItem = 3, VipExpItem = 4, ChargeCard = 5, AdFreeItem = 7 };

// Items that were taken from the bag because the player has used them.
struct UsedItems {
    ItemChange paid;
    int value = 0;  // total effect of the used items, such as the amount of stamina
};
// Pays the items and returns their total effect, which the caller applies. The type check keeps a
// request from consuming items that are meant for another one. The keys are parameters because the
// requests name these fields differently.
UsedItems UseItems(const Request& request, UseType type, const char* idKey, const char* countKey) {
    const int typeId = request.Int(idKey), count = request.Int(countKey);
    const Row& item = request.world.tables.FindItem(typeId);
    if (item.Int("usetype") != type || count <= 0) Refuse("该物品无法使用");
    // Multiplied in 64 bits, because count comes from the request and the product may exceed an
    // int. The limit below makes the cast lossless: 2,000,000 items worth 1000 each are refused.
    const int64_t value = int64_t{count} * item.Int("usevalue");
    if (value > 1'000'000'000) Refuse("使用数量错误");
    return {request.role->PayItem(typeId, count), static_cast<int>(value)};
}
UsedItems UseItems(const Request& request, UseType type) {
    return UseItems(request, type, "itemId", "itemNum");
}

// The condition of useExpItemTask: false if all heroes are at the maximum level, where experience
// items have no effect.
bool CanAnyHeroGainExp(const Request& request) {
    return std::ranges::any_of(request.role->heroes,
                               [&](const Hero& hero) { return !HasMaxLevel(request.world, hero); });
}

}  // namespace

static const DailyTask useStaminaItemTask(TaskKind::UseStrengthItem);
static const DailyTask useExpItemTask(TaskKind::UseExpItem, CanAnyHeroGainExp);

static const Reply allItems(1112, [](Request& request, Body& body) {
    WriteItems(body, request.role->bag);
    WriteStamina(request, body);
    WriteStaminaPrice(request, body);
});

static const Reply sellItem(1114, [](Request& request, Body& body) {
    const int typeId = request.Int("typeId"), count = request.Int("sellNum");
    const int price = request.world.tables.FindItem(typeId).Int("price");
    if (price <= 0) Refuse("该物品无法出售");
    if (count <= 0) Refuse("出售数量错误");
    // The gold must fit before the items are paid. Comparing with the remaining room avoids adding
    // to the current amount, which could overflow. Once the check has passed, the int product
    // count * price fits too.
    const int goldUntilLimit = std::numeric_limits<int>::max() - request.role->ItemCount(Gold);
    if (int64_t{count} * price > goldUntilLimit) Refuse("金币已达上限");
    const ItemChange sold = request.role->PayItem(typeId, count);
    const ItemChange gold = request.role->GainItem(Gold, count * price);
    body.Int(gold.difference).Int(gold.count).Short(typeId).Int(sold.count);
});

static const Reply craftItem(1115, [](Request& request, Body& body) {
    constexpr int LordEquipmentType = 3;
    const int typeId = request.Int("typeId");
    const int formulaId = request.world.tables.FindItem(typeId).Int("compoundFomularID");
    const Row& formula = request.world.tables.Find("compoundFomularConfig", "typeID", formulaId);
    // A formula id of 0 marks an item that can't be crafted.
    if (formulaId == 0 || formula.cells.empty()) Refuse("该物品无法合成");
    std::vector<std::pair<int, int>> materials;
    // The columns are numbered from 1: mat1Type, mat1ID, mat1Count, then mat2Type and so on.
    for (int i = 1; i <= formula.Int("needTypeCount"); ++i) {
        const std::string keyPrefix = "mat" + std::to_string(i);
        // A single material of this type rules out the recipe. Nothing has been paid at this
        // point.
        if (formula.Int(keyPrefix + "Type") == LordEquipmentType) Refuse("该物品无法合成");
        materials.emplace_back(formula.Int(keyPrefix + "ID"), formula.Int(keyPrefix + "Count"));
    }
    // Checks all materials before the first is paid, so that a shortage of one doesn't cost the
    // player the others.
    if (!request.role->HasItems(materials)) Refuse("材料不足,无法合成！");
    const std::vector<ItemChange> paid = request.role->PayItems(materials);
    body.Short(typeId).Int(request.role->GainItem(typeId, 1).count);
    body.List(paid, [&](const ItemChange& item) { body.Short(item.typeId).Int(item.count); });
});

static const Reply useStaminaItem(1163, [](Request& request, Body& body) {
    const UsedItems usedItems = UseItems(request, StaminaItem, "itemTypeId", "useNum");
    GainStamina(request, usedItems.value);
    // Progress counts the used items, not their stamina. UseItems has already refused counts below
    // 1.
    AddTaskProgress(request, TaskKind::UseStrengthItem, request.Int("useNum"));
    WriteStamina(request, body);
    body.Short(usedItems.paid.typeId).Int(usedItems.paid.count);
});

static const Reply useHeroExpItem(1164, [](Request& request, Body& body) {
    Hero& hero = request.role->GetHero(request.Int("fighterId"));
    const int neededExp = request.world.tables.Find("fighterExpConfig", "level", hero.level).Int("exp_toNextLv");
    // At the lord's level GainHeroExp keeps at most neededExp - 1, so further items would be
    // wasted. With 100 needed, a hero with 99 is refused and one with 98 is not.
    const bool hasMaxExp = hero.level == request.role->level && hero.exp >= neededExp - 1;
    if (hero.level > request.role->level || hasMaxExp) Refuse("武将等级不能超过主公等级");
    // Paid only after the hero was checked, so that a refusal above costs no items.
    const UsedItems usedItems = UseItems(request, HeroExpItem, "useTypeId", "useNum");
    GainHeroExp(request.world, *request.role, hero, usedItems.value);
    AddTaskProgress(request, TaskKind::UseExpItem, request.Int("useNum"));
    body.Int(hero.id)
        .Short(hero.level)
        .Int(usedItems.value)
        .Int(hero.exp)
        .Short(usedItems.paid.typeId)
        .Int(usedItems.paid.count);
});

static const Reply useLordExpItem(1166, [](Request& request, Body& body) {
    // Checked before UseItems, which would otherwise take items that can't raise the lord any
    // more.
    if (HasMaxLevel(request.world, *request.role)) Refuse("主公已达到最高等级");
    const UsedItems usedItems = UseItems(request, LordExpItem);
    GainLordExp(request.world, *request.role, usedItems.value);
    body.Int(usedItems.paid.count).Int(usedItems.value).Int(request.role->exp).Int(request.role->level);
});

static const Reply useVipExpItem(1167, [](Request& request, Body& body) {
    // As with the lord's level, this must come before the items are taken.
    if (HasMaxVipLevel(request.world, *request.role)) Refuse("VIP已达到最高等级");
    const UsedItems usedItems = UseItems(request, VipExpItem);
    GainVipExp(request.world, *request.role, usedItems.value);
    body.Int(usedItems.paid.count).Int(usedItems.value).Int(request.role->vipExp).Int(request.role->vipLevel);
});

static const Reply useChargeCard(1168, [](Request& request, Body& body) {
    const UsedItems usedItems = UseItems(request, ChargeCard);
    // Credited before the payments are written, so that the reply is built from the new state.
    CreditPayment(request, usedItems.value);
    body.Short(1).Int(usedItems.paid.count);
    WritePayments(request, body);
});

static const Reply useAdFreeItem(1169, [](Request& request, Body& body) {
    constexpr int SecondsPerDay = 24 * 60 * 60;
    const UsedItems usedItems = UseItems(request, AdFreeItem);
    int64_t& adFreeEndTime = request.role->Of<AdFreePeriod>().endTime;
    // A running period is extended from its end; an expired one restarts now. With 2 days left, an
    // item worth 7 gives 9 days. The product needs 64 bits, since the value may reach
    // 1'000'000'000.
    adFreeEndTime = std::max(adFreeEndTime, request.world.Now()) + int64_t{usedItems.value} * SecondsPerDay;
    body.Short(1).Int(usedItems.paid.count);
});

}  // namespace local_server
