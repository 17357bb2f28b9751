// Stamina: 1154, 1155, 1163.
#include "net/actions/SharedReplies.h"
#include "player/StrengthInfo.h"

class Action1154 : public StrengthAction {
    void DecodePackage() override { Strength(); }
};
static const Registered<Action1154> action1154(ActionType::GetStrengthInfo);

class Action1155 : public StrengthAction {  // stamina for diamonds
    void DecodePackage() override {
        Strength();
        StrengthPrice();
        ReadInt("curItemCnt");
    }
};
static const Registered<Action1155> action1155(ActionType::BuyStrength);

class Action1163 : public StrengthAction {  // stamina from items
    void SendParameter() override {
        SendShort("itemTypeId");
        SendShort("useNum");
    }
    void DecodePackage() override {
        Strength();
        ReadShort("typeId");
        ReadInt("curNum");
    }
    void Apply() override {
        UserInfo::strength->UpdateFromResult(*actionResult);
        UserInfo::UpdateBagInfo(actionResult->Short("typeId"), actionResult->Int("curNum"));
    }
};
static const Registered<Action1163> action1163(ActionType::UseStrengthItem);
