#pragma once
#include <memory>
#include <vector>

class FighterInfo;
struct NetZhenRongInfo;

// A lineup: the heroes that go into one battle, and the beast that goes with them.
class ZhenRongInfo {
public:
    static constexpr int MaxInZhenFighter = 4;

    int CurChooseBeastTypeId = 0;
    std::vector<std::shared_ptr<FighterInfo>> shangzhenFighterList;

    // Rebuilds the lineup from the server's.
    void UpdateFromNet(const NetZhenRongInfo& netInfo);
};
