/*
 * Sends the requests about gangs and keeps the client's copy of the gang's state, which windows
 * read back through UserInfo::gangManger. Each Send method names an action and its parameters; the
 * On methods write the outcome of replies into the models, and windows then draw from those.
 * Requests about the player's own gang take the id from isJoinedGangModel, so membership must be
 * loaded before they are sent. Several actions chain a second request and hold back their result
 * until fresh data has arrived. The getters compute from the stored models and the config tables,
 * without asking the server.
 */
#include "social/gang/GangManager.h"

#include <rapidjson/document.h>

#include <algorithm>
#include <numeric>
#include <tuple>

#include "app/EngineUtils.h"
#include "city/shops/ShopViewModel.h"
#include "config/ConfigManager.h"
#include "config/economy/DiceConfig.h"
#include "net/Net.h"
#include "platform/base/Numbers.h"
#include "platform/services/Clock.h"
#include "player/UserInfo.h"

int GangParty::RemainingSeconds() const {
    const GangPartyConfig* config = ConfigManager::gangPartyConfig.GetConfigByType(type);
    // The feast's age is the number of seconds in time, counted up to recordTime, plus the seconds
    // since then. With continueTime 2, time 600 and 300 seconds since recordTime, 7200 - 900 =
    // 6300 seconds remain. The result isn't clamped: it turns negative once the duration is over,
    // and a missing config counts as a duration of 0.
    const double passed = static_cast<double>(time) + EngineUtils::GetCompleteSeconds(recordTime);
    return Truncate((config ? config->continueTime : 0) * 3600.0 - passed);
}

// --- Requests

// Parameters for a request about the player's own gang.
static ActionParam MyGangParam() {
    // The id is read when the request is built, so a request sent after a change of gang carries
    // the new id.
    return ActionParam().Int("gangId", UserInfo::gangManger->isJoinedGangModel.gangId);
}

void GangManager::SendMembershipReq(Handler<> callback) {
    Net::Send(ActionType::IsJoinedGang, callback);
}
void GangManager::SendGangListReq(Handler<> callback) {
    Net::Send(ActionType::GangList, callback);
}

void GangManager::SendMyGangReq(Handler<> callback) {
    // Membership is tested inside the reply handler, when the reply has already updated
    // isJoinedGangModel. A player without a gang costs a second request, and callback then waits
    // for the list, so it runs once on either path.
    const auto onReply = [this, callback] {
        if (IsInGang()) {
            callback();
        } else {
            SendGangListReq(callback);
        }
    };
    SendMembershipReq({this, onReply});
}

void GangManager::SendCreateGangRequest(const std::string& gangName, const std::string& icon,
                                        Handler<CreateGangState> callback) {
    Net::Send(ActionType::CreateGang, Net::Then(callback), ActionParam().Text("gangName", gangName).Text("logo", icon));
}
void GangManager::SendJoinGangRequest(int gangId, Handler<JoinGangState> callback, Handler<> onFailed) {
    Net::Send(ActionType::JoinGang, Net::Then(callback), ActionParam().Int("gangId", gangId), onFailed);
}
void GangManager::SendQuickJoinGangRequest(Handler<QuickJoinGangState> callback) {
    Net::Send(ActionType::QuickJoinGang, Net::Then(callback));
}
void GangManager::SendCancelGangApplyReq(int gangId, Handler<CancelGangApplyState> callback) {
    Net::Send(ActionType::CancelGangApply, Net::Then(callback), ActionParam().Int("gangId", gangId));
}

void GangManager::SendExitGangReq(Handler<ExitGangState> callback) {
    Net::Send(ActionType::ExitGang, Net::Then(callback), MyGangParam());
}
void GangManager::SendDissolveGangReq(Handler<DissolveGangState> callback) {
    Net::Send(ActionType::DissolveGang, Net::Then(callback), MyGangParam());
}
void GangManager::SendGangMemberListReq(Handler<> callback, Handler<> onFailed) {
    Net::Send(ActionType::GangMemberList, callback, MyGangParam(), onFailed);
}
void GangManager::SendActiveTransferGangReq(int newMgrId, Handler<ActiveTransferGangState> callback) {
    Net::Send(ActionType::ActiveTransferGang, Net::Then(callback), MyGangParam().Int("newMgrId", newMgrId));
}
void GangManager::SendKikOutGangReq(int memberId, Handler<KikOutGangState> callback) {
    Net::Send(ActionType::KikOutGang, Net::Then(callback), MyGangParam().Int("memberId", memberId));
}
void GangManager::SendAppointGangDeputyMgrReq(int deputyMgrId, Handler<AppointGangDeputyMgrState> callback) {
    Net::Send(ActionType::AppointGangDeputyMgr, Net::Then(callback), MyGangParam().Int("deputyMgrId", deputyMgrId));
}
void GangManager::SendCancelGangDeputyMgrReq(int deputyMgrId, Handler<CancelGangDeputyMgrState> callback) {
    Net::Send(ActionType::CancelGangDeputyMgr, Net::Then(callback), MyGangParam().Int("deputyMgrId", deputyMgrId));
}
void GangManager::SendChangeGangLogoReq(const std::string& newLogo, Handler<ChangeGangLogoState> callback) {
    Net::Send(ActionType::ChangeGangLogo, Net::Then(callback), MyGangParam().Text("newBadgeIcon", newLogo));
}

void GangManager::SendApplyListRequest(Handler<> callback) {
    Net::Send(ActionType::GangApplyList, callback, MyGangParam());
}

// Reloads the list of members before the callback, which is called even if the reload fails.
void GangManager::SendAgreeJoinAndMemberListReq(int id, Handler<GangAgreeApplyState> callback) {
    // A refusal is reported at once, because the list of members hasn't changed. After a success
    // the result code travels in the closure through the reload, whose own outcome isn't passed
    // on.
    const auto onApplicantAccepted = [this, callback](GangAgreeApplyState result) {
        const Handler<> onMembersLoaded{this, [callback, result] { callback(result); }};
        if (result != GangAgreeApplyState::Success) return onMembersLoaded();
        SendGangMemberListReq(onMembersLoaded, onMembersLoaded);
    };
    // Only the id of the application is sent, not the gang's id.
    Net::Send(ActionType::GangAgreeApply, Net::Then(Handler<GangAgreeApplyState>{this, onApplicantAccepted}),
              ActionParam().Int("id", id));
}
void GangManager::SendRefuseJoinReq(int id, Handler<GangRefuseApplyState> callback) {
    Net::Send(ActionType::GangRefuseApply, Net::Then(callback), ActionParam().Int("id", id));
}
void GangManager::SendSettingGangJoinLimitReq(JoinLimitType type, int level,
                                              Handler<SettingGangJoinLimitState> callback) {
    Net::Send(ActionType::SettingGangJoinLimit, Net::Then(callback),
              MyGangParam().Set("newJoinLimtType", type).Int("newLvLimit", level));
}

void GangManager::SendGangDonateInfoReq(Handler<> callback) {
    Net::Send(ActionType::GangDonateInfo, callback, MyGangParam());
}
void GangManager::SendGangDonateReq(int level, Handler<GangDonateState> callback) {
    Net::Send(ActionType::GangDonate, Net::Then(callback), MyGangParam().Int("level", level));
}

// --- Joining and leaving

void GangManager::OnIsJoinedGangResp(const ActionResult& result) {
    // Any state other than Joined counts as having no gang. The data is cleared only if the player
    // was in one until now, so repeated replies for a player without a gang change nothing.
    const auto state = result.Get<IsJoinedGangState>("result");
    if (state == IsJoinedGangState::Joined) {
        JoinGang(result.Int("gangId"));
    } else if (IsInGang()) {
        ClearGangData();
    }
}

// Membership replies arrive repeatedly, so the same gang id must not throw away loaded members,
// dice and feasts. In gang 7, a reply with 7 returns early, while one with 9 drops the data of
// gang 7 first. The new membership is written last because ClearGangData also resets
// isJoinedGangModel.
void GangManager::JoinGang(int gangId) {
    if (IsInGang() && isJoinedGangModel.gangId == gangId) return;
    ClearGangData();
    isJoinedGangModel = {IsJoinedGangState::Joined, gangId};
}

// Resets whatever belongs to one gang, including the gang shop's entry in UserInfo. gangListModel
// and lastFeastTimes are kept: a feast joined in a former gang still counts in CanJoinFeastToday.
// A new model that holds data of a single gang has to be reset here too, or it would show up in
// the next gang.
void GangManager::ClearGangData() {
    isJoinedGangModel = {};
    gangMemberListModel = {};
    gangApplyListModel = {};
    gangDonateInfo = {};
    gangDiceInfoModel = {};
    gangPartyInfoModel = {};
    UserInfo::shops[ShopType::GangShop] = nullptr;
}

// Changes the stored list in place, so that a window can redraw without loading it again. An id
// that isn't in the list is ignored.
static void SetApplyState(std::vector<Gang>& gangs, int gangId, ApplyState state) {
    const auto gang = std::ranges::find(gangs, gangId, &Gang::gangId);
    if (gang != gangs.end()) gang->applyState = state;
}

// Joining has two good outcomes: JoinSuccess makes the player a member at once, while ApplySuccess
// only marks the gang as applied for and leaves the membership alone. Other results change
// nothing.
void GangManager::OnJoinGangResp(int gangId, JoinGangState result) {
    if (result == JoinGangState::JoinSuccess) JoinGang(gangId);
    if (result == JoinGangState::ApplySuccess) SetApplyState(gangListModel.GangList, gangId, ApplyState::Applyed);
}
void GangManager::OnCancelGangApplyResp(int gangId) {
    SetApplyState(gangListModel.GangList, gangId, ApplyState::UnApply);
}

// --- Members

void GangManager::OnGangMemberListResp(const GangMemberListModel& gang) {
    // A refused reply stores only its code; the members loaded earlier stay in place.
    if (gang.result != GangMemberListState::Success) {
        gangMemberListModel.result = gang.result;
        return;
    }
    gangMemberListModel = gang;
    SortMemberListModel();
}

void GangManager::SortMemberListModel() {
    std::ranges::stable_sort(gangMemberListModel.MemberList, [](const GangMember& one, const GangMember& other) {
        // Orders by position ascending, then donation and level descending. The descending keys
        // are swapped between the two sides: for equal positions and donations of 300 and 200, the
        // test reads 200 < 300, so the member with 300 comes first. Full ties keep their previous
        // order because the sort is stable.
        return std::tie(one.pos, other.donate, other.userLv) < std::tie(other.pos, one.donate, one.userLv);
    });
}

// The player's position is stored twice, in userPos, which IsGangLeader reads, and in his entry in
// the list; both must change together. If the new leader isn't in the list, mgrId and mgrName keep
// their old values.
void GangManager::OnActiveTransferGangResp(int newMgrId) {
    GangMemberListModel& gang = gangMemberListModel;
    gang.userPos = GangPosition::Mass;
    for (GangMember& member : gang.MemberList) {
        // Stands before the continue, which skips everyone but the new leader and would otherwise
        // skip the player's own entry as well.
        if (member.memberId == UserInfo::RoleId) member.pos = GangPosition::Mass;
        if (member.memberId != newMgrId) continue;
        member.pos = GangPosition::Mgr;
        gang.mgrId = newMgrId;
        gang.mgrName = member.nickName;
    }
    SortMemberListModel();
}

void GangManager::OnKikOutGangResp(int memberId) {
    // Removing an entry keeps the others in order, so no new sort is needed.
    std::erase_if(gangMemberListModel.MemberList,
                  [&](const GangMember& member) { return member.memberId == memberId; });
}

// The position is the first sort key, so the list is sorted again after the change. userPos isn't
// touched.
void GangManager::OnPositionChanged(int memberId, GangPosition position) {
    auto& members = gangMemberListModel.MemberList;
    const auto member = std::ranges::find(members, memberId, &GangMember::memberId);
    if (member != members.end()) member->pos = position;
    SortMemberListModel();
}

int GangManager::GetDeputyMgrCount() const {
    return static_cast<int>(
        std::ranges::count(gangMemberListModel.MemberList, GangPosition::DeputyMgr, &GangMember::pos));
}

// --- Applications to join the gang

void GangManager::RemoveApplicant(int id) {
    std::erase_if(gangApplyListModel.ApplyerList, [&](const GangApplyer& applyer) { return applyer.id == id; });
}
void GangManager::OnSettingGangJoinLimitResp(JoinLimitType type, int level) {
    gangApplyListModel.joinType = type;
    // The level is kept only for NeedValidate: with 20, that type stores 20, and the other types
    // store 0.
    gangApplyListModel.limitLv = type == JoinLimitType::NeedValidate ? level : 0;
}

// --- Donations

void GangManager::OnGangDonateResp(int level, const ActionResult& result) {
    const auto state = result.Get<GangDonateState>("result");
    // Both codes mean that today's donation is used up, so a refusal for this reason also corrects
    // an outdated gangDonateInfo.
    if (state == GangDonateState::Success || state == GangDonateState::DonatedToday) {
        gangDonateInfo = GangDonateInfoState::DonatedToday;
    }
    if (state == GangDonateState::NotAllowedJoinGangActivity) gangDonateInfo = GangDonateInfoState::TodayExitSomeGang;
    if (state != GangDonateState::Success) return;
    // The reply isn't asked for items: the cost and the awards are booked from the config of the
    // donated level. Without a config the items stay as they are, but the gang's values below are
    // still updated.
    if (const GangDonateConfig* donation = ConfigManager::gangDonateConfig.GetConfigByLevel(level)) {
        UserInfo::ChangeItemNum(donation->consumeType, -donation->consumeCount);
        for (const GangDonateAwardItem& award : donation->awardList) {
            UserInfo::ChangeItemNum(award.itemId, award.count);
        }
    }
    // The reply carries new totals, not increases, so they replace the old values. The player's
    // donation is a sort key, hence the sort at the end.
    gangMemberListModel.exp = result.Int("newExp");
    gangMemberListModel.gangLv = result.Int("newGangLevel");
    auto& members = gangMemberListModel.MemberList;
    const auto member = std::ranges::find(members, UserInfo::RoleId, &GangMember::memberId);
    if (member != members.end()) member->donate = result.Int("myNewDonate");
    SortMemberListModel();
}

// --- Dice

void GangManager::SendGangDiceInfoReq(Handler<> callback, Handler<> onFailed) {
    Net::Send(ActionType::GangDiceInfo, callback, MyGangParam(), onFailed);
}

// State must be an enum with a Success value. The same onFailed serves the action and the reload:
// if the action succeeds but the reload fails, callback isn't called, unlike in
// SendAgreeJoinAndMemberListReq. A refused action reports its code without a reload, leaving the
// stored dice alone.
template <class State>
void GangManager::SendDiceRequest(ActionType action, const ActionParam& param, Handler<State> callback,
                                  Handler<> onFailed) {
    auto onReply = [this, callback, onFailed](ActionResult* reply) {
        const auto result = reply->Get<State>("result");
        const auto onDiceInfoLoaded = [callback, result] { callback(result); };
        if (result != State::Success) return onDiceInfoLoaded();
        SendGangDiceInfoReq({this, onDiceInfoLoaded}, onFailed);
    };
    Net::Send(action, {this, onReply}, param, onFailed);
}

void GangManager::SendGangStartDiceReq(Handler<GangStartDiceState> callback, Handler<> onFailed) {
    SendDiceRequest(ActionType::GangStartDice, MyGangParam(), callback, onFailed);
}

void GangManager::SendGangDiceChangeThrowReq(Handler<GangDiceChangeThrowState, std::vector<int>> callback,
                                             Handler<> onFailed) {
    // Builds a JSON array of strings from the dice that aren't sixes. The numbers 6, 3, 6, 1
    // become [ "3", "1" ]; if all dice are sixes, the array is empty.
    std::string rethrownNumbers;
    for (const int number : gangDiceInfoModel.nums) {
        if (number != 6) rethrownNumbers += (rethrownNumbers.empty() ? "\"" : ", \"") + std::to_string(number) + "\"";
    }
    // Follows the same steps as SendDiceRequest, but is written out because its callback takes a
    // second argument. A refusal passes an empty list of numbers.
    auto onReply = [this, callback, onFailed](ActionResult* reply) {
        const auto result = reply->Get<GangDiceChangeThrowState>("result");
        if (result != GangDiceChangeThrowState::Success) return callback(result, {});
        // The new numbers are read from the reply now and stored in the closure, so that the
        // callback after the reload doesn't need the reply.
        const auto onDiceInfoLoaded = [callback, result, newNumbers = GetNumArr(reply->Text("newNums"))] {
            callback(result, newNumbers);
        };
        SendGangDiceInfoReq({this, onDiceInfoLoaded}, onFailed);
    };
    Net::Send(ActionType::GangDiceChangeThrow, {this, onReply},
              MyGangParam().Text("unSixNums", "[ " + rethrownNumbers + " ]"), onFailed);
}

// Sends the dice in their stored text form instead of building it from nums, so the state of the
// game must have been loaded before.
void GangManager::SendGangDiceCompleteReq(Handler<GangDiceCompleteState> callback, Handler<> onFailed) {
    SendDiceRequest(ActionType::GangDiceComplete, MyGangParam().Text("allNums", gangDiceInfoModel.diceNumbersText),
                    callback, onFailed);
}

// Stores the state of the dice game. If no game is running, the last game's dice are kept, so that they stay visible.
// After a refused request, only the result code is stored.
void GangManager::OnGangDiceInfoResp(GangDiceInfoModel dice) {
    if (!dice.HasDiceInfo()) {
        gangDiceInfoModel.result = dice.result;
        return;
    }
    // The new reply supplies everything except the dice, their text and the awards, which are
    // taken from the old model. These three belong together and must be copied before the move
    // below overwrites that model.
    if (dice.result != GangDiceInfoState::Throwing) {
        dice.nums = gangDiceInfoModel.nums;
        dice.diceNumbersText = gangDiceInfoModel.diceNumbersText;
        dice.awardList = gangDiceInfoModel.awardList;
    }
    gangDiceInfoModel = std::move(dice);
}

// Reads a JSON array whose entries may be strings or integers. An unreadable entry becomes 0
// instead of being left out, so the others keep their positions: ["3", 5, null] gives 3, 5, 0.
// Text that isn't a JSON array gives an empty list; this is checked first because GetArray
// requires an array.
std::vector<int> GangManager::GetNumArr(const std::string& nums) {
    rapidjson::Document document;
    std::vector<int> numbers;
    if (document.Parse(nums.c_str(), nums.size()).HasParseError() || !document.IsArray()) return numbers;
    for (const auto& number : document.GetArray()) {
        numbers.push_back(number.IsString() ? ParseInt(number.GetString()).value_or(0)
                          : number.IsInt()  ? number.GetInt()
                                            : 0);
    }
    return numbers;
}

const GangConfig* GangManager::GetDiceConfig() const {
    // Uses the gang level from the last dice reply, not the one in gangMemberListModel. The result
    // is null if that level has no config, and both counts of attempts are then 0.
    return ConfigManager::gangConfig.GetConfigByLevel(gangDiceInfoModel.gangLv);
}
// Attempts left today. Never negative or above the limit, whatever number the server sends as used.
static int RemainingTimes(int limit, int usedTimes) {
    // With a limit of 3, 1 used attempt leaves 2, 5 leave 0, and -1 counts as 0 and leaves 3.
    return std::max(0, limit - std::max(0, usedTimes));
}
int GangManager::GetRemainDiceTimes() const {
    const GangConfig* config = GetDiceConfig();
    return config ? RemainingTimes(config->diceTimes, gangDiceInfoModel.diceTimes) : 0;
}
int GangManager::GetRemainChangeThrowTimes() const {
    const GangConfig* config = GetDiceConfig();
    return config ? RemainingTimes(config->diceChangeTimes, gangDiceInfoModel.changeThrowTimes) : 0;
}
int GangManager::GetGangDiceSixCount() const {
    return static_cast<int>(std::ranges::count(gangDiceInfoModel.nums, 6));
}
int GangManager::GetGangDiceChangeThrowDiamond() const {
    if (GetRemainChangeThrowTimes() > 0) return 0;
    const auto& prices = ConfigManager::diceChangeThrowConfig;
    // The row is chosen by all of today's rethrows, the free ones included: with 2 free rethrows,
    // the first paid one looks up 2.
    const DiceChangeThrowConfig* priceConfig = prices.GetConfigByTimes(gangDiceInfoModel.changeThrowTimes);
    // A count without a row costs as much as the last row. If the table ends at 10, the rethrow
    // after 12 others is charged by row 10. An empty table gives 0.
    if (!priceConfig) priceConfig = prices.GetConfigByTimes(prices.GetMaxTimes());
    return priceConfig ? priceConfig->diamondCost : 0;
}

// --- Feasts

void GangManager::SendGangPartyInfoReq(Handler<> callback, Handler<> onFailed, bool showLoading) {
    Net::Send(ActionType::GangPartyInfo, callback, MyGangParam(), showLoading, onFailed);
}

void GangManager::OnGangPartyInfoResp(const GangPartyInfoModel& feasts) {
    // The code is stored in either case, because GangPartyWindow reads it to decide whether to
    // show a refusal. The feasts are replaced only on success.
    gangPartyInfoModel.result = feasts.result;
    if (feasts.result == GangPartyInfoState::Success) gangPartyInfoModel.gangPartyList = feasts.gangPartyList;
}

// Enters the player as host in the stored feast of this type. Time 0 and recordTime now make
// RemainingSeconds start at the full duration, for example 7200 for a continueTime of 2. A type
// that isn't in the list is ignored.
void GangManager::OnPartyOpened(GangPartyType type) {
    for (GangParty& party : gangPartyInfoModel.gangPartyList) {
        if (party.type != type) continue;
        party.state = GangPartyState::Opened;
        party.lordId = UserInfo::RoleId;
        party.nickName = UserInfo::nickname;
        party.time = 0;
        party.recordTime = Clock::Now();
    }
}

// The result is reported even if the list of feasts can't be reloaded.
void GangManager::SendOpenGangPartyReq(GangPartyType type, Handler<OpenGangPartyModel> callback) {
    auto onReply = [this, type, callback](ActionResult* reply) {
        OpenGangPartyModel opened{.result = reply->Get<OpenGangPartyState>("result"), .type = type};
        if (opened.result != OpenGangPartyState::Success) return callback(opened);
        // Must be set before the handler below is created, because the closure copies opened. A
        // refusal has returned by now, with awardCount left unset.
        opened.awardCount = reply->Int("awardCount");
        const Handler<> onFeastsLoaded{this, [callback, opened] { callback(opened); }};
        SendGangPartyInfoReq(onFeastsLoaded, onFeastsLoaded);
    };
    Net::Send(ActionType::OpenGangParty, {this, onReply}, MyGangParam().Set("type", type));
}

bool GangManager::CanJoinFeastToday(GangPartyType type) const {
    const auto lastFeast = lastFeastTimes.find(type);
    // Compares days by the server's time, so changing the device's clock doesn't matter. A type
    // without an entry can be joined.
    return lastFeast == lastFeastTimes.end() || !lastFeast->second.IsSameDay(Net::ServerTime());
}

void GangManager::SendJoinGangPartyReq(GangPartyType type, int partyId, Handler<JoinGangPartyModel> callback) {
    // Same course as opening a feast: a refusal is reported at once, while a success waits for the
    // reload, whether or not that works. The closure copies joined, so the award count is filled
    // in first.
    auto onReply = [this, type, callback](ActionResult* reply) {
        JoinGangPartyModel joined{.result = reply->Get<JoinGangPartyState>("result"), .type = type};
        if (joined.result != JoinGangPartyState::Success) return callback(joined);
        joined.joinAwardCount = reply->Int("joinAwardCount");
        const Handler<> onFeastsLoaded{this, [callback, joined] { callback(joined); }};
        SendGangPartyInfoReq(onFeastsLoaded, onFeastsLoaded);
    };
    Net::Send(ActionType::JoinGangParty, {this, onReply}, MyGangParam().Int("partyId", partyId).Set("type", type));
}
