/*
 * Decides which chapter battles a role may fight and keeps his progress, stars, daily attempts and
 * chapter rewards. Access and first victories both rest on LocateBattle, which turns a battle into
 * a chapter and index and pairs it with the role's stored progress. CheckChapterBattle runs before
 * a battle starts; after a win AdvanceProgress moves the progress, and the write functions then
 * report the new state. Stars and claimed rewards are held in Chapters, attempts and their
 * purchases in DailyChapterData.
 */
#include "replies/Chapters.h"

#include <algorithm>

#include "Records.h"
#include "replies/Guard.h"

namespace local_server {

namespace {

// Every type other than CommonBattle gets the elite progress.
Chapters::Progress& FindProgress(const Request& request, int battleType) {
    Chapters& chapters = request.role->Of<Chapters>();
    return battleType == CommonBattle ? chapters.common : chapters.elite;
}

struct BattleLocation {
    // Refers to the role's stored progress, so a change made through it lasts.
    Chapters::Progress& progress;
    Chapters::Progress position;  // chapter and index of the requested battle
    int battlesInChapter;
};

// Finds the battle in its chapter's sequence for its type. In a sequence 101, 102, 103, battle 102
// has index 1 and battlesInChapter is 3. A battle that the sequence doesn't list refuses the whole
// request.
BattleLocation LocateBattle(const Request& request, const Row& battle) {
    const int type = battle.Int("battleType"), chapter = battle.Int("chapterID");
    const Row& row = request.world.tables.Find("chapterConfig", "chapterID", chapter);
    const std::vector<int> sequence = row.Ints(type == CommonBattle ? "commonBattleSequence" : "eliteBattleSequence");
    const auto found = std::ranges::find(sequence, battle.Int("typeID"));
    if (found == sequence.end()) Refuse("没有这场战役");
    return {.progress = FindProgress(request, type),
            .position = {.chapter = chapter, .index = static_cast<int>(found - sequence.begin())},
            .battlesInChapter = static_cast<int>(sequence.size())};
}

int AttemptPurchasesLeft(const Request& request, int battleId) {
    const Row& vip = request.world.tables.Find("VipInfoConfig", "VipID", request.role->vipLevel);
    return std::max(0, vip.Int("resetEliteCnt") - request.Daily<DailyChapterData>().attemptPurchasesByBattle[battleId]);
}

// The price rises with each purchase of the day for this battle: 50, then 100, then 150.
int AttemptPurchasePrice(const Request& request, int battleId) {
    return 50 * (1 + request.Daily<DailyChapterData>().attemptPurchasesByBattle[battleId]);
}

struct StarCount {
    int won = 0, maximum = 0;
};

// Counts only common battles that can be repeated, since only those record stars. A chapter with 5
// common battles, 4 of them repeatable, has a maximum of 12.
StarCount CountStars(const Request& request, const Row& chapter) {
    const std::map<int, int>& stars = request.role->Of<Chapters>().starsByBattle;
    StarCount count;
    for (int battleId : chapter.Ints("commonBattleSequence")) {
        if (!FindBattle(request.world, battleId).Int("canRepeat")) continue;
        count.maximum += MaxStars;
        if (auto won = stars.find(battleId); won != stars.end()) count.won += won->second;
    }
    return count;
}

int AttemptsLeft(const Request& request, const Row& battle) {
    const int attempts = battle.Int("dailyRepeatCnt");
    if (attempts < 0) return attempts;  // a negative value means unlimited attempts
    return std::max(0, attempts - request.Daily<DailyChapterData>().usedAttemptsByBattle[battle.Int("typeID")]);
}

void CheckAttempts(const Request& request, const Row& battle, int times) {
    const int attempts = AttemptsLeft(request, battle);
    // The test for a negative value must stay, or battles with unlimited attempts would be
    // refused, as -1 is less than 1.
    if (attempts >= 0 && attempts < times) Refuse("该战役今天攻打的次数已经用完了!");
}

const Row& FindUnlockRule(const Request& request, Feature feature) {
    return request.world.tables.Find("NewFeatureOpenConfig", "featureType", static_cast<int>(feature));
}

}  // namespace

bool IsUnlocked(const Request& request, Feature feature) {
    const Row& rule = FindUnlockRule(request, feature);
    // A feature without a rule in the table is open to everyone.
    return rule.cells.empty() || HasWonBattle(request, rule.Int("needBattleProgress"));
}

void CheckUnlocked(const Request& request, Feature feature) {
    if (!IsUnlocked(request, feature)) Refuse(FindUnlockRule(request, feature).Text("notOpenTips"));
}

const Row& FindBattle(const World& world, int battleId) {
    return world.tables.Find("battleConfig", "typeID", battleId);
}

bool IsChapterBattle(const Row& battle) {
    return battle.Int("battleType") == CommonBattle || battle.Int("battleType") == EliteBattle;
}

// A battle that LocateBattle can't find refuses the request instead of returning false.
bool HasWonBattle(const Request& request, int battleId) {
    const BattleLocation location = LocateBattle(request, FindBattle(request.world, battleId));
    // Positions compare by chapter first, then by index. With progress at chapter 2, index 0, the
    // battle at chapter 1, index 4 is won, but the one at chapter 2, index 0 is not.
    return location.progress.index < 0 || location.position < location.progress;
}

void CheckChapterBattle(const Request& request, const Row& battle) {
    const BattleLocation location = LocateBattle(request, battle);
    // The battle at the progress itself is allowed, as it is the next one to win. The index must
    // be tested first: at -1, the battles of the last chapter would otherwise compare as beyond
    // the progress.
    if (location.progress.index >= 0 && location.position > location.progress) Refuse("请先通关前面的战役");
    CheckAttempts(request, battle, 1);
}

bool AdvanceProgress(const Request& request, const Row& battle) {
    const BattleLocation location = LocateBattle(request, battle);
    // Also covers a role who has won everything, because no battle's position has index -1.
    if (location.position != location.progress) return false;
    auto& [chapter, index] = location.progress;
    // In a chapter of 5 battles, winning index 3 moves to 4 and returns here. Winning index 4
    // gives 5, so the progress has to leave the chapter.
    if (++index < location.battlesInChapter) return true;
    // Chapters are expected to have consecutive ids: the first id without a row ends the sequence.
    // The role then stays in the last chapter with index -1.
    const bool isLast = request.world.tables.Find("chapterConfig", "chapterID", chapter + 1).cells.empty();
    index = isLast ? -1 : 0;
    if (!isLast) ++chapter;
    return true;
}

void WriteProgress(const Request& request, Body& body, BattleType type) {
    const Chapters::Progress& progress = FindProgress(request, type);
    body.Short(type).Short(progress.chapter).Short(progress.index);
}

void WriteBattleRecord(const Request& request, Body& body, int battleId) {
    const std::map<int, int>& starsByBattle = request.role->Of<Chapters>().starsByBattle;
    const auto stars = starsByBattle.find(battleId);
    // A battle without a star entry, such as a won guard battle, is reported with 0 stars.
    body.Short(battleId).Short(stars == starsByBattle.end() ? 0 : stars->second);
    body.Short(AttemptsLeft(request, FindBattle(request.world, battleId)));
    body.Short(AttemptPurchasesLeft(request, battleId)).Int(AttemptPurchasePrice(request, battleId));
}

void WriteChapter(const Request& request, Body& body, int chapterId) {
    const Row& chapter = request.world.tables.Find("chapterConfig", "chapterID", chapterId);
    const StarCount stars = CountStars(request, chapter);
    // Is set even while stars are missing; the star counts in the same record show whether the
    // reward can be claimed.
    bool hasUnclaimedReward =
        chapter.Int("anyChapterReward") && !request.role->Of<Chapters>().claimedChapterRewards.contains(chapterId);
    body.Short(chapterId).Short(stars.won).Short(stars.maximum).Short(hasUnclaimedReward);
}

void CheckSweeps(const Request& request, const Row& battle, int times) {
    if (request.role->Of<Chapters>().starsByBattle[battle.Int("typeID")] < MaxStars) Refuse("三星通关后才能扫荡");
    CheckAttempts(request, battle, times);
}

static const Reply chapterLineup(1104, [](Request& request, Body& body) { WriteLineup(body, request.role->lineup); });

// Includes the guard battles that were won, which have no stars: their records tell the client that they can be swept.
static const Reply battleRecords(1139, [](Request& request, Body& body) {
    // This is a copy, so adding the starred battles doesn't change the guard record. The set also
    // lists a battle found in both only once.
    std::set<int> battleIds = request.role->Of<WonGuardBattles>().wonBattleIds;
    for (const auto& [battleId, stars] : request.role->Of<Chapters>().starsByBattle) battleIds.insert(battleId);
    body.List(battleIds, [&](int battleId) { WriteBattleRecord(request, body, battleId); });
});

static const Reply chapters(1210, [](Request& request, Body& body) {
    const Table& rows = request.world.tables.Get("chapterConfig", "chapterID");
    body.List(rows, [&](const auto& row) { WriteChapter(request, body, row.first); });
});

static const Reply claimChapterReward(1211, [](Request& request, Body& body) {
    const int chapterId = request.Int("cId");
    const Row& chapter = request.world.tables.Find("chapterConfig", "chapterID", chapterId);
    const StarCount stars = CountStars(request, chapter);
    if (!chapter.Int("anyChapterReward") || stars.won < stars.maximum) Refuse("还不能领取章节奖励");
    // The insertion both tests and marks the claim. It must come after the star check, so that a
    // refused request marks nothing, and before the reward is given, so that a second claim gets
    // nothing.
    if (!request.role->Of<Chapters>().claimedChapterRewards.insert(chapterId).second) Refuse("章节奖励已经领取过了");
    WriteItemChanges(body, request.role->GainItems(chapter.Pairs("reward")));
});

static const Reply buyAttempts(1640, [](Request& request, Body& body) {
    const int battleId = request.Int("battleConfigId");
    DailyChapterData& day = request.Daily<DailyChapterData>();
    // A purchase needs at least one attempt used since the last one, otherwise it would restore
    // nothing.
    if (!request.role->Of<Chapters>().starsByBattle.contains(battleId) || day.usedAttemptsByBattle[battleId] == 0)
        Refuse("无需重置");
    if (AttemptPurchasesLeft(request, battleId) == 0) Refuse("今日可重置次数为0");
    // The price must be read before the purchase is counted. The first purchase costs 50, while
    // the record written below already shows 100 for the next.
    const ItemChange paid = request.role->PayItem(Diamond, AttemptPurchasePrice(request, battleId));
    ++day.attemptPurchasesByBattle[battleId];
    // Restores all of the day's attempts at once, not just one.
    day.usedAttemptsByBattle[battleId] = 0;
    body.Int(paid.count);
    WriteBattleRecord(request, body, battleId);
});

}  // namespace local_server
