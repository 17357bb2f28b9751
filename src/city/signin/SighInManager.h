#pragma once
#include <vector>

#include "app/EventSubject.h"

class ActionResult;
struct NetChangeItemInfo;
struct SighInItemConfig;

// The monthly sign-in: one award a day, and gift bags for so many days of the month.
class SighInManager : public EventSubject {
public:
    static constexpr const char* NewInfo = "newInfo";
    static constexpr const char* SighInSuccess = "sighInSuccess";  // with the list of awards
    static constexpr const char* SighInFail = "sighInFail";
    static constexpr const char* GetGiftBagSuccess = "giftBagSuccess";  // with the list of awards
    static constexpr const char* GetGiftBagFail = "giftBagFail";

    int monthSighTotal = 0;
    bool isTodaySighed = false;
    int nextGiftBagIndex = 0;  // 0 when there is none left this month
    std::vector<const SighInItemConfig*> itemConfigList;

    void InitInfo(bool isTodaySighed, int monthSignCnt, int nextBagIndex);
    void Init();  // the days of the month
    void UpdateDetail();
    void SighInToday();
    void GetGiftBag();

    // What the server answers. Windows hear of it by the names above.
    void TakeDetail(const ActionResult& result);
    void TakeSighIn(const ActionResult& result);
    void TakeGiftBag(const ActionResult& result);

    bool anyNewGiftBag() const { return nextGiftBagIndex != 0; }
    bool AnyGiftBagCanGet() const;
    int GetNotifyNum() const;

private:
    void TakeAwards(const ActionResult& result, const char* eventName);
};
