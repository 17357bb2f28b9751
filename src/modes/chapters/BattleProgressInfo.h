#pragma once

struct BattleConfig;
struct ChapterConfig;
struct NetBattleProgress;

// How far the player has come through the common or the elite battles.
class BattleProgressInfo {
public:
    int curChapterId = 0;
    int curBattleIndex = 0;  // of the next battle within the chapter; below 0 when all are passed
    const ChapterConfig* config = nullptr;

    void UpdateProgress(int chapterId, int netBattleIndex);
    static void Take(const NetBattleProgress& progress);  // of one of the two kinds
    // Whether the battle is passed; one that isn't may be the next to fight.
    bool IsBattled(const BattleConfig* battle, bool& readyToBattle) const;
    bool IsLongPassed(const BattleConfig* battle) const;  // and so is the one that follows it
};
