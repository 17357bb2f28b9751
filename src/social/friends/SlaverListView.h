#pragma once
#include "app/ui/TagMenu.h"
#include "platform/ui/Painting.h"
#include "social/friends/Slaver.h"

// One slave, drawn at a mill. The heap of gold shows his earnings.
class SlaverItem : public Component {
public:
    Painting* millPainting = nullptr;
    PieceWidget* icon = nullptr;
    Label* nickName = nullptr;
    Label* speed = nullptr;
    Label* output = nullptr;
    ProgressBar* slaveTimeProgressBar = nullptr;
    Label* slaveTimeLb = nullptr;
    GameObject* compressBtn = nullptr;
    Label* compressCDTimeLb = nullptr;  // waiting time until the player can squeeze gold out of the slave again
    GameObject* speedUpBtn = nullptr;
    Label* speedUpLb = nullptr;
    Amount* speedUpCost = nullptr;

    void Show(const Slaver& info);

private:
    void OnFrame() override;

    Slaver slaver;
};

// The list of the player's slaves.
class SlaverListView : public MenuContentView {
public:
    List<SlaverItem>* table = nullptr;
    GameObject* noSlavesNote = nullptr;
    Label* remainCompressTimesTodayLb = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;

private:
    void OnFrame() override;
    void OnCompressBtnClick(int slaveId);
    void OnSpeedUpBtnClick(int slaveId);
};
