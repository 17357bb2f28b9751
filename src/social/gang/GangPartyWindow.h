#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/gang/GangRecords.h"

// One of the two feasts: lit and laid while it is open, dark while it is not.
class PartyItem : public Component {
public:
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    Label* timeLb = nullptr;
    Carving* host = nullptr;
    GameObject* openBtn = nullptr;
    Amount* price = nullptr;
    GameObject* joinBtn = nullptr;
    Glow* canJoin = nullptr;
    Handler<> onOver;  // its time has run out

    GangParty party;

    void Show(const GangParty& value);
    void ShowTimeLb();
    void Hide() { StopRoutines("countdown"); }
    bool IsOpen() const { return party.state == GangPartyState::Opened; }
    float TimeLeft() const;  // as a part of the whole

private:
    Routine CountDown();
};

class GangPartyWindow : public FullScreenWindow {
public:
    std::vector<PartyItem*> partyItemList;  // stamina, then gold

    void Init() override;
    void PreShow();  // asks first
    void Show() override { PreShow(); }
    void UpdateDisplay() override;
    void FetchAnew() override { PreShow(); }
    void Hide() override;

private:
    void OnInfo();
    void OnOver();
    void OnOpenBtnClickInItem(const PartyItem& item);
    void OnJoinBtnClickInItem(const PartyItem& item);
    void OpenGangPartyDone(OpenGangPartyModel opened);
    void JoinGangPartyDone(JoinGangPartyModel joined);
};
