#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/gang/GangRecords.h"

// One of the two feasts, bright while it is open and dark while it is closed.
class PartyItem : public Component {
public:
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    Label* timeLb = nullptr;
    PieceWidget* hostIcon = nullptr;
    GameObject* openBtn = nullptr;
    Amount* price = nullptr;
    GameObject* joinBtn = nullptr;
    Glow* joinGlow = nullptr;
    Handler<> onFeastEnded;  // called when the feast ends

    GangParty party;

    void Show(const GangParty& newParty);
    void ShowTimeLb();
    void Hide() { StopRoutines("countdown"); }
    bool IsOpen() const { return party.IsOpen(); }
    float RemainingFraction() const;  // remaining part of the feast's duration: 1 at its start, 0 at its end

private:
    Routine CountDown();
};

class GangPartyWindow : public FullScreenWindow {
public:
    std::vector<PartyItem*> partyItemList;  // stamina feast, then gold feast

    void Init() override;
    void PreShow();  // loads the feasts, then shows the window
    void Show() override { PreShow(); }
    void UpdateDisplay() override;
    void RequestData() override { PreShow(); }
    void Hide() override;

private:
    void OnFeastsLoaded();
    void OnFeastEnded();
    void OnOpenBtnClickInItem(const PartyItem& item);
    void OnJoinBtnClickInItem(const PartyItem& item);
    void OpenGangPartyDone(OpenGangPartyModel opened);
    void JoinGangPartyDone(JoinGangPartyModel joined);
};
