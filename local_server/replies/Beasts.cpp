// Growth of beasts: levels for gold, up to the lord's level, and stages by feeding.
#include <algorithm>

#include "Records.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// The name of the request's field is a parameter because the requests use different ones. A beast
// at level 0 counts as not owned. The result refers to the role's own entry, so callers change it
// in place.
Beast& FindRequestedBeast(const Request& request, const char* key) {
    const auto beast = std::ranges::find(request.role->beasts, request.Int(key), &Beast::typeId);
    if (beast == request.role->beasts.end() || beast->level == 0) Refuse("没有这个神兽");
    return *beast;
}

const Row& BeastRow(const Request& request, const Beast& beast) {
    return request.world.tables.Find("beastConfig", "typeId", beast.typeId);
}

// A beast can be fed only while its row names a next stage, the same condition that feedBeast
// checks.
bool CanFeedAnyBeast(const Request& request) {
    return std::ranges::any_of(request.role->beasts, [&](const Beast& beast) {
        return beast.level > 0 && BeastRow(request, beast).Int("nextStageTypeId") > 0;
    });
}

}  // namespace

static const DailyTask feedBeastTask(TaskKind::FeedBeast, CanFeedAnyBeast);

static const Reply feedBeast(1620, [](Request& request, Body& body) {
    Beast& beast = FindRequestedBeast(request, "typeId");
    const Row& row = BeastRow(request, beast);
    const int nextStageTypeId = row.Int("nextStageTypeId");
    if (nextStageTypeId <= 0) Refuse("已达到最高阶了,不能再进阶了!");
    const std::vector<ItemChange> usedFood = request.role->PayItems(row.Pairs("upStageFormular"));
    ++beast.lucky;
    AddTaskProgress(request, TaskKind::FeedBeast);
    // Each feeding adds 1. With expToNextStage 10, the feeding that raises lucky from 9 to 10
    // changes the stage and resets lucky to 0. The result is kept in a variable because the reply
    // needs it after that reset.
    const bool hasReachedStage = beast.lucky >= row.Int("expToNextStage");
    if (hasReachedStage) {
        // The lineup refers to the beast by typeId, so it must be compared and updated before the
        // beast takes its new id. Otherwise it would keep an id that the role no longer has.
        if (request.role->lineup.beast == beast.typeId) request.role->lineup.beast = nextStageTypeId;
        beast.typeId = nextStageTypeId;
        beast.lucky = 0;
    }
    body.Short(hasReachedStage).Short(beast.lucky);
    body.List(usedFood, [&](const ItemChange& item) { body.Short(item.typeId).Int(item.count); });
    body.Short(beast.typeId);
});

static const Reply trainBeast(1621, [](Request& request, Body& body) {
    Beast& beast = FindRequestedBeast(request, "beastTypeId");
    // Trains either one level or straight to the lord's level. The next check ensures that the
    // target is above the beast's level and not above the lord's.
    const int targetLevel = request.Int("upToMaxLv") ? request.role->level : beast.level + 1;
    if (beast.level >= request.role->level) Refuse("神兽等级不能超过主公等级:(");
    const int price = request.world.tables.FindGameParameter(32).Int("datanum");
    int64_t cost = 0;
    // Leaving a level costs that level times the price. At a price of 100, going from 3 to 6 costs
    // (3 + 4 + 5) * 100 = 1200.
    for (int level = beast.level; level < targetLevel; ++level) cost += int64_t{level} * price;
    // The sum is compared in 64 bits, before it is narrowed to int for the payment.
    if (cost > request.role->ItemCount(Gold)) Refuse("金币不足");
    ItemChange paid = request.role->PayItem(Gold, static_cast<int>(cost));
    beast.level = targetLevel;
    body.Short(beast.level).Int(paid.count);
});

static const Reply buyFood(1622, [](Request& request, Body& body) {
    const Row& row = BeastRow(request, FindRequestedBeast(request, "typeId"));
    const int count = request.Int("buyCnt");
    // The upper limit also bounds the product with the price below, which is computed as int.
    if (count <= 0 || count > 1000) Refuse("购买数量错误");
    const int price = row.Int("needItemPrice");
    if (price <= 0) Refuse("该物品无法购买");
    ItemChange paid = request.role->PayItem(Diamond, count * price);
    ItemChange gained = request.role->GainItem(row.Int("needItem"), count);
    body.Int(paid.count).Int(gained.typeId).Int(gained.count);
});

}  // namespace local_server
