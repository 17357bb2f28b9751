/*
 * Declares the sign-in window and the view of a single day. Their widget pointers are filled by
 * the templates in SighInWindow.cpp, and until then they are null.
 */
#pragma once

#include "app/ui/FullScreenWindow.h"
#include "net/records/NetChangeItemInfo.h"

class DayBlossom;
class ItemAwardSlot;
class ItemTipDisplay;
struct SighInGiftBagConfig;
struct SighInItemConfig;

// One day of the month with its reward.
class SighInItemView : public Component {
public:
    // Lies behind the reward and shows whether the day is signed, open or still to come.
    DayBlossom* blossom = nullptr;
    OutlinedText* daysTitle = nullptr;
    GameObject* award = nullptr;  // hidden once it is claimed
    Sprite* icon = nullptr;
    OutlinedText* awardNumLb = nullptr;
    ItemTipDisplay* tipDisplay = nullptr;
    GameObject* vipObj = nullptr;
    Label* vipLb = nullptr;

    void DataBind(const SighInItemConfig& row);
};

// The sign-in window with the month's rewards and gift bags.
class SighInWindow : public FullScreenWindow {
public:
    // One view per day position on the branch, in order; UpdateDisplay hides those without a row.
    std::vector<SighInItemView*> itemList;
    Label* monthSighLb = nullptr;
    Label* giftBagProgressLb = nullptr;
    Label* giftBagNullLb = nullptr;
    GameObject* getBtn = nullptr;
    List<ItemAwardSlot>* giftBagList = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    // Reloads the reward rows, then asks the server for the current state.
    void RequestData() override;
    void Init() override;

private:
    using Awards = std::vector<NetChangeItemInfo>;

    void ShowGiftBag();

    void OnSignInInfoLoaded();
    void OnSighInSuccess(const Awards& awards);
    void OnSighInFail();
    void OnGiftBagSuccess(const Awards& awards);
    void OnGiftBagFail();

    void ClickOnItem(const SighInItemConfig& row);
    void ClickOnGetBtn();

    // The bag on display, set by ShowGiftBag and not owned. It is null if no config was found, and
    // it may be a bag that was already claimed.
    const SighInGiftBagConfig* _curBagConfig = nullptr;
};
