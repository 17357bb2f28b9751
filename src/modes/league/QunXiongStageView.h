#pragma once
#include "app/ui/AwardObj.h"
#include "app/ui/FullScreenWindow.h"
#include "net/records/StandardStatus.h"
#include "platform/base/OrderedMap.h"

class OfficeSeal;
struct QunXiongStageConfig;

// An office, and what it brings whoever reaches it.
class QunXiongStageItem : public Component {
public:
    OfficeSeal* seal = nullptr;
    Label* CurTargetLb = nullptr;
    std::vector<AwardObj*> AwardObjs;
    GameObject* GetAwardObj = nullptr;  // it can be taken

    void Init(const QunXiongStageConfig& row, Handler<const QunXiongStageConfig&> onTake);
    void Show(int curStage, const OrderedMap<int, bool>& taken);

private:
    const QunXiongStageConfig* config = nullptr;
    Handler<const QunXiongStageConfig&> onClick;
};

// The league's third page: a box with a place for the seal of each office.
class QunXiongStageView : public FullScreenWindow {
public:
    List<QunXiongStageItem>* itemList = nullptr;

    void Show() override;
    void UpdateDisplay() override;

private:
    void OnNotifyChange(BaseEventBody&) { UpdateDisplay(); }
    void OnGetAward(const QunXiongStageConfig& row);
    void OnReward(StandardStatus status, const AwardViewModel::List& rewards);
};
