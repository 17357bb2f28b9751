#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/gang/GangMgrWindow.h"
#include "social/gang/GangRecords.h"

// One application to the gang, drawn as a player at a gate in the garden's wall.
class ApplyItem : public Component {
public:
    GameObject* applicantWidgets = nullptr;  // parent of the applicant's widgets; hidden at a gate without an applicant
    PieceWidget* iconSprite = nullptr;
    Label* nickNameLb = nullptr;
    Label* lvLb = nullptr;
    GameObject* agreeBtn = nullptr;
    GameObject* refuseBtn = nullptr;
    bool isLastGate = false;  // draws the wall beside it as well

    void Show(const GangApplyer& applyer, bool canDecide);
};

// Sets who can join: everybody, or players from a given level after approval.
class JoinLimitView : public FullScreenWindow {
public:
    GameObject* joinLimitLeftBtn = nullptr;
    GameObject* joinLimitRightBtn = nullptr;
    Label* joinLimitLb = nullptr;
    GameObject* lvLimitDescGo = nullptr;  // parent of the widgets for the applicants' minimum level
    GameObject* lvLimitLeftBtn = nullptr;
    GameObject* lvLimitRightBtn = nullptr;
    TextInput* lvInput = nullptr;
    GameObject* okBtn = nullptr;

    void Init() override;
    void Show() override;

private:
    void UpdateJoinLimit();
    void SetJoinType(JoinLimitType type);
    void ChangeLevel(int step);
    bool ReadLevelInput();  // stores the typed level, limited to valid ones; false if it isn't a number
    void OnOkBtn();
    void OnSettingGangJoinLimitDone(SettingGangJoinLimitState result);

    JoinLimitType curJoinLimitType{};
    int curLvLimit = 0;
};

// The applications to the gang, and the button to leave it.
class ApplyListView : public GangPage {
public:
    List<ApplyItem>* table = nullptr;
    GameObject* noApplicantsNote = nullptr;
    GameObject* exitGangBtn = nullptr;
    GameObject* joinLimitBtn = nullptr;
    JoinLimitView* joinLimitView = nullptr;

    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

private:
    void OnCreate() override;
    void OnListLoaded();
    void AgreeBtnClickDone(GangAgreeApplyState result);
    void RefuseBtnClickDone(GangRefuseApplyState result);
    void OnExitGangBtnClick();
    void AskToExit();
    void OnExitGangDone(ExitGangState result);
};
