// Stamina: 1154, 1155.
#include "net/actions/SharedReplies.h"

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
