#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/gang/GangFlag.h"
#include "social/gang/GangMgrWindow.h"
#include "social/gang/GangRecords.h"

class NormalProgressBar;

// A member, written on a bamboo slip. A tap turns the slip over and shows the leader's actions.
class GangMemberItem : public Component {
public:
    Sprite* IconSprite = nullptr;
    VerticalText* nickNameLb = nullptr;
    Label* lvLb = nullptr;
    Label* positionLb = nullptr;
    Label* lastLoginTimeLb = nullptr;
    Label* contributeLb = nullptr;
    GameObject* front = nullptr;
    GameObject* black = nullptr;          // back of the bamboo slip; a tap turns it over again
    GameObject* actionButtons = nullptr;  // buttons on the back of the slip, in the half that wasn't tapped
    Label* nameOnBackLb = nullptr;
    GameObject* appointDeputyMgrBtn = nullptr;
    GameObject* cancelDeputyMgrBtn = nullptr;
    GameObject* transferBtn = nullptr;
    GameObject* delBtn = nullptr;

    void Show(const GangMember& member, bool isShowingBack, bool wasUpperHalfTapped);
    static std::string FormatLastLoginTime(int days);
};

// The dialog in which the leader changes the gang's badge.
class ChangeBadgeView : public FullScreenWindow {
public:
    BadgeChoice* badgeChoice = nullptr;
    GameObject* okBtn = nullptr;
    Handler<> onBadgeChanged;

    void Init() override;
    void Show() override;

private:
    void OnOkBtn();
    void OnChangeGangLogoDone(ChangeGangLogoState result);
};

// The list of members beside the gang's flag, on bamboo slips that are read from the right.
class MemberListView : public GangPage {
public:
    GangFlag* flag = nullptr;
    Label* gangMgrLb = nullptr;
    Label* lvLb = nullptr;
    NormalProgressBar* progressBar = nullptr;
    Label* memberCount = nullptr;
    GameObject* dissolveBtn = nullptr;
    GameObject* changeNoticeBtn = nullptr;
    List<GangMemberItem>* grid = nullptr;
    ChangeBadgeView* changeBadgeView = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

private:
    void OnCreate() override;
    void ShowDone();
    void FlipSlip(int memberId,
                  const GameObject* slip);  // turns a member's bamboo slip to its back; 0: all to the front
    void OnBadgeBgClick();
    void OnDissolveBtnClick();
    void OnTransferBtnClickInItem(int memberId);
    void OnDelBtnClickInItem(int memberId);
    void OnAppointDeputyMgrBtnClickInItem(int memberId);
    template <class State>
    void ShowActionResult(State result, const char* successText);
    void OnActiveTransferGangDone(ActiveTransferGangState result);
    void OnKikOutGangDone(KikOutGangState result);
    void OnAppointGangDeputyMgrDone(AppointGangDeputyMgrState result);
    void OnCancelGangDeputyMgrDone(CancelGangDeputyMgrState result);
    void OnDissolveGangDone(DissolveGangState result);

    int m_flippedSlipMemberId = 0;
    bool m_wasSlipTappedInUpperHalf = false;
};
