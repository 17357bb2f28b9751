#pragma once
#include "app/ui/TagMenu.h"
#include "social/friends/Friend.h"

enum class AddFriendState;

// One suggested player, drawn as a passer-by in the street. A tap sends him a friend request.
class AddFriendItem : public Component {
public:
    PieceWidget* iconSprite = nullptr;
    Label* nickNameLb = nullptr;

    void Show(const Friend& info);
};

// Suggests players to befriend. A suggested player leaves the list once a request was sent to him.
class AddFriendView : public MenuContentView {
public:
    List<AddFriendItem>* table = nullptr;
    Label* emptyListLb = nullptr;  // explains why the list is empty
    GameObject* changeGroupBtn = nullptr;
    GameObject* oneKeyAddFriendBtn = nullptr;
    GameObject* searchBtn = nullptr;
    TextInput* searchInput = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;

private:
    void OnCreate() override;
    void OnPlayersLoaded();
    void OnChangeGroupBtnClick();
    void OnOneKeyAddFriendBtnClick();
    void OnSearchBtnClick() { Search(); }
    void Search();
    void SendFriendRequests(const std::vector<int>& lordIds);

    std::string m_searchedName;  // the searched name; empty: the list shows suggestions
};
