// Replies 2112, 2114, 2115, 2154, 2155, 2163 and 2164: items and stamina.
#include "instruct_net/replies/Items.h"

#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

// Stores the item reply in the player's shared state and registers seven reply types under their
// instruction numbers. Rp_ItemInfo sets the currency counts, the bag counts and the stamina in
// UserInfo, then the terms for buying more. The other six define no Apply of their own here, so
// their values stay in the reply object.
void Rp_ItemInfo::Apply() {
    for (const NetItemInfo& currency : currencies) {
        UserInfo::UpdateCurrencyNum(static_cast<CurrencyType>(currency.typeID), currency.num);
    }
    for (const NetItemInfo& item : items) UserInfo::UpdateBagInfo(item.typeID, item.num);
    // UserInfo::strength must already point to an object when this reply is applied, since these
    // four lines write through it.
    UserInfo::strength->UpdateFromNet(strength);
    UserInfo::strength->leftBuyCnt = leftBuyCnt;
    UserInfo::strength->buyCurrencyType = buyCurrencyType;
    UserInfo::strength->buyCurrencyNum = buyCurrencyNum;
}
static const Registered<Rp_ItemInfo> itemInfo(ResponseInstruction::ItemInfo_rp);

static const Registered<Rp_SellItem> sellItem(ResponseInstruction::SellItem_rp);
static const Registered<Rp_CompoundItem> compoundItem(ResponseInstruction::CompoundItem_rp);
static const Registered<Rp_UseItemStrength> useItemStrength(ResponseInstruction::UseItemStrength_rp);
static const Registered<Rp_UseItemExp> useItemExp(ResponseInstruction::UseItemExp_rp);
static const Registered<Rp_GetStrengthInfo> strengthInfo(ResponseInstruction::GetStrengthInfo_rp);
static const Registered<Rp_BuyStrength> buyStrength(ResponseInstruction::BuyStrengh_rp);
