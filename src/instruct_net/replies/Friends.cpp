// Replies 2801 to 2811: friends and slaves.
#include "instruct_net/replies/Friends.h"

#include "instruct_net/Requests.h"
#include "platform/base/Text.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

// Each key is followed by the member it belongs to. The keys are the names used in the JSON text,
// so a member can be renamed freely, but a key can't.
void Fields(JsonBody& body, Friend& friendInfo) {
    body("lordId", friendInfo.lordId, "nickName", friendInfo.nickName, "icon", friendInfo.icon, "powerState",
         friendInfo.powerState, "interactionState", friendInfo.interactionState);
}

// SuggestedPlayer derives from Friend, so without this overload the call would fall back to the
// one for Friend and handle powerState and interactionState too. Here those two keep the values
// they had.
void Fields(JsonBody& body, SuggestedPlayer& player) {
    body("lordId", player.lordId, "icon", player.icon, "nickName", player.nickName);
}

// Replaces the whole list in the model with a copy, so friends who aren't in the reply disappear
// from it.
void Rp_FriendList::Apply() {
    UserInfo::friendManager->friendListModel.friendList = friendList;
}
// The static object's constructor runs at program start and links the reply type to its
// instruction. Inside Apply, the name friendList means the reply's member, not this object.
static const Registered<Rp_FriendList> friendList(ResponseInstruction::FriendList_rp);

void Rp_AmICarried::Apply() {
    UserInfo::friendManager->amICarriedModel = {amICarried};
}
static const Registered<Rp_AmICarried> amICarried(ResponseInstruction::AmICarried_rp);

// The report's arguments are one text, separated by vertical bars.
void Fields(JsonBody& body, WarReport& report) {
    // Serves both directions: when writing, the joined text is what goes out; when reading, body
    // replaces it with the received text. Splitting it afterwards fills paramArr in either case.
    std::string joinedParams;
    // The bar is put before a parameter only if there is already text: "a" and "b" become "a|b",
    // while a single "a" stays "a". A parameter that contains a bar itself would come back as two.
    for (const std::string& param : report.paramArr) joinedParams += (joinedParams.empty() ? "" : "|") + param;
    // Asks for this key by itself, before body handles the three pairs. No such demand is made
    // here for id and typeId.
    body.RequireField("params");
    body("id", report.id, "typeId", report.typeId, "params", joinedParams);
    report.paramArr = Text::Split(joinedParams, "|");
    // Removes empty parameters, so "a||b" gives just "a" and "b", and an empty text gives an empty
    // list. Positions after a gap move forward by this.
    std::erase(report.paramArr, "");
}
void Rp_WarReport::Apply() {
    UserInfo::friendManager->warReportModel.warReportList = warReportList;
}
static const Registered<Rp_WarReport> warReport(ResponseInstruction::WarReport_rp);

// The list is built from a pair of iterators, which converts element by element; a vector can't be
// assigned to one with another element type. SuggestedPlayer adds no members to Friend, so a
// conversion to Friend loses nothing.
void Rp_AddFriendInfo::Apply() {
    UserInfo::friendManager->addFriendInfoModel = {{addFriendList.begin(), addFriendList.end()}};
}
static const Registered<Rp_AddFriendInfo> addFriendInfo(ResponseInstruction::AddFriendInfo_rp);
static const Registered<Rp_AddFriend> addFriend(ResponseInstruction::AddFriend_rp);

void Rp_FriendApplyList::Apply() {
    UserInfo::friendManager->applyListModel.applyList.assign(applyList.begin(), applyList.end());
}
static const Registered<Rp_FriendApplyList> friendApplyList(ResponseInstruction::FriendApplyList_rp);
static const Registered<Rp_DelFriend> delFriend(ResponseInstruction::DelFriend_rp);

void Rp_ShowSlaveFriendInfo::Fields(JsonBody& body) {
    // The result comes first because it decides whether the personal details are part of the
    // reply.
    body("result", result);
    if (result == ShowSlaveFriendInfoState::Slaving) {
        body("icon", icon, "isSpeedup", isSpeedup, "nickName", nickName, "remainCompressCDTime", remainCompressCDTime,
             "remainPlacateBullyCDTime", remainPlacateBullyCDTime, "remainPlacateBullyTimes", remainPlacateBullyTimes);
    }
    body("output", output, "slaveTime", slaveTime);
}
void Rp_ShowSlaveFriendInfo::Apply() {
    ShowSlaveFriendInfoModel& model = UserInfo::friendManager->slaveFriendInfoModel;
    model.result = result;
    model.output = output;
    model.slaveTime = slaveTime;
    // For other results, Fields hasn't filled the remaining members, so copying them would put
    // meaningless values into the model. The model keeps its older details in that case; its
    // result tells whether they apply.
    if (result != ShowSlaveFriendInfoState::Slaving) return;
    model.icon = icon;
    model.nickName = nickName;
    model.isSpeedup = isSpeedup;
    model.remainCompressCDTime = remainCompressCDTime;
    model.remainPlacateBullyCDTime = remainPlacateBullyCDTime;
    model.remainPlacateBullyTimes = remainPlacateBullyTimes;
}
static const Registered<Rp_ShowSlaveFriendInfo> slaveFriendInfo(ResponseInstruction::ShowSlaveFriendInfo_rp);

void Fields(JsonBody& body, AwardItem& item) {
    body("itemId", item.itemId, "count", item.count);
}
void Fields(JsonBody& body, SalveReport& report) {
    // The key is "award" although the member is awardItem. Its value is an object of its own,
    // handled by the overload for AwardItem above.
    body("type", report.type, "nickName", report.nickName, "award", report.awardItem);
}
static const Registered<Rp_SalveReportList> slaveReportList(ResponseInstruction::SalveReportList_rp);

void Rp_ReceivePower::Fields(JsonBody& body) {
    body("result", result);
    // The new stamina is present only after success, whereas powerState belongs to each reply,
    // whatever the result.
    if (result == StandardStatus::Success) body("myCurPower", myCurPower);
    body("powerState", powerState);
}
// Shared by receiving and giving. After a failure nothing is changed, not even the power state,
// although the reply contains one.
static void ApplyPower(const Rp_ReceivePower& reply, int lordId) {
    if (reply.result != StandardStatus::Success) return;
    UserInfo::friendManager->ApplyStaminaGift(lordId, reply.myCurPower, reply.powerState);
}
void Rp_ReceivePower::Apply() {
    // subject isn't among the reply's fields, so the body doesn't say which friend is meant. It
    // has to hold that friend's lordId before Apply runs.
    ApplyPower(*this, subject);
}
static const Registered<Rp_ReceivePower> receivePower(ResponseInstruction::ReceivePower_rp);
void Rp_GivePower::Apply() {
    ApplyPower(*this, subject);
}
static const Registered<Rp_GivePower> givePower(ResponseInstruction::GivePower_rp);
