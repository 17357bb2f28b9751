#pragma once
#include <vector>

#include "app/EventSubject.h"
#include "net/records/StandardStatus.h"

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
    void TakeDetail(StandardStatus status, bool todaySighed, int monthSignCnt, int nextBagIndex);
    void TakeSighIn(StandardStatus status, int monthSignCnt, const std::vector<NetChangeItemInfo>& awards);
    void TakeGiftBag(StandardStatus status, int nextBagIndex, const std::vector<NetChangeItemInfo>& awards);

    bool anyNewGiftBag() const { return nextGiftBagIndex != 0; }
    bool AnyGiftBagCanGet() const;
    int GetNotifyNum() const;

private:
    void TakeAwards(const std::vector<NetChangeItemInfo>& awards, const char* eventName);
};
