/*
 * Keeps one battle's record as plain values that the update methods overwrite with new figures;
 * nothing here counts an attempt down.
 */
#pragma once

struct BattleConfig;

// Stars and attempts of a battle that can be repeated.
class BattleRecordInfo {
public:
    static constexpr int MaxStar = 3;
    static constexpr int InfiniteCntFlag = -1;

    BattleRecordInfo(int typeId, int star, int leftCnt);

    bool HasAttemptLimit() const { return leftCnt != InfiniteCntFlag; }
    // The flag is tested first because -1 would fail the comparison. With leftCnt 2, two times
    // pass and three don't.
    bool HasAttemptsLeft(int times) const { return !HasAttemptLimit() || leftCnt >= times; }

    void UpdateRecord(int star, int newLeftCnt) {
        curStar = star;
        leftCnt = newLeftCnt;
    }
    void UpdateBuyCnt(int newLeftBuyCnt) { leftBuyCnt = newLeftBuyCnt; }
    void UpdateBuyCost(int diamonds) { buyCostDiamond = diamonds; }

    int typeId = 0;
    int curStar = 0;
    int leftCnt = 0;  // attempts left today
    int leftBuyCnt = 0;
    int buyCostDiamond = 0;
    const BattleConfig* config = nullptr;
};
