#pragma once

struct BattleConfig;
struct ChapterConfig;
struct NetBattleProgress;

// The player's progress in either the normal or the elite battles.
class BattleProgressInfo {
public:
    int curChapterId = 0;
    int curBattleIndex = 0;                 // index of the next battle within the chapter; negative if all are won
    const ChapterConfig* config = nullptr;  // the current chapter, or the last one that the tables have

    void UpdateProgress(int chapterId, int netBattleIndex);
    static void StoreProgress(const NetBattleProgress& progress);  // stores the normal or elite progress of a reply
    // Whether the battle was won; readyToBattle is set if it is the next one.
    bool IsBattled(const BattleConfig* battle, bool& readyToBattle) const;
    bool IsNextBattleWon(const BattleConfig* battle) const;  // whether this battle and the one after it were won
};
