#pragma once

// The stars of a chapter, and whether its reward can be claimed.
struct ChapterInfo {
    int Id = 0;
    int CurTotalStar = 0;
    int MaxStar = 0;
    bool AnyReward = false;

    bool CanGetReward() const { return AnyReward && CurTotalStar >= MaxStar; }
};
