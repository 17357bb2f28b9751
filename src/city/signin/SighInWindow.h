#pragma once

#include <array>

#include "app/ui/FullScreenWindow.h"
#include "net/records/NetChangeItemInfo.h"

class ItemAwardSlot;
class ItemTipDisplay;
class SighInManager;
struct SighInGiftBagConfig;
struct SighInItemConfig;

// A day of the month with its award.
class SighInItemView : public Component {
public:
    Label* daysTitle = nullptr;
    Sprite* icon = nullptr;
    Label* awardNumLb = nullptr;
    ItemTipDisplay* tipDisplay = nullptr;
    GameObject* vipObj = nullptr;
    Label* vipLb = nullptr;
    GameObject* sighedObj = nullptr;

    void Init(Handler<const SighInItemConfig&> onItem);
    void DataBind(const SighInItemConfig& row);
    void ShowSighed(bool value) { sighedObj->SetActive(value); }
    int Day() const;

private:
    void OnItem(GameObject*) { onItemAction(*_data); }

    const SighInItemConfig* _data = nullptr;
    Handler<const SighInItemConfig&> onItemAction;
};

// The month's awards, and the gift bags for so many days.
class SighInWindow : public FullScreenWindow {
public:
    Table* sighItemTable = nullptr;
    ScrollView* itemScroll = nullptr;
    std::vector<SighInItemView*> itemList;
    GameObject* sighInEffect = nullptr;  // lies on the day that can be signed now
    Label* monthSighLb = nullptr;
    Label* giftBagProgressLb = nullptr;
    Label* giftBagNullLb = nullptr;
    GameObject* getBtn = nullptr;
    std::vector<ItemAwardSlot*> giftBagList;

    void Show() override;
    void Hide() override;
    void Init() override;

private:
    using Awards = std::vector<NetChangeItemInfo>;

    void Subscribe(bool value);
    void UpdateDisplay();
    void ShowGiftBag();
    void ShowAwards(const std::string& title, const Awards& awards);

    void OnNewInfo();
    void OnSighInSuccess(const Awards& awards);
    void OnSighInFail();
    void OnGiftBagSuccess(const Awards& awards);
    void OnGiftBagFail();

    void ClickOnItem(const SighInItemConfig& row);
    void ClickOnGetBtn(GameObject*);
    void OnStartScroll() { sighInEffect->SetActive(false); }
    void OnStopScroll();

    const SighInGiftBagConfig* _curBagConfig = nullptr;
    std::shared_ptr<SighInManager> m_heard;  // the one that is subscribed to
};
