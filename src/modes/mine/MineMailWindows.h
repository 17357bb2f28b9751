/*
 * Declares the windows that list battle reports and yields from mines, and the views that show one
 * entry each. A window holds a List of its views, and a view's Show takes the mail to display. The
 * reward view also takes its window, whose Claim accepts the same mail.
 */
#pragma once
#include <memory>
#include <vector>

#include "app/ui/FullScreenWindow.h"

class AwardObj;
class MineBattleMail;
class MineRewardMail;
class MineRewardMailWindow;
class OreBasket;
class ReportSlip;

// One battle report on a wooden slip.
class MineBattleMailView : public Component {
public:
    static constexpr int WinType = 2;  // type of mails that report a victory

    ReportSlip* reportSlip = nullptr;
    VerticalText* titleLb = nullptr;
    VerticalText* contentLb = nullptr;
    Sprite* resultIcon = nullptr;
    std::vector<AwardObj*> lostItemList;

    void Show(const std::shared_ptr<MineBattleMail>& mail);
};

class MineBattleMailWindow : public FullScreenWindow {
public:
    List<MineBattleMailView>* mails = nullptr;
    GameObject* noMailObj = nullptr;
    GameObject* deleteAllBtn = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;

private:
    void OnCreate() override;
    void OnDelete();
};

// One mine's yield in a basket; a tap collects it.
class MineRewardMailView : public Component {
public:
    OreBasket* icon = nullptr;
    Label* titleLb = nullptr;
    Label* contentLb = nullptr;
    std::vector<AwardObj*> awardList;
    GameObject* getBtn = nullptr;

    void Show(const std::shared_ptr<MineRewardMail>& mail, MineRewardMailWindow& window);

private:
    void OnCreate() override;
    void GetAward();

    // Shared ownership: the mail stays alive for this view even after MineWorldInfo has removed it
    // from awardMailMap.
    std::shared_ptr<MineRewardMail> m_mail;
    MineRewardMailWindow* m_window = nullptr;
};

class MineRewardMailWindow : public FullScreenWindow {
public:
    List<MineRewardMailView>* mails = nullptr;
    GameObject* noMailObj = nullptr;

    // Showing this window starts with a request for the mails instead of the base class's Show.
    void Show() override { RequestData(); }
    void UpdateDisplay() override;
    void RequestData() override;
    void Claim(const std::shared_ptr<MineRewardMail>& mail);

private:
    void OnMailsLoaded();
};
