#pragma once
#include <memory>

#include "app/ui/TagMenu.h"
#include "modes/troops/FriendBattleInfo.h"
#include "platform/ui/Painting.h"
#include "social/friends/Friend.h"

class FriendBattleZhenRong;
class WarReportView;
enum class StandardStatus;

// A friend's name board, with buttons for gifts and battles below it. A tap turns it over and shows more buttons.
class FriendItem : public Component {
public:
    Painting* nameBoard = nullptr;
    Sprite* icon = nullptr;
    VerticalText* nickNameLb = nullptr;
    GameObject* delBtn = nullptr;  // button to delete the friend, on the back of his name board
    // Buttons of their own, although only one is visible: quick taps on a gift must not send one back.
    Painting *receivedGift = nullptr, *power = nullptr;
    Label *receivedGiftLb = nullptr, *powerLb = nullptr;
    Painting* interaction = nullptr;
    Label* interactionLb = nullptr;

    void Show(const Friend& info, bool isShowingBack, bool wasUpperHalfTapped);
};

// The list of friends, with buttons for the battles in which players catch and free slaves.
class FriendListView : public MenuContentView {
public:
    List<FriendItem>* table = nullptr;
    GameObject* noFriendsNote = nullptr;
    GameObject* myLineupBtn = nullptr;
    GameObject* reportBtn = nullptr;
    GameObject* refreshBtn = nullptr;
    GameObject* fightBtn = nullptr;          // starts a battle against the player's master
    WarReportView* warReportView = nullptr;  // created by FriendMgrWindow, since the reports cover all tabs

    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override { OnRefreshBtnClick(); }
    void Hide() override;

private:
    using BattleTypes = FriendBattleInfo::BattleTypes;
    using Lineup = std::shared_ptr<FriendBattleZhenRong>;

    void OnCreate() override;
    void ShowFriend(FriendItem& item, const Friend& info);
    void OnRefreshBtnClick();
    void OnReportBtnClick();
    void OnWarReportDone();
    void OnFightBtnClick();
    void OnStaminaGiftClick(const Friend& info);
    void OnStaminaGiftDone(int friendId, bool isSending, StandardStatus result);
    void OnInteractionClick(const Friend& info);
    void OnDelBtnClick(const Friend& info);
    void ReloadAfterRefusal(int friendId, bool isSendingGift = false);

    void PrepareFight(BattleTypes type, int targetId, const std::string& targetName);
    void OnFightStart(BattleTypes type, int targetId, const std::string& targetName, const Lineup& lineup);
    void OnFightRefused(StandardStatus status);
    void ReturnToReloadedList();

    void OnMyLineupBtnClick();

    int m_flippedBoardFriendId = 0;  // id of the friend whose board is turned over
    bool m_wasBoardTappedInUpperHalf = false;
};
