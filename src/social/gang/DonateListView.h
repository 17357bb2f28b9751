#pragma once
#include "config/social/GangConfig.h"
#include "platform/ui/Ui.h"
#include "social/gang/GangMgrWindow.h"
#include "social/gang/GangRecords.h"

class ItemAwardSlot;
class Requirements;

// One donation with its price and rewards, drawn as a tree.
class DonateItem : public Component {
public:
    std::vector<ItemAwardSlot*> awardList;
    Amount* donationCost = nullptr;
    GameObject* donateBtnObj = nullptr;

    void Show(const GangDonateConfig& config, bool canDonate);
};

// The page for donations, one per day. The larger the donation, the larger its tree.
class DonateListView : public GangPage {
public:
    std::vector<DonateItem*> donateItemList;
    Label* limitLb = nullptr;  // says that the player can donate once a day
    Widget* thankYouPetals = nullptr;

    void UpdateDisplay() override;
    void RequestData() override;

private:
    void ShowDone();
    static Requirements DonationRequirements(const GangDonateConfig& donation);
    void OnDonateBtnClickInItem(const GangDonateConfig& donation);
    void GangDonateDone(GangDonateState result);
};
