// Replies 2701 to 2719: gangs.
#include "instruct_net/replies/Gangs.h"

#include <algorithm>

#include "config/ConfigManager.h"
#include "config/economy/DiceConfig.h"
#include "instruct_net/Records.h"
#include "instruct_net/Requests.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"

// The body has one of two forms. For a member it holds his gang with experience and position; for
// others, a count and a list of gangs, each with the state of his application.
void Rp_GetMyGang::Fields(PacketBody& body) {
    // Both forms start a gang with the same six fields. Keeping them in one place ensures that the
    // two can't drift apart.
    const auto readOrWriteBasics = [&](GangInfo& gang) {
        body(gang.gangId, gang.icon, gang.gangName, Short{gang.level}, gang.mgrName, Short{gang.member});
    };
    body(FlagInFirstByte{isJoined});
    if (isJoined) {
        readOrWriteBasics(myGangInfo);
        body(myGangInfo.exp, myGangInfo.position);
        // Leaves gangCnt and gangList untouched, so they mean nothing while isJoined is true.
        return;
    }
    // Existing entries are reused instead of building a new list, which is why gangList can be
    // longer than gangCnt. The callback sets only the basics and applyState; exp and position
    // aren't part of this form.
    UpdateListInPlace(body, gangCnt, gangList, [&](GangInfo& gang) {
        readOrWriteBasics(gang);
        body(gang.applyState);
    });
}
static const Registered<Rp_GetMyGang> myGang(ResponseInstruction::GetMyGang_rp);
static const Registered<Rp_CreateGang> createGang(ResponseInstruction::CreateGang_rp);
static const Registered<Rp_JoinGang> joinGang(ResponseInstruction::JoinGang_rp);
static const Registered<Rp_QuickJoinGang> quickJoinGang(ResponseInstruction::QuickJoinGang_rp);

void Rp_DiceShow::Fields(PacketBody& body) {
    body(state, Short{remainTimes}, Short{changeTimes}, todayBest, Short{diamondChangeTimes});
    // In a new turn there are no dice in the body, so reading on would go past the end of this
    // form. diceNums and award aren't set then.
    if (state != DiceState::turnning) return;
    body(diceNums);
    // The reward isn't sent but looked up by the number of sixes: 6, 2, 6, 1 gives 2 and the row
    // for two sixes. Without a six there is no lookup.
    const auto sixCount = static_cast<int>(std::ranges::count(diceNums, 6));
    if (sixCount > 0) award = ConfigManager::diceAwardConfig.GetConfigBySixCount(sixCount);
}
static const Registered<Rp_DiceShow> diceShow(ResponseInstruction::DiceShow_rp);

void Rp_ThrowDice::Apply() {
    if (status != ThrowDiceState::Success) return;
    GangDiceInfoModel& dice = UserInfo::gangManger->gangDiceInfoModel;
    dice.result = GangDiceInfoState::Throwing;
    dice.nums = diceNums;
    // The reply doesn't contain the number of throws, so the client counts them itself. A refused
    // throw has already returned above and isn't counted.
    ++dice.diceTimes;
}
static const Registered<Rp_ThrowDice> throwDice(ResponseInstruction::ThrowDice_rp);
// Only dice that don't show a six are thrown again. The reply contains just their new numbers, in order.
void Rp_ChangeThrow::Apply() {
    if (status != ChangeThrowState::Success) return;
    GangDiceInfoModel& dice = UserInfo::gangManger->gangDiceInfoModel;
    ++dice.changeThrowTimes;
    auto nextNumber = diceNums.begin();
    for (int& number : dice.nums) {
        // The iterator moves on only when a die is replaced. With 6, 2, 6, 4 on the table and 6, 3
        // in the reply, the result is 6, 6, 6, 3. If the reply is too short, the remaining dice
        // keep their numbers; surplus numbers are ignored.
        if (number != 6 && nextNumber != diceNums.end()) number = *nextNumber++;
    }
}
static const Registered<Rp_ChangeThrow> changeThrow(ResponseInstruction::ChangeThrow_rp);

void Fields(PacketBody& body, DiceAwardModel& award) {
    body(Short{award.typeId}, award.count, award.curCount);
}
void Rp_DiceOk::Apply() {
    if (status != StandardStatus::Success) return;
    UserInfo::gangManger->gangDiceInfoModel.result = GangDiceInfoState::NotThrow;
    // The bag is set to the new total, curCount, and not raised by count. Applying the same reply
    // again would therefore give the same bag.
    for (const DiceAwardModel& award : awardList) UserInfo::UpdateBagInfo(award.typeId, award.curCount);
}
static const Registered<Rp_DiceOk> diceOk(ResponseInstruction::DiceOk_rp);

void Fields(JsonBody& body, Member& member) {
    body("lordId", member.lordId, "icon", member.icon, "nickName", member.nickName, "lv", member.lv, "position",
         member.position, "lastLoginTime", member.lastLoginTime, "contribute", member.contribute);
}
void Fields(JsonBody& body, Applyer& applyer) {
    body("lordId", applyer.lordId, "icon", applyer.icon, "nickName", applyer.nickName, "lv", applyer.lv);
}
// This reply and the next have no Apply of their own; members and applicants are read from the
// reply itself.
static const Registered<Rp_MemberList> gangMembers(ResponseInstruction::MemberList_rp);
static const Registered<Rp_ApplyList> gangApplicants(ResponseInstruction::ApplyList_rp);
static const Registered<Rp_ChangeBadge> changeBadge(ResponseInstruction::ChangeBadge_rp);
static const Registered<Rp_DissoloveGang> dissolveGang(ResponseInstruction::dissolveGang_rp);
static const Registered<Rp_ChangeNotice> changeNotice(ResponseInstruction::ChangeNotice_rp);
static const Registered<Rp_AgreeJoin> agreeJoin(ResponseInstruction::AgreeJoin_rp);
static const Registered<Rp_RefuseJoin> refuseJoin(ResponseInstruction::RefuseJoin_rp);

void Rp_GangDonate::Fields(JsonBody& body) {
    body("result", result);
    if (result == StandardStatus::Success) {
        body("awardList", awards);
    } else {
        // Apply doesn't look at the result, so the list must be empty after a failure. Otherwise
        // the awards of an earlier donation still in this object would be credited again.
        awards.clear();
    }
}
// The reply contains the changes of the item counts, not the new counts.
void Rp_GangDonate::Apply() {
    // Because these are differences, each reply may be applied only once; a second time would
    // change the counts again.
    for (const AwardItem& award : awards) UserInfo::ChangeItemNum(award.itemId, award.count);
}
static const Registered<Rp_GangDonate> gangDonate(ResponseInstruction::GangDonate_rp);

void Fields(JsonBody& body, GangParty& party) {
    body("state", party.state, "type", party.type);
    // Who opened the party, and the time, exist only for an opened one. In other states these
    // members aren't touched, so check state before using them.
    if (party.state == GangPartyState::Opened) {
        body("lordId", party.lordId, "time", party.time, "nickName", party.nickName);
    }
}
void Rp_GangPartyInfo::Apply() {
    UserInfo::gangManger->gangPartyInfoModel.gangPartyList = gangPartyList;
}
static const Registered<Rp_GangPartyInfo> gangPartyInfo(ResponseInstruction::GangPartyInfo_rp);

void Fields(JsonBody& body, ItemModel& item) {
    body("itemId", item.itemId, "curItemCount", item.curItemCount);
}

void Rp_OpenGangParty::Fields(JsonBody& body) {
    body("result", result);
    // Both values are optional, so leftovers have to be removed before reading. When writing, they
    // hold the data to be sent and must not be reset.
    if (body.IsReading()) {
        itemList.clear();
        curPower = -1;
    }
    // Has is asked first because the items can be absent, and likewise the stamina below. An
    // absent key leaves the values set above: an empty list and -1.
    if (body.Has("itemList")) body("itemList", itemList);
    if (body.Has("curPower")) body("curPower", curPower);
}
void Rp_OpenGangParty::Apply() {
    // Items and stamina are applied whatever the result says; their presence in the reply decides.
    // Only the notice to the gang manager below depends on success.
    for (const ItemModel& item : itemList) UserInfo::UpdateBagInfo(item.itemId, item.curItemCount);
    // 0 is a real stamina value and gets applied; only the -1 for an absent value is skipped.
    if (curPower >= 0) UserInfo::strength->UpdateCurStrength(curPower);
    if (result == OpenGangPartyResult::Success)
        UserInfo::gangManger->OnPartyOpened(static_cast<GangPartyType>(subject));
}
static const Registered<Rp_OpenGangParty> openGangParty(ResponseInstruction::OpenGangParty_rp);

void Rp_JoinGangParty::Fields(JsonBody& body) {
    body("result", result);
    // Sets itemId to 0, by which Apply recognizes a reply without an item. As above, this happens
    // only when reading, so that an item to be written isn't lost.
    if (body.IsReading()) item = {};
    if (body.Has("item")) body("item", item);
    body("curPower", curPower);
}
void Rp_JoinGangParty::Apply() {
    // The item count is a new total, not a difference. The result isn't consulted, so only the
    // content of the reply matters.
    if (item.itemId != 0) UserInfo::UpdateBagInfo(item.itemId, item.curItemCount);
    if (curPower > 0) UserInfo::strength->UpdateCurStrength(curPower);
}
static const Registered<Rp_JoinGangParty> joinGangParty(ResponseInstruction::JoinGangParty_rp);
