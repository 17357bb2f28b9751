#include "replies/Chapters.h"

#include <algorithm>

#include "Records.h"

namespace local_server {

namespace {

const Row& BattleRow(const Request& request, int battleId) {
    return request.world.tables.Find("battleConfig", "typeID", battleId);
}

struct Road {
    Chapters::Progress& progress;
    std::vector<int> sequence;  // of the battle's chapter
    int chapter;
    int index;  // of the battle in it
};

Road RoadTo(const Request& request, const Row& battle) {
    Chapters& chapters = request.role->Of<Chapters>();
    const bool common = battle.Int("battleType") == CommonBattle;
    const int chapter = battle.Int("chapterID");
    const Row& row = request.world.tables.Find("chapterConfig", "chapterID", chapter);
    std::vector<int> sequence = row.Ints(common ? "commonBattleSequence" : "eliteBattleSequence");
    const auto found = std::ranges::find(sequence, battle.Int("typeID"));
    if (found == sequence.end()) Refuse("没有这场战役");
    const int index = static_cast<int>(found - sequence.begin());
    return {common ? chapters.common : chapters.elite, std::move(sequence), chapter, index};
}

}  // namespace

void CheckChapterBattle(const Request& request, const Row& battle) {
    const Road road = RoadTo(request, battle);
    const auto& [chapter, index] = road.progress;
    const bool open = index < 0 || road.chapter < chapter || (road.chapter == chapter && road.index <= index);
    if (!open) Refuse("请先通关前面的战役");
    const int attempts = battle.Int("dailyRepeatCnt");
    if (attempts >= 0 && request.Daily<ChaptersDay>().fought[battle.Int("typeID")] >= attempts)
        Refuse("该战役今天攻打的次数已经用完了!");
}

bool AdvanceProgress(const Request& request, const Row& battle) {
    const Road road = RoadTo(request, battle);
    auto& [chapter, index] = road.progress;
    if (road.chapter != chapter || road.index != index) return false;
    if (++index < static_cast<int>(road.sequence.size())) return true;
    const bool isLast = request.world.tables.Find("chapterConfig", "chapterID", chapter + 1).cells.empty();
    index = isLast ? -1 : 0;
    if (!isLast) ++chapter;
    return true;
}

void WriteProgress(Body& body, BattleType type, const Chapters::Progress& progress) {
    body.Short(type).Short(progress.chapter).Short(progress.index);
}

void WriteBattleRecord(const Request& request, Body& body, int battleId) {
    ChaptersDay& day = request.Daily<ChaptersDay>();
    const Row& vip = request.world.tables.Find("VipInfoConfig", "VipID", request.role->vipLevel);
    int attempts = BattleRow(request, battleId).Int("dailyRepeatCnt");
    if (attempts >= 0) attempts = std::max(0, attempts - day.fought[battleId]);  // below 0: as many as one likes
    int purchases = std::max(0, vip.Int("resetEliteCnt") - day.bought[battleId]);
    body.Short(battleId).Short(request.role->Of<Chapters>().stars[battleId]).Short(attempts).Short(purchases);
    body.Int(50 * (1 + day.bought[battleId]));
}

void WriteChapter(const Request& request, Body& body, int chapterId) {
    constexpr int StarsOfBattle = 3;
    Chapters& chapters = request.role->Of<Chapters>();
    const Row& chapter = request.world.tables.Find("chapterConfig", "chapterID", chapterId);
    int stars = 0, all = 0;
    for (int battleId : chapter.Ints("commonBattleSequence")) {
        if (!BattleRow(request, battleId).Int("canRepeat")) continue;
        all += StarsOfBattle;
        if (auto won = chapters.stars.find(battleId); won != chapters.stars.end()) stars += won->second;
    }
    bool award = chapter.Int("anyChapterReward") && !chapters.awarded.contains(chapterId);
    body.Short(chapterId).Short(stars).Short(all).Short(award);
}

static const Reply lineup(1104, [](Request& request, Body& body) { WriteLineup(body, request.role->lineup); });

static const Reply battleRecords(1139, [](Request& request, Body& body) {
    auto stars = request.role->Of<Chapters>().stars;
    body.List(stars, [&](const auto& battle) { WriteBattleRecord(request, body, battle.first); });
});

static const Reply chapters(1210, [](Request& request, Body& body) {
    const Table& rows = request.world.tables.Get("chapterConfig", "chapterID");
    body.List(rows, [&](const auto& row) { WriteChapter(request, body, row.first); });
});

}  // namespace local_server
