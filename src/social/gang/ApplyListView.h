#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/gang/GangMgrWindow.h"
#include "social/gang/GangRecords.h"

// Somebody who asks to come in stands at a round gate of the garden's wall.
class ApplyItem : public Component {
public:
    GameObject* guest = nullptr;  // all that belongs to him; without him the gate is free
    Carving* iconSprite = nullptr;
    Label* nickNameLb = nullptr;
    Label* lvLb = nullptr;
    GameObject* agreeBtn = nullptr;
    GameObject* refuseBtn = nullptr;

    void Show(const GangApplyer& applyer, bool canDecide);
};

// Who may come in: everybody at once, or those from a level on after a look at them.
class JoinLimitView : public FullScreenWindow {
public:
    GameObject* joinLimitLeftBtn = nullptr;
    GameObject* joinLimitRightBtn = nullptr;
    Label* joinLimitLb = nullptr;
    GameObject* lvLimitDescGo = nullptr;  // all of the level's setting
    GameObject* lvLimitLeftBtn = nullptr;
    GameObject* lvLimitRightBtn = nullptr;
    TextInput* lvInput = nullptr;
    GameObject* okBtn = nullptr;

    void Init() override;
    void Show() override;

private:
    void ShowChoice();
    void ChangeType(JoinLimitType type);
    void ChangeLevel(int step);
    bool TakeLevel();  // what was typed; false if it is no level
    void OnOkBtn(GameObject*);
    void OnSettingGangJoinLimitDone(SettingGangJoinLimitState result);

    JoinLimitType curJoinLimitType{};
    int curLvLimit = 0;
};

// Those who ask to come in, and the way out.
class ApplyListView : public GangPage {
public:
    List<ApplyItem>* table = nullptr;
    GameObject* exitGangBtn = nullptr;
    GameObject* joinLimitBtn = nullptr;
    JoinLimitView* joinLimitView = nullptr;

    void UpdateDisplay() override;
    void FetchAnew() override;
    void Hide() override;

private:
    void OnCreate() override;
    void AgreeBtnClickDone(GangAgreeApplyState result);
    void RefuseBtnClickDone(GangRefuseApplyState result);
    void OnExitGangBtnClick(GameObject*);
    void OnExitGangDone(ExitGangState result);
};
