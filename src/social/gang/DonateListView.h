#pragma once
#include "config/social/GangConfig.h"
#include "platform/ui/Ui.h"
#include "social/gang/GangMgrWindow.h"
#include "social/gang/GangRecords.h"

class ItemAwardSlot;

// One way to give: a tree, and what it bears for the giver.
class DonateItem : public Component {
public:
    std::vector<ItemAwardSlot*> awardList;
    Amount* consume = nullptr;
    GameObject* donateBtnObj = nullptr;

    void Show(const GangDonateConfig& config, bool canDonate);
};

// What is given grows: the larger the gift, the larger the tree. Once a day.
class DonateListView : public GangPage {
public:
    std::vector<DonateItem*> donateItemList;
    Widget* petals = nullptr;

    void UpdateDisplay() override;
    void FetchAnew() override;

private:
    void ShowDone();
    void OnDonateBtnClickInItem(const GangDonateConfig& config);
    void GangDonateDone(GangDonateState result);
};
