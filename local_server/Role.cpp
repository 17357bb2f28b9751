#include "Role.h"

#include <algorithm>
#include <limits>

#include "Protocol.h"

namespace local_server {

int Role::Count(int typeId) const {
    auto found = bag.find(typeId);
    return found == bag.end() ? 0 : found->second;
}

bool Role::HasHero(int typeId) const {
    return std::ranges::count(heroes, typeId, &Hero::typeId) > 0;
}

Change Role::Gain(int typeId, int count) {
    int& owned = bag[typeId];
    owned = static_cast<int>(std::clamp<int64_t>(int64_t{owned} + count, 0, std::numeric_limits<int>::max()));
    return {typeId, count, owned};
}

Change Role::Pay(int typeId, int count) {
    if (count < 0 || Count(typeId) < count) {
        Refuse(typeId == Gold ? "金币不足" : typeId == Diamond ? "钻石不足" : "物品不足");
    }
    if (typeId == Diamond) spentDiamonds += count;
    return Gain(typeId, -count);
}

bool Role::Has(const std::vector<std::pair<int, int>>& items) const {
    return std::ranges::all_of(items, [&](const auto& item) { return Count(item.first) >= item.second; });
}

std::vector<Change> Role::Gain(const std::vector<std::pair<int, int>>& items) {
    std::vector<Change> changes;
    for (auto [typeId, count] : items) changes.push_back(Gain(typeId, count));
    return changes;
}

std::vector<Change> Role::Pay(const std::vector<std::pair<int, int>>& items) {
    if (!Has(items)) Refuse("物品不足");
    std::vector<Change> changes;
    for (auto [typeId, count] : items) changes.push_back(Pay(typeId, count));
    return changes;
}

Hero& Role::GetHero(int id) {
    for (Hero& hero : heroes) {
        if (hero.id == id) return hero;
    }
    Refuse("没有这个武将");
}

}  // namespace local_server
