#include "replies/Chapters.h"

#include <algorithm>

#include "Records.h"

namespace local_server {

namespace {

Chapters::Progress& ProgressIn(const Request& request, int battleType) {
    Chapters& chapters = request.role->Of<Chapters>();
    return battleType == CommonBattle ? chapters.common : chapters.elite;
}

struct Road {
    Chapters::Progress& progress;
    Chapters::Progress place;  // chapter and index of the requested battle
    int length;                // number of battles in this chapter
};

Road RoadTo(const Request& request, const Row& battle) {
    const int type = battle.Int("battleType"), chapter = battle.Int("chapterID");
    const Row& row = request.world.tables.Find("chapterConfig", "chapterID", chapter);
    const std::vector<int> sequence = row.Ints(type == CommonBattle ? "commonBattleSequence" : "eliteBattleSequence");
    const auto found = std::ranges::find(sequence, battle.Int("typeID"));
    if (found == sequence.end()) Refuse("没有这场战役");
    return {.progress = ProgressIn(request, type),
            .place = {.chapter = chapter, .index = static_cast<int>(found - sequence.begin())},
            .length = static_cast<int>(sequence.size())};
}

int PurchasesLeft(const Request& request, int battleId) {
    const Row& vip = request.world.tables.Find("VipInfoConfig", "VipID", request.role->vipLevel);
    return std::max(0, vip.Int("resetEliteCnt") - request.Daily<ChaptersDay>().bought[battleId]);
}

int PurchasePrice(const Request& request, int battleId) {
    return 50 * (1 + request.Daily<ChaptersDay>().bought[battleId]);
}

struct StarCount {
    int won = 0, all = 0;
};

StarCount CountStars(const Request& request, const Row& chapter) {
    const std::map<int, int>& stars = request.role->Of<Chapters>().stars;
    StarCount count;
    for (int battleId : chapter.Ints("commonBattleSequence")) {
        if (!BattleRow(request.world, battleId).Int("canRepeat")) continue;
        count.all += AllStars;
        if (auto won = stars.find(battleId); won != stars.end()) count.won += won->second;
    }
    return count;
}

int AttemptsLeft(const Request& request, const Row& battle) {
    const int attempts = battle.Int("dailyRepeatCnt");
    if (attempts < 0) return attempts;  // a negative value means unlimited attempts
    return std::max(0, attempts - request.Daily<ChaptersDay>().fought[battle.Int("typeID")]);
}

void CheckAttempts(const Request& request, const Row& battle, int times) {
    const int attempts = AttemptsLeft(request, battle);
    if (attempts >= 0 && attempts < times) Refuse("该战役今天攻打的次数已经用完了!");
}

}  // namespace

const Row& BattleRow(const World& world, int battleId) {
    return world.tables.Find("battleConfig", "typeID", battleId);
}

bool IsOfChapter(const Row& battle) {
    return battle.Int("battleType") == CommonBattle || battle.Int("battleType") == EliteBattle;
}

bool IsWon(const Request& request, int battleId) {
    const Road road = RoadTo(request, BattleRow(request.world, battleId));
    return road.progress.index < 0 || road.place < road.progress;
}

void CheckChapterBattle(const Request& request, const Row& battle) {
    const Road road = RoadTo(request, battle);
    if (road.progress.index >= 0 && road.place > road.progress) Refuse("请先通关前面的战役");
    CheckAttempts(request, battle, 1);
}

bool AdvanceProgress(const Request& request, const Row& battle) {
    const Road road = RoadTo(request, battle);
    if (road.place != road.progress) return false;
    auto& [chapter, index] = road.progress;
    if (++index < road.length) return true;
    const bool isLast = request.world.tables.Find("chapterConfig", "chapterID", chapter + 1).cells.empty();
    index = isLast ? -1 : 0;
    if (!isLast) ++chapter;
    return true;
}

void WriteProgress(const Request& request, Body& body, BattleType type) {
    const Chapters::Progress& progress = ProgressIn(request, type);
    body.Short(type).Short(progress.chapter).Short(progress.index);
}

void WriteBattleRecord(const Request& request, Body& body, int battleId) {
    body.Short(battleId).Short(request.role->Of<Chapters>().stars[battleId]);
    body.Short(AttemptsLeft(request, BattleRow(request.world, battleId)));
    body.Short(PurchasesLeft(request, battleId)).Int(PurchasePrice(request, battleId));
}

void WriteChapter(const Request& request, Body& body, int chapterId) {
    const Row& chapter = request.world.tables.Find("chapterConfig", "chapterID", chapterId);
    const StarCount stars = CountStars(request, chapter);
    bool award = chapter.Int("anyChapterReward") && !request.role->Of<Chapters>().awarded.contains(chapterId);
    body.Short(chapterId).Short(stars.won).Short(stars.all).Short(award);
}

void CheckSweeps(const Request& request, const Row& battle, int times) {
    if (request.role->Of<Chapters>().stars[battle.Int("typeID")] < AllStars) Refuse("三星通关后才能扫荡");
    CheckAttempts(request, battle, times);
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

static const Reply chapterAward(1211, [](Request& request, Body& body) {
    const int chapterId = request.Int("cId");
    const Row& chapter = request.world.tables.Find("chapterConfig", "chapterID", chapterId);
    const StarCount stars = CountStars(request, chapter);
    if (!chapter.Int("anyChapterReward") || stars.won < stars.all) Refuse("还不能领取章节奖励");
    if (!request.role->Of<Chapters>().awarded.insert(chapterId).second) Refuse("章节奖励已经领取过了");
    WriteChanges(body, request.role->Gain(chapter.Pairs("reward")));
});

static const Reply buyAttempts(1640, [](Request& request, Body& body) {
    const int battleId = request.Int("battleConfigId");
    ChaptersDay& day = request.Daily<ChaptersDay>();
    if (!request.role->Of<Chapters>().stars.contains(battleId) || day.fought[battleId] == 0) Refuse("无需重置");
    if (PurchasesLeft(request, battleId) == 0) Refuse("今日可重置次数为0");
    const Change paid = request.role->Pay(Diamond, PurchasePrice(request, battleId));
    ++day.bought[battleId];
    day.fought[battleId] = 0;
    body.Int(paid.count);
    WriteBattleRecord(request, body, battleId);
});

}  // namespace local_server
