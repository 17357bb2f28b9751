#pragma once
#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Painting.h"
#include "social/friends/Slaver.h"

// The window of one slave: his state, and what the player can do with him.
class FriendSlaveWindow : public FullScreenWindow {
public:
    // Loads the slave's state and opens his window. If he is free by now, the player gets a message and the slave
    // leaves the list (FriendManager::OnSlaveLeft).
    static void Open(int slaveId);

    // A treatment button; type is one of Friend_Placate1 to Friend_Bully3.
    struct TreatmentButton {
        TextConfigType type{};
        GameObject* button = nullptr;
        glm::vec3 position{0};
    };

    PieceWidget* icon = nullptr;
    Label* lvLb = nullptr;
    Label* nickNameLb = nullptr;
    Label* speedLb = nullptr;
    Label* slaveTimeLb = nullptr;
    Label* outputLb = nullptr;
    Label* remainPlacateBullyTimesLb = nullptr;
    Label* placateBullyCDTimesLb = nullptr;
    Label* compressCDTimesLb = nullptr;
    GameObject* compressBtn = nullptr;
    GameObject* speedUpBtn = nullptr;
    GameObject* releaseBtn = nullptr;
    std::vector<TreatmentButton> treatmentButtons;
    GameObject* treatmentRecordsCard = nullptr;
    std::vector<Label*> placateBullyRecords;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;

private:
    void OnFrame() override;
    void OnSlaveLoaded();
    void UpdateTimers();
    void OnSlaveLeft(int slaveId);
    void OnCompressBtnClick();
    void OnSpeedUpBtnClick();
    void OnReleaseBtnClick();
    void OnReleaseFriendDone(int slaveId, const ReleaseFriendModel& reply);
    void OnTreatmentClick(TextConfigType type);
    void OnPlacateBullyDone(int slaveId, TextConfigType type, const PlacateBullyModel& reply);
    Routine AnimateTreatment(TreatmentButton treatment, PlacateBullyModel reply);
};
