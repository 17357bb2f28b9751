#pragma once
#include <set>
#include <vector>

class Fighter;

// The stars of a battle: three when everybody who began it still stands, two when one fell, else one.
class StarRecordManager {
public:
    void StartRecord(const std::vector<Fighter*>& fighters);
    int EndRecordAndGetStar(const std::vector<Fighter*>& fighters) const;

private:
    int _initFighterCnt = 0;
    std::set<int> _initFighterIdMap;
};
