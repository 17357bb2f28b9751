#pragma once
#include "platform/base/OrderedMap.h"
#include "platform/ui/Ui.h"

class AttrDisplay;
class LordEquipInfo;

// The page where gold raises the lord's equipment: one level, up to his own, or all pieces at once.
class LordUpLvWindow : public Component {
public:
    Label* fromLvLb = nullptr;
    Label* toLvLb = nullptr;
    AttrDisplay* attrDipslay = nullptr;
    GameObject* upLvBtn = nullptr;
    GameObject* upToMaxBtn = nullptr;
    GameObject* upAllBtn = nullptr;
    Amount* upLvCostLb = nullptr;
    Amount* upToMaxCostLb = nullptr;
    Amount* upAllCostLb = nullptr;

    static LordUpLvWindow* Make(Layout& ui);

    void Show(const std::shared_ptr<LordEquipInfo>& info);
    void Hide() { gameObject->SetActive(false); }

    // What a server would answer, once there is one that keeps equipment.
    void OnUpEquipLv(int status, int position, int newLv, int costGold, int curGold);
    void OnUpAllEquip(int status, const OrderedMap<int, int>& levels, int costGold, int curGold);

private:
    void OnCreate() override;
    void UpdateDisplay();
    bool CheckAnyCanUpEquip() const;
    int CaculateAllEquipCost() const;
    void UpLv(int cost);
    void OnUpAllBtn();
    static void Request(int cost);

    std::shared_ptr<LordEquipInfo> m_info;
    int upToMaxCost = 0;
    int upAllCost = 0;
};
