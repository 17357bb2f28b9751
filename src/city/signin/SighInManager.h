#pragma once
#include <vector>

#include "app/EventSubject.h"
#include "net/records/StandardStatus.h"

struct NetChangeItemInfo;
struct SighInItemConfig;

// The monthly sign-in: one reward per day, and gift bags for a number of sign-ins.
class SighInManager : public EventSubject {
public:
    static constexpr const char* NewInfo = "newInfo";
    static constexpr const char* SighInSuccess = "sighInSuccess";  // event data: the list of awards
    static constexpr const char* SighInFail = "sighInFail";
    static constexpr const char* GetGiftBagSuccess = "giftBagSuccess";  // event data: the list of awards
    static constexpr const char* GetGiftBagFail = "giftBagFail";

    int monthSighTotal = 0;
    bool isTodaySighed = false;
    int nextGiftBagIndex = 0;  // 0 if no gift bag is left this month
    std::vector<const SighInItemConfig*> itemConfigList;

    void InitInfo(bool isTodaySighed, int monthSignCnt, int nextBagIndex);
    void Init();  // loads the rewards of the month's days
    void UpdateDetail();
    void SighInToday();
    void GetGiftBag();

    // Store the data of a reply, and raise the events above.
    void ApplySignInInfo(StandardStatus status, bool todaySighed, int monthSignCnt, int nextBagIndex);
    void ApplySighIn(StandardStatus status, int monthSignCnt, const std::vector<NetChangeItemInfo>& awards);
    void ApplyGiftBag(StandardStatus status, int nextBagIndex, const std::vector<NetChangeItemInfo>& awards);

    bool anyNewGiftBag() const { return nextGiftBagIndex != 0; }
    bool AnyGiftBagCanGet() const;
    int GetNotifyNum() const;

private:
    void ApplyAwards(const std::vector<NetChangeItemInfo>& awards, const char* eventName);
};
