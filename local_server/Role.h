#pragma once

#include <any>
#include <cstdint>
#include <list>
#include <map>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <utility>
#include <vector>

namespace local_server {

// Currencies are stored in the bag like items.
enum Currency { Gold = 1000, Diamond = 1001, SurviveCurrency = 1002, ArenaCurrency = 1003, YunTie = 1004 };

// The new count of an item or currency, and the change.
struct ItemChange {
    int typeId;
    int difference;
    int count;
};

struct EquipSlot {
    int typeId = 0;
    int level = 0;
    bool isWorn = false;
};

struct Skill {
    int typeId = 0;
    int slot = 0;
    int level = 1;
};

struct Hero {
    int id = 0;
    int typeId = 0;
    int level = 1;
    int exp = 0;
    int star = 1;
    int stage = 1;
    std::vector<EquipSlot> slots;
    std::vector<Skill> skills;
};

struct Beast {
    int typeId = 0;
    int level = 0;
    int lucky = 0;
};

struct Lineup {
    std::vector<int> heroes;  // hero ids
    int beast = 0;            // beast type id
};

// Holds one record for each feature that stores data about a role. Records are created empty on first access.
class FeatureRecords {
public:
    template <class T>
    T& Of() {
        std::any& record = records[typeid(T)];
        if (!record.has_value()) record = T();
        return std::any_cast<T&>(record);
    }

    // Returns a record of daily data, which is reset each day.
    template <class T>
    T& Daily(int today) {
        auto& [day, record] = Of<std::pair<int, T>>();
        if (day != today) record = T();
        day = today;
        return record;
    }

private:
    std::unordered_map<std::type_index, std::any> records;
};

// A player's character on this server.
class Role : public FeatureRecords {
public:
    int id = 0;
    std::string nickname;
    std::string icon;
    int64_t createTime = 0;

    int lordTypeId = 1;
    int level = 1;
    int exp = 0;
    int vipLevel = 1;
    int vipExp = 0;
    int payTotal = 0;
    int spentDiamonds = 0;

    std::map<int, int> bag;
    std::vector<Hero> heroes;
    std::vector<Beast> beasts;
    Lineup lineup;

    int ItemCount(int typeId) const;
    bool HasHero(int typeId) const;
    ItemChange GainItem(int typeId, int count);
    ItemChange PayItem(int typeId, int count);  // refuses the request if there isn't enough
    Hero& GetHero(int id);                      // refuses the request if the role doesn't have the hero

    // Overloads for several items, given as pairs of type id and count.
    bool HasItems(const std::vector<std::pair<int, int>>& items) const;
    std::vector<ItemChange> GainItems(const std::vector<std::pair<int, int>>& items);
    std::vector<ItemChange> PayItems(const std::vector<std::pair<int, int>>& items);
};

struct Account {
    std::string name;
    std::string password;  // password hash
    int64_t userId = 0;
    std::string sessionId;  // session of the last login, or empty
    std::list<Role> roles;
};

}  // namespace local_server
