#pragma once
#include <functional>

#include "app/ui/FullScreenWindow.h"
#include "modes/arena/ArenaInfo.h"

class ActionResult;
class AwardObj;
struct ArenaBattleInfo;
class FightEnemyZhenRongView;
class FighterBriefItem;
class IncenseTimer;
class WoodenPost;
class RankWindow;
class RoleWindow;
class ZhenRongView;

// One opponent on his post. A tap on the post or on the button opens his lineup.
class ArenaPlayerItem : public Component {
public:
    WoodenPost* post = nullptr;
    PieceWidget* icon = nullptr;
    VerticalText* nameLb = nullptr;
    Label* rankLb = nullptr;
    GameObject* fightBtn = nullptr;
    std::function<void(int playerId)> onFightBtn;

    void Show(const NetArenaPlayerInfo& player);
    void SetPostTopY(float top);

private:
    void OnCreate() override;
    void OnTap() { onFightBtn(_curPlayer.playerId); }

    NetArenaPlayerInfo _curPlayer;
};

// The arena window. The opponents stand on the wooden posts of a drill ground: the higher the post, the better the
// rank. A player who beats an opponent takes over his rank.
class ArenaWindow : public FullScreenWindow {
public:
    // Widgets, set by the window's template.
    std::vector<ArenaPlayerItem*> playerItemList;  // opponents, from weakest to strongest
    std::vector<FighterBriefItem*> defenceFighterItemList;
    std::vector<AwardObj*> awardList;
    GameObject* remainingFightsRow = nullptr;
    std::vector<GameObject*> flags;  // one flag for each remaining fight
    PieceWidget* playerIcon = nullptr;
    Label* leftCntLb = nullptr;
    Label* cooldownLb = nullptr;
    Label* rankLb = nullptr;
    Label* defencePowerLb = nullptr;
    IncenseTimer* cooldownIncense = nullptr;
    GameObject* setZhenRongBtn = nullptr;
    GameObject* refreshBtn = nullptr;
    GameObject* resetCooldownBtn = nullptr;
    GameObject* buyFightsBtn = nullptr;
    GameObject* strategyBtn = nullptr;
    GameObject* shopBtn = nullptr;
    GameObject* rankBtn = nullptr;
    GameObject* awardRulesBtn = nullptr;
    RankWindow* arenaRankWindow = nullptr;
    RoleWindow* awardRoleWindow = nullptr;
    FightEnemyZhenRongView* targetZhenrongView = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override { UpdateViewModle(); }
    void Hide() override;

private:
    using Then = std::function<void()>;

    void OnCreate() override;

    void OpenWindow();
    void UpdateViewModle();  // loads the arena's state, the opponents and the defence lineup again
    void OnArenaInfoLoaded();
    void UpdateCdAndLeftCnt();
    void OnCooldownEnded();
    void ShowCooldown(int remainingSeconds);
    void ShowDailyAward();
    void ShowOpponents();
    void UpdateTargetPlayer();
    void UpdateDefenceZhenrong();
    void RefreshTargetPlayer();
    void OnOpponentsLoaded();
    void OnLoadFailed();
    void GetNewZhengRongInfo(ArenaZhenRongType type, Then onResponse);
    void UpdateStrategyFromNet(StrategyTypes type, Then onUpdateEnd);

    void OnCheckPlayer(int playerId);
    void OnPlayerLineupLoaded(ActionResult* result, int playerId);
    void OnChooseTarget();
    void OpenAttackLineupEditor();
    void OnStartFight(int playerId, const std::string& nickName);
    void OnFightReady(const std::shared_ptr<ArenaBattleInfo>& battle, const std::string& nickName);
    void OnFightRefused(int status, const Handler<>& closeEditor);
    void OnSetZhenRongBtn();
    void SaveDefenceLineup(ZhenRongView& editor);
    void OnBuyCnt();
    void OnResetCooldownBtn();

    int curChoosePlayer = 0;
    std::string m_chosenPlayerName;
};
