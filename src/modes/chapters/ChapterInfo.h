#pragma once

// The stars of one chapter and whether its award waits.
struct ChapterInfo {
    int Id = 0;
    int CurTotalStar = 0;
    int MaxStar = 0;
    bool AnyReward = false;

    bool CanGetReward() const { return AnyReward && CurTotalStar >= MaxStar; }
};
