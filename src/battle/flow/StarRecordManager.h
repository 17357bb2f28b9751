#pragma once
#include <set>
#include <vector>

class Fighter;

// Computes the stars of a battle: three if no fighter of the initial lineup has died, two if one has, otherwise one.
class StarRecordManager {
public:
    void StartRecord(const std::vector<Fighter*>& fighters);
    int EndRecordAndGetStar(const std::vector<Fighter*>& fighters) const;

private:
    int _initFighterCnt = 0;
    std::set<int> _initFighterIdMap;
};
