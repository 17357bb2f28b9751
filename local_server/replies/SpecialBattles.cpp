// Request 1141: today's weapon and boss battles, and the remaining attempts.
#include "replies/SpecialBattles.h"

#include <algorithm>
#include <map>

#include "replies/Chapters.h"
#include "replies/Guides.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int OpenPerDay = 2, WinsPerDay = 3;

const DailyTask bossBattleTask(TaskKind::BossBattles), weaponBattleTask(TaskKind::WeaponBattles);
const Guide weaponBattleGuide(13), bossBattleGuide(16);

// Starts out empty each day. A battle type without an entry reads as 0 victories, because
// `operator[]` creates it.
struct DailySpecialBattleData {
    std::map<int, int> winsByType;  // victories by battle type
};

// Any type other than BossBattle gets the weapon battle table, so callers must pass one of the
// two.
const Table& SpecialBattleRows(const Request& request, int battleType) {
    return request.world.tables.Get(battleType == BossBattle ? "bossBattleConfig" : "weaponBattleConfig", "typeId");
}

// Moves a window of two entries through the table, by two per day, and wraps at its end. With five
// entries, day 11 opens indexes 22 % 5 = 2 and 3, day 12 opens 4 and 0.
std::vector<int> BattlesOpenToday(const Request& request, int battleType) {
    std::vector<int> allEntryIds;
    for (const auto& [id, row] : SpecialBattleRows(request, battleType)) allEntryIds.push_back(id);
    const int today = request.world.Today(), count = static_cast<int>(allEntryIds.size());
    const bool isSunday = today % 7 == 3;  // day 0 was a Thursday
    if (isSunday || count <= OpenPerDay) return allEntryIds;
    std::vector<int> openEntryIds;
    for (int i = 0; i < OpenPerDay; ++i) openEntryIds.push_back(allEntryIds[(today * OpenPerDay + i) % count]);
    // The wrap can put the last entry before the first one.
    std::ranges::sort(openEntryIds);
    return openEntryIds;
}

// Only victories use up attempts; a lost battle costs nothing here.
int SpecialBattleWinsLeft(const Request& request, int battleType) {
    return std::max(0, WinsPerDay - request.Daily<DailySpecialBattleData>().winsByType[battleType]);
}

bool EntryHasBattle(const Row& entry, int battleId) {
    for (int difficulty = 1; difficulty <= 5; ++difficulty)
        if (entry.Int("battleConfigId" + std::to_string(difficulty)) == battleId) return true;
    return false;
}

}  // namespace

bool IsSpecialBattle(const Row& battle) {
    const int type = battle.Int("battleType");
    return type == WeaponBattle || type == BossBattle;
}

// Changes nothing itself: the victories are recorded separately with AddSpecialBattleWins. An
// entry is open as a whole, with all five of its difficulties.
void CheckSpecialBattle(const Request& request, const Row& battle, int times) {
    const int type = battle.Int("battleType");
    const std::vector<int> openEntryIds = BattlesOpenToday(request, type);
    const auto offersBattle = [&](int id) {
        return EntryHasBattle(SpecialBattleRows(request, type).at(id), battle.Int("typeID"));
    };
    if (std::ranges::none_of(openEntryIds, offersBattle)) Refuse("这场战役今天没有开放");
    // A sweep is refused as a whole: with two victories left, three times fail instead of being
    // cut to two.
    if (SpecialBattleWinsLeft(request, type) < times) Refuse("该战役今天攻打的次数已经用完了!");
}

void AddSpecialBattleWins(const Request& request, const Row& battle, int times) {
    request.Daily<DailySpecialBattleData>().winsByType[battle.Int("battleType")] += times;
}

static const Reply todaysSpecialBattles(1141, [](Request& request, Body& body) {
    const int type = request.Int("battleType");
    body.Short(SpecialBattleWinsLeft(request, type));
    body.List(BattlesOpenToday(request, type), [&](int id) { body.Short(id); });
});

}  // namespace local_server
