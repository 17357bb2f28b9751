/*
 * Implements the bag and hero operations of a role. Payments check the stock first and then go
 * through GainItem with a negative count, while a lack of items or an unknown hero ends in Refuse.
 */
#include "Role.h"

#include <algorithm>
#include <limits>

#include "Protocol.h"

namespace local_server {

int Role::ItemCount(int typeId) const {
    auto found = bag.find(typeId);
    return found == bag.end() ? 0 : found->second;
}

// Looks for a hero type, while GetHero looks for the id of one particular hero.
bool Role::HasHero(int typeId) const {
    return std::ranges::count(heroes, typeId, &Hero::typeId) > 0;
}

ItemChange Role::GainItem(int typeId, int count) {
    int& ownedCount = bag[typeId];
    // Adds in 64 bits so that the sum can't overflow before it is clamped: 2147483647 + 1 stays
    // 2147483647, and 3 - 5 gives 0.
    ownedCount = static_cast<int>(std::clamp<int64_t>(int64_t{ownedCount} + count, 0, std::numeric_limits<int>::max()));
    return {typeId, count, ownedCount};
}

ItemChange Role::PayItem(int typeId, int count) {
    // A negative count would turn the payment into a gain.
    if (count < 0 || ItemCount(typeId) < count) {
        Refuse(typeId == Gold ? "金币不足" : typeId == Diamond ? "钻石不足" : "物品不足");
    }
    if (typeId == Diamond) spentDiamonds += count;
    return GainItem(typeId, -count);
}

bool Role::HasItems(const std::vector<std::pair<int, int>>& items) const {
    return std::ranges::all_of(items, [&](const auto& item) { return ItemCount(item.first) >= item.second; });
}

std::vector<ItemChange> Role::GainItems(const std::vector<std::pair<int, int>>& items) {
    std::vector<ItemChange> changes;
    for (auto [typeId, count] : items) changes.push_back(GainItem(typeId, count));
    return changes;
}

std::vector<ItemChange> Role::PayItems(const std::vector<std::pair<int, int>>& items) {
    // Checks the whole list first, so that a missing later item is noticed before an earlier one
    // is paid.
    if (!HasItems(items)) Refuse("物品不足");
    std::vector<ItemChange> changes;
    for (auto [typeId, count] : items) changes.push_back(PayItem(typeId, count));
    return changes;
}

Hero& Role::GetHero(int id) {
    for (Hero& hero : heroes) {
        if (hero.id == id) return hero;
    }
    Refuse("没有这个武将");
}

}  // namespace local_server
