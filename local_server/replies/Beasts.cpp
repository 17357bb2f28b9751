// Growth of beasts: levels for gold, up to the lord's level, and stages by feeding.
#include <algorithm>

#include "Records.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

Beast& BeastOf(const Request& request, const char* key) {
    const auto beast = std::ranges::find(request.role->beasts, request.Int(key), &Beast::typeId);
    if (beast == request.role->beasts.end() || beast->level == 0) Refuse("没有这个神兽");
    return *beast;
}

const Row& RowOf(const Request& request, const Beast& beast) {
    return request.world.tables.Find("beastConfig", "typeId", beast.typeId);
}

}  // namespace

static const DailyTask beastMeals(TaskKind::FeedBeast);

static const Reply feedBeast(1620, [](Request& request, Body& body) {
    Beast& beast = BeastOf(request, "typeId");
    const Row& row = RowOf(request, beast);
    const int next = row.Int("nextStageTypeId");
    if (next <= 0) Refuse("已达到最高阶了,不能再进阶了!");
    const std::vector<Change> food = request.role->Pay(row.Pairs("upStageFormular"));
    ++beast.lucky;
    CountTask(request, TaskKind::FeedBeast);
    const bool grown = beast.lucky >= row.Int("expToNextStage");
    if (grown) {
        if (request.role->lineup.beast == beast.typeId) request.role->lineup.beast = next;
        beast.typeId = next;
        beast.lucky = 0;
    }
    body.Short(grown).Short(beast.lucky);
    body.List(food, [&](const Change& item) { body.Short(item.typeId).Int(item.count); });
    body.Short(beast.typeId);
});

static const Reply trainBeast(1621, [](Request& request, Body& body) {
    Beast& beast = BeastOf(request, "beastTypeId");
    const int target = request.Int("upToMaxLv") ? request.role->level : beast.level + 1;
    if (beast.level >= request.role->level) Refuse("神兽等级不能超过主公等级:(");
    const int price = request.world.tables.Parameter(32).Int("datanum");
    int64_t cost = 0;
    for (int level = beast.level; level < target; ++level) cost += int64_t{level} * price;
    if (cost > request.role->Count(Gold)) Refuse("金币不足");
    Change paid = request.role->Pay(Gold, static_cast<int>(cost));
    beast.level = target;
    body.Short(beast.level).Int(paid.count);
});

static const Reply buyFood(1622, [](Request& request, Body& body) {
    const Row& row = RowOf(request, BeastOf(request, "typeId"));
    const int count = request.Int("buyCnt");
    if (count <= 0 || count > 1000) Refuse("购买数量错误");
    const int price = row.Int("needItemPrice");
    if (price <= 0) Refuse("该物品无法购买");
    Change paid = request.role->Pay(Diamond, count * price);
    Change gained = request.role->Gain(row.Int("needItem"), count);
    body.Int(paid.count).Int(gained.typeId).Int(gained.count);
});

}  // namespace local_server
