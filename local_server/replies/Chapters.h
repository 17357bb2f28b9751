#pragma once

#include <map>
#include <set>

#include "Reply.h"

namespace local_server {

enum BattleType { CommonBattle = 1, EliteBattle = 2, WeaponBattle = 3, BossBattle = 4, GuardBattle = 6 };
constexpr int AllStars = 3;  // of one battle

// How far a role has come through the chapters.
struct Chapters {
    struct Progress {
        int chapter = 1;
        int index = 0;  // of the next battle in the chapter's sequence; -1 when all are won

        auto operator<=>(const Progress&) const = default;
    };
    Progress common;
    Progress elite;
    std::map<int, int> stars;  // of the battles won that can be fought again
    std::set<int> awarded;     // chapters whose award was taken
};

struct ChaptersDay {
    std::map<int, int> fought;  // since the attempts were last bought back
    std::map<int, int> bought;
};

const Row& BattleRow(const World& world, int battleId);
bool IsOfChapter(const Row& battle);
bool IsWon(const Request& request, int battleId);  // of a chapter, at least once
// Refuses a battle to which the role hasn't come yet, and one that it has fought often enough today.
void CheckChapterBattle(const Request& request, const Row& battle);
// The way on when a battle is won for the first time. Says whether it was.
bool AdvanceProgress(const Request& request, const Row& battle);
// Refuses sweeps of a battle that the role hasn't won with all stars, and more than are left for today.
void CheckSweeps(const Request& request, const Row& battle, int times);

void WriteProgress(const Request& request, Body& body, BattleType type);
void WriteBattleRecord(const Request& request, Body& body, int battleId);
void WriteChapter(const Request& request, Body& body, int chapterId);

}  // namespace local_server
