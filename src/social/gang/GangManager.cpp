#include "social/gang/GangManager.h"

#include <rapidjson/document.h>

#include <algorithm>
#include <numeric>
#include <tuple>

#include "city/shops/ShopViewModel.h"
#include "config/ConfigManager.h"
#include "config/economy/DiceConfig.h"
#include "net/Net.h"
#include "platform/base/Numbers.h"
#include "player/UserInfo.h"

int GangParty::SecondsLeft() const {
    const GangPartyConfig* config = ConfigManager::gangPartyConfig.GetConfigByType(type);
    return Truncate((config ? config->continueTime : 0) * 3600.0 - time);
}

// --- Asking

// A wish of a member, about the gang that he is in.
static ActionParam InMyGang() {
    return ActionParam().Int("gangId", UserInfo::gangManger->isJoinedGangModel.gangId);
}

// For what is answered with a code.
template <class State>
void GangManager::Ask(ActionType action, const ActionParam& param, Handler<State> callback) {
    auto onReply = [callback](ActionResult* result) { callback(result->Get<State>("result")); };
    Net::Send(action, {this, onReply}, param);
}

// For what only changes the state.
void GangManager::Tell(ActionType action, Handler<> callback, Handler<> onFailed) {
    Net::Send(action, Net::Then(callback), InMyGang(), true, onFailed);
}

void GangManager::SendIsJoinedReq(Handler<> callback) {
    Tell(ActionType::IsJoinedGang, callback);
}
void GangManager::SendGangListReq(Handler<> callback) {
    Tell(ActionType::GangList, callback);
}

void GangManager::SendMyGangReq(Handler<> callback) {
    const auto onReply = [this, callback] {
        if (IsInGang()) {
            callback();
        } else {
            SendGangListReq(callback);
        }
    };
    SendIsJoinedReq({this, onReply});
}

void GangManager::SendCreateGangRequest(const std::string& gangName, const std::string& icon,
                                        Handler<CreateGangState> callback) {
    Ask(ActionType::CreateGang, ActionParam().Text("gangName", gangName).Text("logo", icon), callback);
}
void GangManager::SendJoinGangRequest(int gangId, Handler<JoinGangState> callback) {
    Ask(ActionType::JoinGang, ActionParam().Int("gangId", gangId), callback);
}
void GangManager::SendQuickJoinGangRequest(Handler<QuickJoinGangState> callback) {
    Ask(ActionType::QuickJoinGang, {}, callback);
}
void GangManager::SendCancelGangApplyReq(int gangId, Handler<CancelGangApplyState> callback) {
    Ask(ActionType::CancelGangApply, ActionParam().Int("gangId", gangId), callback);
}

void GangManager::SendExitGangReq(Handler<ExitGangState> callback) {
    Ask(ActionType::ExitGang, InMyGang(), callback);
}
void GangManager::SendDissolveGangReq(Handler<DissolveGangState> callback) {
    Ask(ActionType::DissolveGang, InMyGang(), callback);
}
void GangManager::SendGangMemberListReq(Handler<> callback, Handler<> onFailed) {
    Tell(ActionType::GangMemberList, callback, onFailed);
}
void GangManager::SendActiveTransferGangReq(int newMgrId, Handler<ActiveTransferGangState> callback) {
    Ask(ActionType::ActiveTransferGang, InMyGang().Int("newMgrId", newMgrId), callback);
}
void GangManager::SendKikOutGangReq(int memberId, Handler<KikOutGangState> callback) {
    Ask(ActionType::KikOutGang, InMyGang().Int("memberId", memberId), callback);
}
void GangManager::SendAppointGangDeputyMgrReq(int deputyMgrId, Handler<AppointGangDeputyMgrState> callback) {
    Ask(ActionType::AppointGangDeputyMgr, InMyGang().Int("deputyMgrId", deputyMgrId), callback);
}
void GangManager::SendCancelGangDeputyMgrReq(int deputyMgrId, Handler<CancelGangDeputyMgrState> callback) {
    Ask(ActionType::CancelGangDeputyMgr, InMyGang().Int("deputyMgrId", deputyMgrId), callback);
}
void GangManager::SendChangeGangLogoReq(const std::string& newLogo, Handler<ChangeGangLogoState> callback) {
    Ask(ActionType::ChangeGangLogo, InMyGang().Text("newBadgeIcon", newLogo), callback);
}

void GangManager::SendApplyListRequest(Handler<> callback) {
    Tell(ActionType::GangApplyList, callback);
}

// Whoever came in is a member: they are asked for anew before the callback hears of it, which it does in any case.
void GangManager::SendAgreeJoinAndMemberListReq(int id, Handler<GangAgreeApplyState> callback) {
    const auto onAgree = [this, callback](GangAgreeApplyState result) {
        const Handler<> onMembers{this, [callback, result] { callback(result); }};
        if (result != GangAgreeApplyState::Success) return onMembers();
        SendGangMemberListReq(onMembers, onMembers);
    };
    Ask(ActionType::GangAgreeApply, ActionParam().Int("id", id), Handler<GangAgreeApplyState>(this, onAgree));
}
void GangManager::SendRefuseJoinReq(int id, Handler<GangRefuseApplyState> callback) {
    Ask(ActionType::GangRefuseApply, ActionParam().Int("id", id), callback);
}
void GangManager::SendSettingGangJoinLimitReq(JoinLimitType type, int level,
                                              Handler<SettingGangJoinLimitState> callback) {
    Ask(ActionType::SettingGangJoinLimit, InMyGang().Set("newJoinLimtType", type).Int("newLvLimit", level), callback);
}

void GangManager::SendGangDonateInfoReq(Handler<> callback) {
    Tell(ActionType::GangDonateInfo, callback);
}
void GangManager::SendGangDonateReq(int level, Handler<GangDonateState> callback) {
    Ask(ActionType::GangDonate, InMyGang().Int("level", level), callback);
}

// --- Ways in and out

void GangManager::OnIsJoinedGangResp(const ActionResult& result) {
    const auto state = result.Get<IsJoinedGangState>("result");
    if (state == IsJoinedGangState::Joined) {
        JoinGang(result.Int("gangId"));
    } else if (IsInGang()) {
        OnLeft();
    }
}

void GangManager::JoinGang(int gangId) {
    if (IsInGang() && isJoinedGangModel.gangId == gangId) return;
    OnLeft();
    isJoinedGangModel = {IsJoinedGangState::Joined, gangId};
}

void GangManager::OnLeft() {
    isJoinedGangModel = {};
    gangMemberListModel = {};
    gangApplyListModel = {};
    gangDonateInfo = {};
    gangDiceInfoModel = {};
    gangPartyInfoModel = {};
    UserInfo::shops[ShopType::GangShop] = nullptr;
}

void GangManager::OnGangListResp(const ActionResult& result) {
    gangListModel.GangList.clear();
    for (const ActionResult& row : result.List("gangList")) {
        gangListModel.GangList.push_back({.gangId = row.Int("gangId"),
                                          .icon = row.Text("icon"),
                                          .gangName = row.Text("gangName"),
                                          .level = row.Int("level"),
                                          .mgrName = row.Text("mgrName"),
                                          .member = row.Int("member"),
                                          .exp = row.Int("exp"),
                                          .applyState = row.Get<ApplyState>("applyState")});
    }
}

static void MarkApplied(std::vector<Gang>& gangs, int gangId, ApplyState state) {
    const auto gang = std::ranges::find(gangs, gangId, &Gang::gangId);
    if (gang != gangs.end()) gang->applyState = state;
}

void GangManager::OnJoinGangResp(int gangId, JoinGangState result) {
    if (result == JoinGangState::JoinSuccess) JoinGang(gangId);
    if (result == JoinGangState::ApplySuccess) MarkApplied(gangListModel.GangList, gangId, ApplyState::Applyed);
}
void GangManager::OnCancelGangApplyResp(int gangId) {
    MarkApplied(gangListModel.GangList, gangId, ApplyState::UnApply);
}

// --- Members

void GangManager::OnGangMemberListResp(const ActionResult& result) {
    GangMemberListModel& gang = gangMemberListModel;
    gang.result = result.Get<GangMemberListState>("result");
    if (gang.result != GangMemberListState::Success) return;
    gang.badgeIcon = result.Text("badgeIcon");
    gang.gangName = result.Text("gangName");
    gang.mgrId = result.Int("mgrId");
    gang.mgrName = result.Text("mgrName");
    gang.notice = result.Text("notice");
    gang.gangLv = result.Int("gangLv");
    gang.exp = result.Int("exp");
    gang.userPos = result.Get<GangPosition>("userPos");
    gang.MemberList.clear();
    for (const ActionResult& row : result.List("memberList")) {
        gang.MemberList.push_back({.memberId = row.Int("memberId"),
                                   .headIcon = row.Text("headIcon"),
                                   .nickName = row.Text("nickName"),
                                   .userLv = row.Int("userLv"),
                                   .pos = row.Get<GangPosition>("pos"),
                                   .lastLoginTime = row.Int("lastLoginTime"),
                                   .donate = row.Int("donate")});
    }
    SortMemberListModel();
}

void GangManager::SortMemberListModel() {
    const auto order = [](const GangMember& member) { return std::tuple(member.pos, -member.donate, -member.userLv); };
    std::ranges::stable_sort(gangMemberListModel.MemberList, {}, order);
}

void GangManager::OnActiveTransferGangResp(int newMgrId) {
    GangMemberListModel& gang = gangMemberListModel;
    gang.userPos = GangPosition::Mass;
    for (GangMember& member : gang.MemberList) {
        if (member.memberId == UserInfo::UserId) member.pos = GangPosition::Mass;
        if (member.memberId != newMgrId) continue;
        member.pos = GangPosition::Mgr;
        gang.mgrId = newMgrId;
        gang.mgrName = member.nickName;
    }
    SortMemberListModel();
}

void GangManager::OnKikOutGangResp(int memberId) {
    std::erase_if(gangMemberListModel.MemberList,
                  [&](const GangMember& member) { return member.memberId == memberId; });
}

void GangManager::OnChangePosition(int memberId, GangPosition position) {
    auto& members = gangMemberListModel.MemberList;
    const auto member = std::ranges::find(members, memberId, &GangMember::memberId);
    if (member != members.end()) member->pos = position;
    SortMemberListModel();
}

int GangManager::GetDeputyMgrCount() const {
    return static_cast<int>(
        std::ranges::count(gangMemberListModel.MemberList, GangPosition::DeputyMgr, &GangMember::pos));
}

// --- Applications

void GangManager::OnGangApplyListResp(const ActionResult& result) {
    gangApplyListModel = {.joinType = result.Get<JoinLimitType>("joinType"), .limitLv = result.Int("limitLv")};
    for (const ActionResult& row : result.List("applyerList")) {
        gangApplyListModel.ApplyerList.push_back({.id = row.Int("id"),
                                                  .applyerId = row.Int("applyerId"),
                                                  .headIcon = row.Text("headIcon"),
                                                  .nickName = row.Text("nickName"),
                                                  .level = row.Int("level")});
    }
}
void GangManager::OnApplyerGone(int id) {
    std::erase_if(gangApplyListModel.ApplyerList, [&](const GangApplyer& applyer) { return applyer.id == id; });
}
void GangManager::OnSettingGangJoinLimitResp(JoinLimitType type, int level) {
    gangApplyListModel.joinType = type;
    gangApplyListModel.limitLv = type == JoinLimitType::NeedValidate ? level : 0;
}

// --- Gifts

void GangManager::OnGangDonateResp(int level, const ActionResult& result) {
    const auto state = result.Get<GangDonateState>("result");
    if (state == GangDonateState::Success || state == GangDonateState::DonatedToday) {
        gangDonateInfo = GangDonateInfoState::DonatedToday;
    }
    if (state != GangDonateState::Success) return;
    if (const GangDonateConfig* gift = ConfigManager::gangDonateConfig.GetConfigByLevel(level)) {
        UserInfo::ChangeItemNum(gift->consumeType, -gift->consumeCount);
        for (const GangDonateAwardItem& award : gift->awardList) {
            UserInfo::ChangeItemNum(award.itemId, award.count);
        }
    }
    gangMemberListModel.exp = result.Int("newExp");
    gangMemberListModel.gangLv = result.Int("newGangLevel");
    auto& members = gangMemberListModel.MemberList;
    const auto member = std::ranges::find(members, UserInfo::UserId, &GangMember::memberId);
    if (member != members.end()) member->donate = result.Int("myNewDonate");
    SortMemberListModel();
}

// --- Dice

void GangManager::SendGangDiceInfoReq(Handler<> callback, Handler<> onFailed) {
    Tell(ActionType::GangDiceInfo, callback, onFailed);
}

template <class State>
void GangManager::Play(ActionType action, const ActionParam& param, Handler<State> callback, Handler<> onFailed) {
    auto onReply = [this, callback, onFailed](ActionResult* reply) {
        const auto result = reply->Get<State>("result");
        const auto onInfo = [callback, result] { callback(result); };
        if (result != State::Success) return onInfo();
        SendGangDiceInfoReq({this, onInfo}, onFailed);
    };
    Net::Send(action, {this, onReply}, param, true, onFailed);
}

void GangManager::SendGangStartDiceReq(Handler<GangStartDiceState> callback, Handler<> onFailed) {
    Play(ActionType::GangStartDice, InMyGang(), callback, onFailed);
}

void GangManager::SendGangDiceChangeThrowReq(Handler<GangDiceChangeThrowState, std::vector<int>> callback,
                                             Handler<> onFailed) {
    std::string others;
    for (const int number : gangDiceInfoModel.nums) {
        if (number != 6) others += (others.empty() ? "\"" : ", \"") + std::to_string(number) + "\"";
    }
    auto onReply = [this, callback, onFailed](ActionResult* reply) {
        const auto result = reply->Get<GangDiceChangeThrowState>("result");
        if (result != GangDiceChangeThrowState::Success) return callback(result, {});
        const auto onInfo = [callback, result, fallen = GetNumArr(reply->Text("newNums"))] {
            callback(result, fallen);
        };
        SendGangDiceInfoReq({this, onInfo}, onFailed);
    };
    Net::Send(ActionType::GangDiceChangeThrow, {this, onReply}, InMyGang().Text("unSixNums", "[ " + others + " ]"),
              true, onFailed);
}

void GangManager::SendGangDiceCompleteReq(Handler<GangDiceCompleteState> callback, Handler<> onFailed) {
    Play(ActionType::GangDiceComplete, InMyGang().Text("allNums", gangDiceInfoModel.numsText), callback, onFailed);
}

void GangManager::OnGangDiceInfoResp(const ActionResult& result) {
    GangDiceInfoModel& dice = gangDiceInfoModel;
    dice.result = result.Get<GangDiceInfoState>("result");
    if (!result.Has("gangLv")) return;
    dice.isHasToayBest = result.Bool("isHasToayBest");
    dice.todayBestNickName = result.Text("todayBestNickName");
    dice.todayBestCount = result.Int("todayBestCount");
    dice.diceTimes = result.Int("diceTimes");
    dice.changeThrowTimes = result.Int("changeThrowTimes");
    dice.gangLv = result.Int("gangLv");
    if (dice.result != GangDiceInfoState::Throwing) return;
    dice.numsText = result.Text("nums");
    dice.nums = GetNumArr(dice.numsText);
    dice.awardList.clear();
    for (const ActionResult& award : result.List("awardList")) {
        dice.awardList.push_back({award.Int("itemId"), award.Int("count")});
    }
}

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

const GangConfig* GangManager::DiceConfig() const {
    return ConfigManager::gangConfig.GetConfigByLevel(gangDiceInfoModel.gangLv);
}
int GangManager::GetRemainDiceTimes() const {
    const GangConfig* config = DiceConfig();
    return config ? std::max(0, config->diceTimes - gangDiceInfoModel.diceTimes) : 0;
}
int GangManager::GetRemainChangeThrowTimes() const {
    const GangConfig* config = DiceConfig();
    return config ? std::max(0, config->diceChangeTimes - gangDiceInfoModel.changeThrowTimes) : 0;
}
int GangManager::GetGangDiceSixCount() const {
    return static_cast<int>(std::ranges::count(gangDiceInfoModel.nums, 6));
}
int GangManager::GetGangDiceChangeThrowDiamond() const {
    if (GetRemainChangeThrowTimes() > 0) return 0;
    const auto& prices = ConfigManager::diceChangeThrowConfig;
    const DiceChangeThrowConfig* price = prices.GetConfigByTimes(gangDiceInfoModel.changeThrowTimes);
    if (!price) price = prices.GetConfigByTimes(prices.GetMaxTimes());
    return price ? price->diamondCost : 0;
}

// --- Feasts

void GangManager::SendGangPartyInfoReq(Handler<> callback, Handler<> onFailed) {
    Tell(ActionType::GangPartyInfo, callback, onFailed);
}

void GangManager::OnGangPartyInfoResp(const ActionResult& result) {
    gangPartyInfoModel.result = result.Get<GangPartyInfoState>("result");
    if (gangPartyInfoModel.result != GangPartyInfoState::Success) return;
    gangPartyInfoModel.gangPartyList.clear();
    for (const ActionResult& row : result.List("gangPartyList")) {
        GangParty party{.state = row.Get<GangPartyState>("state"), .type = row.Get<GangPartyType>("type")};
        if (party.state == GangPartyState::Opened) {
            party.lordId = row.Int("lordId");
            party.time = row.Int("time");
            party.nickName = row.Text("nickName");
            party.partyId = row.Int("partyId");
        }
        gangPartyInfoModel.gangPartyList.push_back(std::move(party));
    }
}

// What was opened or joined is told, also when the feasts can't be asked for again.
void GangManager::SendOpenGangPartyReq(GangPartyType type, Handler<OpenGangPartyModel> callback) {
    auto onReply = [this, type, callback](ActionResult* reply) {
        OpenGangPartyModel opened{.result = reply->Get<OpenGangPartyState>("result"), .type = type};
        if (opened.result != OpenGangPartyState::Success) return callback(opened);
        opened.awardCount = reply->Int("awardCount");
        const Handler<> onInfo{this, [callback, opened] { callback(opened); }};
        SendGangPartyInfoReq(onInfo, onInfo);
    };
    Net::Send(ActionType::OpenGangParty, {this, onReply}, InMyGang().Set("type", type));
}

void GangManager::SendJoinGangPartyReq(GangPartyType type, int partyId, Handler<JoinGangPartyModel> callback) {
    auto onReply = [this, type, callback](ActionResult* reply) {
        JoinGangPartyModel joined{.result = reply->Get<JoinGangPartyState>("result"), .type = type};
        if (joined.result != JoinGangPartyState::Success) return callback(joined);
        joined.joinAwardCount = reply->Int("joinAwardCount");
        const Handler<> onInfo{this, [callback, joined] { callback(joined); }};
        SendGangPartyInfoReq(onInfo, onInfo);
    };
    Net::Send(ActionType::JoinGangParty, {this, onReply}, InMyGang().Int("partyId", partyId).Set("type", type));
}
