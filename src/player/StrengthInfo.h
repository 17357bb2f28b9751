#pragma once
#include "platform/base/Tracked.h"

class ActionResult;
struct NetStrengInfo;
enum class CurrencyType;

// The player's stamina, as of the last reply.
class StrengthInfo : public Tracked {
public:
    int leftBuyCnt = 0;  // number of times that stamina can still be bought today
    int buyCurrencyNum = 0;
    CurrencyType buyCurrencyType{};

    void UpdateInfo(int curNum, int maxNum, int leftTime);
    void UpdateFromNet(const NetStrengInfo& netStrengInfo);
    void UpdateFromResult(const ActionResult& result);  // reads "curStrength", "maxStrength" and "leftCdTime"
    void UpdateBuyInfo(const ActionResult& result);     // reads "leftBuyCnt", "needTypeId" and "costItemCnt"
    void UpdateCurStrength(int curNum);
    void RaiseMaxForLevelUps(int levels);

    int curStrength() const { return _curStrength; }
    int maxStrength() const { return _maxStrength; }
    int GetLeftTime() const;  // seconds until the next stamina refill
    bool NeedCountDown() const { return _curStrength < _maxStrength; }
    bool Enough(int cost) const { return _curStrength >= cost; }

    void SendRefreshReq();  // asks the server for the stamina that has regenerated
    void SendBuyReq();

private:
    int _curStrength = 0;
    int _maxStrength = 0;  // stamina regenerates up to this value
    int _recordTime = 0;
    int _curLeftTime = 0;
};
