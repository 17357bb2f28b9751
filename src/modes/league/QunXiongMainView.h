/*
 * Declares the league's first page with its rows for opponents and for today's fights. The widgets
 * are public pointers that start as null and must be set before Init and Show use them. A tap on
 * an opponent goes from the row's handler to the page, whose private methods follow one another as
 * replies arrive, from the choice of an opponent to the start of the battle. curChooseTarget and
 * m_ownTroops carry the choice across those steps.
 */
#pragma once
#include "app/NotifyManager.h"
#include "app/ui/FullScreenWindow.h"
#include "modes/league/QunXiongManager.h"
#include "platform/ui/Repeater.h"

class QunXiongRankWindow;
class QunXiongStageRuleWindow;

// One opponent, and the score for a victory.
class QunXiongTargetItem : public Component {
public:
    PieceWidget* icon = nullptr;
    GameObject* challengeBtn = nullptr;
    Label* nameLb = nullptr;
    Label* leagueStageLb = nullptr;

    void Init(Handler<const QunXiongTargetInfo&> onClickItem);
    void Show(const QunXiongTargetInfo& target);

private:
    // The opponent shown last; a tap passes it to onClick.
    QunXiongTargetInfo curInfo;
    Handler<const QunXiongTargetInfo&> onClick;
};

// An entry in the list of today's league fights.
class QunXiongRecordItem : public Component {
public:
    Sprite* resultSprite = nullptr;
    Label* nameLb = nullptr;
    Label* leagueStageLb = nullptr;
    Label* scoreLb = nullptr;

    void Show(const QunXiongBattleRecord& record);
};

// The league's first page: opponents and the player's state.
class QunXiongMainView : public FullScreenWindow {
public:
    PieceWidget* icon = nullptr;
    Label* scoreLb = nullptr;
    Label* dailyScoreLb = nullptr;
    Label* leagueStageLb = nullptr;
    Label* leftCntLb = nullptr;
    Repeater<Sprite>* stars = nullptr;  // one for each star that the next office (league rank) requires
    // A fixed set of rows: Init connects each one once, and later lists only change what they
    // show.
    std::vector<QunXiongTargetItem*> TargetItemList;
    List<QunXiongRecordItem>* recordList = nullptr;
    GameObject* noFightRecordsObj = nullptr;
    GameObject* RankBtn = nullptr;
    GameObject* GetFengluBtn = nullptr;
    GameObject* FengluRuleBtn = nullptr;
    GameObject* ZhenRongBtn = nullptr;
    GameObject* BuyCntBtn = nullptr;
    // Badge for the salary: its count is 1 until today's is claimed, then 0.
    NotifyView* FengluNotifyView = nullptr;
    QunXiongRankWindow* RankWindow = nullptr;
    QunXiongStageRuleWindow* StageRuleWindow = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

private:
    void LoadTargets();
    void UpdateTarget(const QunXiongManager::TargetList& list);

    void OnZhenRongBtn();
    void OnTroopsLoaded(const QunXiongManager::ZhenRong& troops);
    void OpenTroopsWindow();
    void OnFengluRuleBtn();
    void OnFengluBtn();
    void OnFengluClaimed(StandardStatus status, const AwardViewModel::List& rewards);
    void OnRankBtn();
    void OnRankListLoaded(const std::vector<QunXiongRankInfo>& list);
    void OnBuyCnt();
    void BuyFight();

    void OnChooseTarget(const QunXiongTargetInfo& target);
    void OnOwnTroopsLoaded(const QunXiongManager::ZhenRong& troops);
    void OnTargetTroopsLoaded(const QunXiongTargetInfo& target, const std::shared_ptr<FriendTargetZhenRong>& troops);
    void OnConfirmFight(const QunXiongManager::ZhenRong& lineup);
    void OnFightRefused();
    void OnBattleReady(const std::shared_ptr<FriendBattleInfo>& battle);

    // The opponent of the coming fight. OnTargetTroopsLoaded sets it again, so that it matches the
    // troops in the battle window.
    QunXiongTargetInfo curChooseTarget;
    QunXiongManager::ZhenRong m_ownTroops;  // the player's troops, kept while the opponent's troops are being loaded
};
