#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/gang/GangFlag.h"
#include "social/gang/GangRecords.h"

class GangListWindow;

// One gang that can be joined: its flag, and its leader below it.
class GangJoinItem : public Component {
public:
    GangFlag* flag = nullptr;
    Label* level = nullptr;
    Carving* mgr = nullptr;
    Label* mgrName = nullptr;
    Label* member = nullptr;
    GameObject* joinBtn = nullptr;
    GameObject* cancelApplyBtn = nullptr;
    GameObject* application = nullptr;  // hangs at the pole

    void SetData(const Gang& gang);
};

// Where a gang of the player's own gets its badge and its name.
class CreateGangMenu : public FullScreenWindow {
public:
    BadgeChoice* choice = nullptr;
    Amount* diamondNum = nullptr;
    TextInput* gangNameInput = nullptr;
    GameObject* confirmBtn = nullptr;
    GangListWindow* window = nullptr;

    void Show() override;
    void Hide() override;

private:
    void OnCreate() override;
    void OnNameChange() { choice->ShowName(gangNameInput->text); }
    void OnConfirmBtnClick(GameObject*);
};

// The way to the player's gang: into its garden, or for who is in none, to all that there are.
class GangListWindow : public FullScreenWindow {
public:
    GameObject* createGangBtn = nullptr;
    GameObject* quickJoinBtn = nullptr;
    List<GangJoinItem>* table = nullptr;
    Label* uiLable = nullptr;  // there is none
    CreateGangMenu* createGangMenu = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void FetchAnew() override;
    void Hide() override;

    void CreateGang(const std::string& name, const std::string& badge);

private:
    void OnCreateGangDone(CreateGangState result);
    void ShowMyGang();
    void GotoGang();
    void OnJoinBtnClickInItem(int gangId);
    void OnJoinGangResponse(JoinGangState result);
    void OnCancelGangApplyDone(CancelGangApplyState result);
    void OnQuickJoinBtnClick(GameObject*);
    void OnQuickJoinGangResponse(QuickJoinGangState result);
};
