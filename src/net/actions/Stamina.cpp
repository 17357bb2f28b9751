// Messages 1154 and 1155: stamina.
#include "net/actions/SharedReplies.h"
#include "player/StrengthInfo.h"

class Action1154 : public StrengthAction {
    // Uses the same shared reader as Action1155, which is why both replies have to start with the
    // same stamina fields.
    void DecodePackage() override { ReadStrength(); }
    void Apply() override { UserInfo::strength->UpdateFromResult(*actionResult); }
};
static const Registered<Action1154> getStrengthInfo(ActionType::GetStrengthInfo);

class Action1155 : public StrengthAction {  // buys stamina
    void DecodePackage() override {
        ReadStrength();
        ReadStrengthPrice();
        // ReadInt consumes the reply in sequence, so the item count has to be read after the
        // stamina and its price.
        ReadInt("curItemCnt");
    }
    void Apply() override {
        UserInfo::strength->UpdateBuyInfo(*actionResult);
        UserInfo::strength->UpdateFromResult(*actionResult);
        // Sets the bag from the count in the reply, so nothing is subtracted locally.
        UserInfo::UpdateBagInfo(actionResult->Short("needTypeId"), actionResult->Int("curItemCnt"));
    }
};
static const Registered<Action1155> buyStrength(ActionType::BuyStrength, Command);
