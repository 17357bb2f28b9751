// Request 1141: today's weapon and boss battles, and the remaining attempts.
#include "replies/SpecialBattles.h"

#include <algorithm>
#include <map>

#include "replies/Chapters.h"
#include "replies/Guides.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int OpenADay = 2, WinsADay = 3;

const DailyTask bossTask(TaskKind::BossBattles), weaponTask(TaskKind::WeaponBattles);
const Guide weaponsOpen(13), bossesOpen(16);

struct SpecialDay {
    std::map<int, int> won;  // victories by battle type
};

const Table& EntriesOf(const Request& request, int battleType) {
    return request.world.tables.Get(battleType == BossBattle ? "bossBattleConfig" : "weaponBattleConfig", "typeId");
}

std::vector<int> OpenToday(const Request& request, int battleType) {
    std::vector<int> all;
    for (const auto& [id, row] : EntriesOf(request, battleType)) all.push_back(id);
    const int today = request.world.Today(), count = static_cast<int>(all.size());
    const bool isSunday = today % 7 == 3;  // day 0 was a Thursday
    if (isSunday || count <= OpenADay) return all;
    std::vector<int> open;
    for (int i = 0; i < OpenADay; ++i) open.push_back(all[(today * OpenADay + i) % count]);
    std::ranges::sort(open);
    return open;
}

int WinsLeft(const Request& request, int battleType) {
    return std::max(0, WinsADay - request.Daily<SpecialDay>().won[battleType]);
}

bool Offers(const Row& entry, int battleId) {
    for (int difficulty = 1; difficulty <= 5; ++difficulty)
        if (entry.Int("battleConfigId" + std::to_string(difficulty)) == battleId) return true;
    return false;
}

}  // namespace

bool IsSpecial(const Row& battle) {
    const int type = battle.Int("battleType");
    return type == WeaponBattle || type == BossBattle;
}

void CheckSpecialBattle(const Request& request, const Row& battle, int times) {
    const int type = battle.Int("battleType");
    const std::vector<int> open = OpenToday(request, type);
    const auto offers = [&](int id) { return Offers(EntriesOf(request, type).at(id), battle.Int("typeID")); };
    if (std::ranges::none_of(open, offers)) Refuse("这场战役今天没有开放");
    if (WinsLeft(request, type) < times) Refuse("该战役今天攻打的次数已经用完了!");
}

void CountSpecialBattle(const Request& request, const Row& battle, int times) {
    request.Daily<SpecialDay>().won[battle.Int("battleType")] += times;
}

static const Reply battlesOfToday(1141, [](Request& request, Body& body) {
    const int type = request.Int("battleType");
    body.Short(WinsLeft(request, type));
    body.List(OpenToday(request, type), [&](int id) { body.Short(id); });
});

}  // namespace local_server
