#pragma once

#include <map>
#include <set>

#include "Reply.h"

namespace local_server {

enum BattleType { CommonBattle = 1, EliteBattle = 2, WeaponBattle = 3, BossBattle = 4, GuardBattle = 6 };
constexpr int MaxStars = 3;  // maximum per battle

// A role's progress through the chapters.
struct Chapters {
    struct Progress {
        int chapter = 1;
        int index = 0;  // index of the next battle within the chapter; -1 if all are won

        auto operator<=>(const Progress&) const = default;
    };
    Progress common;
    Progress elite;
    std::map<int, int> starsByBattle;     // stars by battle id, for battles that can be repeated
    std::set<int> claimedChapterRewards;  // chapters whose reward was claimed
};

struct DailyChapterData {
    std::map<int, int> usedAttemptsByBattle;  // attempts by battle id since the last purchase
    std::map<int, int> attemptPurchasesByBattle;
};

// Features that a role unlocks by winning a chapter battle, with the client's numbers.
enum class Feature { Arena = 1, Friends = 8, League = 10 };
bool IsUnlocked(const Request& request, Feature feature);
void CheckUnlocked(const Request& request, Feature feature);  // refuses the request if the feature is locked

const Row& FindBattle(const World& world, int battleId);
bool IsChapterBattle(const Row& battle);
bool HasWonBattle(const Request& request, int battleId);  // whether the battle was won at least once
// Refuses the request if the battle isn't unlocked or has no attempts left today.
void CheckChapterBattle(const Request& request, const Row& battle);
// Unlocks the next battle after a first victory. Returns true if this was the first victory.
bool AdvanceProgress(const Request& request, const Row& battle);
// Refuses the request unless the battle was won with all stars and has enough attempts left for these sweeps.
void CheckSweeps(const Request& request, const Row& battle, int times);

void WriteProgress(const Request& request, Body& body, BattleType type);
void WriteBattleRecord(const Request& request, Body& body, int battleId);
void WriteChapter(const Request& request, Body& body, int chapterId);

}  // namespace local_server
