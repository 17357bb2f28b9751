#pragma once
#include "app/ui/AwardObj.h"
#include "app/ui/FullScreenWindow.h"
#include "platform/base/OrderedMap.h"

class OfficeSeal;
struct QunXiongStageConfig;

// One office (a league rank) and the reward for reaching it.
class QunXiongStageItem : public Component {
public:
    OfficeSeal* seal = nullptr;
    Label* CurTargetLb = nullptr;
    std::vector<AwardObj*> AwardObjs;
    GameObject* GetAwardObj = nullptr;  // visible while the reward can be claimed

    void Init(const QunXiongStageConfig& row, Handler<const QunXiongStageConfig&> onClaim);
    void Show(int curStage, const OrderedMap<int, bool>& isClaimedByThreshold);

private:
    const QunXiongStageConfig* config = nullptr;
    Handler<const QunXiongStageConfig&> onClick;
};

// The page of the league window with the rewards for reaching each rank of the league. The ranks are called offices.
class QunXiongStageView : public FullScreenWindow {
public:
    List<QunXiongStageItem>* itemList = nullptr;

    void Show() override;
    void UpdateDisplay() override;

private:
    void OnGetAward(const QunXiongStageConfig& row);
};
