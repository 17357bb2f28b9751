#pragma once
#include "app/ui/TagMenu.h"
#include "social/friends/Friend.h"

// A received friend request, with buttons to accept and refuse it.
class FriendApplyItem : public Component {
public:
    PieceWidget* icon = nullptr;
    Label* nickName = nullptr;
    GameObject* agreeBtn = nullptr;
    GameObject* refuseBtn = nullptr;

    void Show(const Friend& info);
};

// The received friend requests, drawn as players in front of the open gate.
class FriendApplyListView : public MenuContentView {
public:
    List<FriendApplyItem>* table = nullptr;
    GameObject* noRequestsNote = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;

private:
    void RefreshRequests();
    void OnAgreeBtnClick(int lordId);
    void OnRefuseBtnClick(int lordId);
};
