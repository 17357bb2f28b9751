// The bag: selling, crafting and using items.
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

enum UseType { ForStamina = 1, ForHero = 2, ForLord = 3, ForVip = 4, AsPayment = 5, AgainstAdvertisements = 7 };

// Items that were taken from the bag because the player has used them.
struct Used {
    Change paid;
    int value = 0;  // total effect of the used items, such as the amount of stamina
};
Used Use(const Request& request, UseType type, const char* idKey, const char* countKey) {
    const int typeId = request.Int(idKey), count = request.Int(countKey);
    const Row& item = request.world.tables.Item(typeId);
    if (item.Int("usetype") != type || count <= 0) Refuse("该物品无法使用");
    const int64_t value = int64_t{count} * item.Int("usevalue");
    if (value > 1'000'000'000) Refuse("使用数量错误");
    return {request.role->Pay(typeId, count), static_cast<int>(value)};
}
Used Use(const Request& request, UseType type) {
    return Use(request, type, "itemId", "itemNum");
}

}  // namespace

static const DailyTask meals(TaskKind::UseStrengthItem), pills(TaskKind::UseExpItem);

static const Reply allItems(1112, [](Request& request, Body& body) {
    WriteItems(body, request.role->bag);
    WriteStamina(request, body);
    WriteStaminaPrice(request, body);
});

static const Reply sell(1114, [](Request& request, Body& body) {
    const int typeId = request.Int("typeId"), count = request.Int("sellNum");
    const int price = request.world.tables.Item(typeId).Int("price");
    if (price <= 0) Refuse("该物品无法出售");
    if (count <= 0) Refuse("出售数量错误");
    const int room = std::numeric_limits<int>::max() - request.role->Count(Gold);
    if (int64_t{count} * price > room) Refuse("金币已达上限");
    const Change sold = request.role->Pay(typeId, count);
    const Change gold = request.role->Gain(Gold, count * price);
    body.Int(gold.changed).Int(gold.count).Short(typeId).Int(sold.count);
});

static const Reply compound(1115, [](Request& request, Body& body) {
    constexpr int WornByLord = 3;
    const int typeId = request.Int("typeId");
    const int formulaId = request.world.tables.Item(typeId).Int("compoundFomularID");
    const Row& formula = request.world.tables.Find("compoundFomularConfig", "typeID", formulaId);
    if (formulaId == 0 || formula.cells.empty()) Refuse("该物品无法合成");
    std::vector<std::pair<int, int>> materials;
    for (int i = 1; i <= formula.Int("needTypeCount"); ++i) {
        const std::string mat = "mat" + std::to_string(i);
        if (formula.Int(mat + "Type") == WornByLord) Refuse("该物品无法合成");
        materials.emplace_back(formula.Int(mat + "ID"), formula.Int(mat + "Count"));
    }
    if (!request.role->Has(materials)) Refuse("材料不足,无法合成！");
    const std::vector<Change> paid = request.role->Pay(materials);
    body.Short(typeId).Int(request.role->Gain(typeId, 1).count);
    body.List(paid, [&](const Change& item) { body.Short(item.typeId).Int(item.count); });
});

static const Reply useForStamina(1163, [](Request& request, Body& body) {
    const Used used = Use(request, ForStamina, "itemTypeId", "useNum");
    GainStamina(request, used.value);
    CountTask(request, TaskKind::UseStrengthItem, request.Int("useNum"));
    WriteStamina(request, body);
    body.Short(used.paid.typeId).Int(used.paid.count);
});

static const Reply useForHero(1164, [](Request& request, Body& body) {
    Hero& hero = request.role->GetHero(request.Int("fighterId"));
    const int needed = request.world.tables.Find("fighterExpConfig", "level", hero.level).Int("exp_toNextLv");
    const bool isFull = hero.level == request.role->level && hero.exp >= needed - 1;
    if (hero.level > request.role->level || isFull) Refuse("武将等级不能超过主公等级");
    const Used used = Use(request, ForHero, "useTypeId", "useNum");
    GainHeroExp(request.world, *request.role, hero, used.value);
    CountTask(request, TaskKind::UseExpItem, request.Int("useNum"));
    body.Int(hero.id).Short(hero.level).Int(used.value).Int(hero.exp).Short(used.paid.typeId).Int(used.paid.count);
});

static const Reply useForLord(1166, [](Request& request, Body& body) {
    if (HasTopLevel(request.world, *request.role)) Refuse("主公已达到最高等级");
    const Used used = Use(request, ForLord);
    GainLordExp(request.world, *request.role, used.value);
    body.Int(used.paid.count).Int(used.value).Int(request.role->exp).Int(request.role->level);
});

static const Reply useForVip(1167, [](Request& request, Body& body) {
    if (HasTopVipLevel(request.world, *request.role)) Refuse("VIP已达到最高等级");
    const Used used = Use(request, ForVip);
    GainVipExp(request.world, *request.role, used.value);
    body.Int(used.paid.count).Int(used.value).Int(request.role->vipExp).Int(request.role->vipLevel);
});

static const Reply useAsPayment(1168, [](Request& request, Body& body) {
    const Used used = Use(request, AsPayment);
    BookPayment(request, used.value);
    body.Short(1).Int(used.paid.count);
    WritePayments(request, body);
});

static const Reply useAgainstAdvertisements(1169, [](Request& request, Body& body) {
    constexpr int Day = 24 * 60 * 60;
    const Used used = Use(request, AgainstAdvertisements);
    int64_t& until = request.role->Of<FreeOfAdvertisements>().until;
    until = std::max(until, request.world.Now()) + int64_t{used.value} * Day;
    body.Short(1).Int(used.paid.count);
});

}  // namespace local_server
