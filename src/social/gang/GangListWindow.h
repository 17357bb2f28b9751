#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/gang/GangFlag.h"
#include "social/gang/GangRecords.h"

class GangListWindow;
class Requirements;

// A gang that can be joined: its flag, and its leader below.
class GangJoinItem : public Component {
public:
    GangFlag* flag = nullptr;
    Label* level = nullptr;
    PieceWidget* mgr = nullptr;
    Label* mgrName = nullptr;
    Label* member = nullptr;
    GameObject* joinBtn = nullptr;
    GameObject* cancelApplyBtn = nullptr;
    GameObject* applicationLetter = nullptr;  // visible while the player's application is pending

    void SetData(const Gang& gang);
};

// The dialog in which the player founds a gang and chooses its name and badge.
class CreateGangMenu : public FullScreenWindow {
public:
    BadgeChoice* badgeChoice = nullptr;
    Amount* diamondNum = nullptr;
    TextInput* gangNameInput = nullptr;
    GameObject* confirmBtn = nullptr;
    GangListWindow* window = nullptr;

    void Show() override;
    void Hide() override;

private:
    void OnCreate() override;
    void OnGangNameChange() { badgeChoice->ShowGangName(gangNameInput->text); }
    void OnConfirmBtnClick();
    Requirements FoundingRequirements(const GangBaseConfig& rules) const;
};

// Opens the garden of the player's gang. A player without a gang sees the gangs that he can join.
class GangListWindow : public FullScreenWindow {
public:
    GameObject* createGangBtn = nullptr;
    GameObject* quickJoinBtn = nullptr;
    List<GangJoinItem>* table = nullptr;
    Label* uiLable = nullptr;  // shown if there are no gangs
    CreateGangMenu* createGangMenu = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

    void CreateGang(const std::string& name, const std::string& badge);

private:
    void OnCreateGangDone(CreateGangState result);
    void ShowMyGang();
    void GotoGang();
    void OnJoinBtnClickInItem(int gangId);
    void OnJoinGangResponse(JoinGangState result);
    void OnCancelBtnClickInItem(int gangId);
    void OnCancelGangApplyDone(CancelGangApplyState result, int gangId);
    void OnApplicationAnswered(int gangId);
    void OnQuickJoinBtnClick();
    void OnQuickJoinGangResponse(QuickJoinGangState result);
};
