#pragma once
#include "platform/ui/Ui.h"

class AttrDisplay;
class BaseResponse;
class LordEquipInfo;
struct BaseRequest;

// The page that raises the level of the lord's equipment for gold: one item by one level or up to the lord's level, or
// all items at once.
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

private:
    void OnCreate() override;
    void UpdateDisplay();
    bool CheckAnyCanUpEquip() const;
    int CaculateAllEquipCost() const;
    void UpLv(int cost, bool toMax);
    void OnUpAllBtn();
    static void SendUpgradeRequest(int cost, const BaseRequest& request, Handler<BaseResponse*> onReply);
    void OnUpEquipLv(BaseResponse* reply);
    void OnUpAllEquip(BaseResponse* reply);

    std::shared_ptr<LordEquipInfo> m_info;
    int upToMaxCost = 0;
    int upAllCost = 0;
};
