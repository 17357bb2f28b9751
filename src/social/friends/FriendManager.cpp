#include "social/friends/FriendManager.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "battle/BattleStrategy.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/social/FriendConfig.h"
#include "modes/troops/FriendBattleZhenRong.h"
#include "net/Net.h"
#include "platform/base/Format.h"
#include "platform/base/Random.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

namespace {

constexpr size_t MaxRecords = 4;

// The k-th time beyond the free ones costs more than the one before it.
int PriceOf(int times, int free, int base, int add, int limit) {
    const int bought = times - free;
    return bought < 0 ? 0 : std::min(limit, base + bought * add);
}

}  // namespace

const FriendSlaveConfig& FriendManager::Rules() {
    static const FriendSlaveConfig none;
    const FriendSlaveConfig* rules = ConfigManager::friendSlaveConfig.GetConfigById(1);
    return rules ? *rules : none;
}

ToldTime::ToldTime(int seconds) : m_seconds(seconds), m_toldAt(EngineUtils::GetTimeNow()) {}

int ToldTime::Left() const {
    return EngineUtils::GetLeftTime(m_seconds, m_toldAt);
}

int ToldTime::Passed() const {
    return m_seconds + std::max(0, EngineUtils::GetTimeNow() - m_toldAt);
}

// --- Friends

template <class State>
static Handler<ActionResult*> TellResult(FriendManager* manager, Handler<State> callback) {
    return {manager, [callback](ActionResult* result) { callback(result->Get<State>("result")); }};
}

static Handler<ActionResult*> TellEnd(FriendManager* manager, Handler<> callback) {
    return {manager, [callback](ActionResult*) { callback(); }};
}

void FriendManager::SendFriendListRequest(Handler<> callback) {
    auto onReply = [this, callback](ActionResult*) { Net::Send(ActionType::AmICarried, TellEnd(this, callback)); };
    Net::Send(ActionType::FriendList, {this, onReply});
}

void FriendManager::SendWarReportReq(Handler<> callback) {
    Net::Send(ActionType::WarReport, TellEnd(this, callback));
}

void FriendManager::SendAddFriendInfoReq(Handler<> callback) {
    constexpr int anybody = 1;
    Net::Send(ActionType::AddFriendInfo, TellEnd(this, callback), ActionParam().Int("type", anybody));
}

void FriendManager::SendAddFriendInfoReq(const std::string& nickName, Handler<> callback) {
    constexpr int byName = 2;
    Net::Send(ActionType::AddFriendInfo, TellEnd(this, callback),
              ActionParam().Int("type", byName).Text("nickName", nickName));
}

void FriendManager::SendAddFriendReq(const std::vector<int>& lordIds, Handler<AddFriendState> callback) {
    Net::Send(ActionType::AddFriend, TellResult(this, callback), ActionParam(lordIds));
}

void FriendManager::SendApplyListReq(Handler<> callback) {
    Net::Send(ActionType::FriendApplyList, TellEnd(this, callback));
}

void FriendManager::SendHasOtherPlayerApplyUReq(Handler<> callback, Handler<> onFailed) {
    Net::Send(ActionType::HasOtherPlayerApplyU, TellEnd(this, callback), {}, true, onFailed);
}

void FriendManager::SendReceivePowerReq(int lordId, Handler<StandardStatus> callback) {
    Net::Send(ActionType::ReceivePower, TellResult(this, callback), ActionParam().Int("friendId", lordId));
}

void FriendManager::SendGivePowerReq(int lordId, int power, Handler<StandardStatus> callback) {
    Net::Send(ActionType::GivePower, TellResult(this, callback),
              ActionParam().Int("friendId", lordId).Int("power", power));
}

// The new friend is shown with all that can be done with him.
void FriendManager::SendAgreeAddFriendReq(int lordId, Handler<AgreeAddFriendState> callback) {
    auto onReply = [this, callback](ActionResult* result) {
        const auto state = result->Get<AgreeAddFriendState>("result");
        if (state != AgreeAddFriendState::Success) return callback(state);
        Net::Send(ActionType::FriendList, {this, [callback, state](ActionResult*) { callback(state); }});
    };
    Net::Send(ActionType::AgreeAddFriend, {this, onReply}, ActionParam().Int("lordId", lordId));
}

void FriendManager::SendRefuseAddFriendReq(int lordId, Handler<StandardStatus> callback) {
    Net::Send(ActionType::RefuseAddFriend, TellResult(this, callback), ActionParam().Int("applyerId", lordId));
}

void FriendManager::DelFriendReq(int friendId, Handler<DelFriendState> callback) {
    Net::Send(ActionType::DelFriend, TellResult(this, callback), ActionParam().Int("lordId", friendId));
}

Friend* FriendManager::GetFriend(int lordId) {
    const auto found = std::ranges::find(friendListModel.friendList, lordId, &Friend::lordId);
    return found == friendListModel.friendList.end() ? nullptr : &*found;
}

const Friend* FriendManager::GetMyLandlord() const {
    const auto& friends = friendListModel.friendList;
    const auto found = std::ranges::find(friends, FriendInteractionState::Fight, &Friend::interactionState);
    return found == friends.end() ? nullptr : &*found;
}

// --- Slaves

void FriendManager::SendSlaverListReq(Handler<> callback, Handler<> onFailed) {
    Net::Send(ActionType::SlaverList, TellEnd(this, callback), {}, true, onFailed);
}

void FriendManager::SendSlaveFriendInfoReq(int lordId, Handler<> callback) {
    Net::Send(ActionType::ShowSlaveFriendInfo, TellEnd(this, callback), ActionParam().Int("lordId", lordId));
}

void FriendManager::SendCompressReq(int friendId, Handler<const CompressModel&> callback) {
    auto onReply = [callback](ActionResult* result) {
        CompressModel model{.result = result->Get<CompressState>("result")};
        if (result->Has("gainGold")) model.gainGold = result->Int("gainGold");
        if (result->Has("output")) model.output = result->Int("output");
        callback(model);
    };
    Net::Send(ActionType::CompressFriend, {this, onReply}, ActionParam().Int("freindId", friendId));
}

void FriendManager::SendBuyCompressCDTimeReq(int friendId, Handler<BuyCDTimeState> callback) {
    Net::Send(ActionType::BuyCompressCDTime, TellResult(this, callback), ActionParam().Int("friendId", friendId));
}

void FriendManager::SendSpeedUpReq(int friendId, Handler<SpeedUpState> callback) {
    Net::Send(ActionType::SpeedUp, TellResult(this, callback), ActionParam().Int("friendId", friendId));
}

void FriendManager::SendReleaseFriendReq(int friendId, Handler<const ReleaseFriendModel&> callback) {
    auto onReply = [callback](ActionResult* result) {
        ReleaseFriendModel model{.result = result->Get<ReleaseFriendState>("result")};
        if (result->Has("output")) model.output = result->Int("output");
        callback(model);
    };
    Net::Send(ActionType::ReleaseFriend, {this, onReply}, ActionParam().Int("friendId", friendId));
}

void FriendManager::SendPlacateBullyReq(int friendId, TextConfigType type, Handler<const PlacateBullyModel&> callback) {
    auto onReply = [callback](ActionResult* result) {
        PlacateBullyModel model{.result = result->Get<PlacateBullyState>("result")};
        if (model.result == PlacateBullyState::Success) {
            model.itemId = result->Int("itemId");
            model.changeCOunt = result->Int("changeCOunt");
            model.isCrit = result->Bool("isCrit");
        }
        callback(model);
    };
    Net::Send(ActionType::PlacateBully, {this, onReply},
              ActionParam().Int("friendId", friendId).Int("type", static_cast<int>(type)));
}

void FriendManager::SendBuyPlacateBullyCDTimeReq(int friendId, Handler<BuyCDTimeState> callback) {
    Net::Send(ActionType::BuyPlacateBullyCDTime, TellResult(this, callback), ActionParam().Int("friendId", friendId));
}

void FriendManager::ArrestCallback(int friendId, const std::string& friendNickName, int result, Handler<> callback,
                                   Handler<> onFailed) {
    ActionParam param;
    param.Int("friendId", friendId).Int("result", result).Text("nickName", friendNickName);
    if (result == 0) param.Text("prefabName", ModelOfNewSlave());
    Net::Send(ActionType::ArrestFriendEnd, TellEnd(this, callback), param, true, onFailed);
}

void FriendManager::SaveFriendCallback(int friendId, int result, Handler<> callback, Handler<> onFailed) {
    Net::Send(ActionType::SaveFriendEnd, TellEnd(this, callback),
              ActionParam().Int("friendId", friendId).Int("result", result), true, onFailed);
}

void FriendManager::FightFriendCallback(int friendId, int result, Handler<> callback, Handler<> onFailed) {
    Net::Send(ActionType::FightFriendEnd, TellEnd(this, callback),
              ActionParam().Int("friendId", friendId).Int("result", result), true, onFailed);
}

// One of the player's heroes, and not one as whom another slave walks already. Whoever has more slaves than heroes sees
// some of them twice.
std::string FriendManager::ModelOfNewSlave() const {
    std::vector<std::string> all, unused;
    for (const auto& [typeId, fighter] : UserInfo::allFighterMap) {
        all.push_back(fighter->configInfo->prefabName);
        if (std::ranges::find(slaverListModel.slavers, all.back(), &Slaver::prefabName) ==
            slaverListModel.slavers.end()) {
            unused.push_back(all.back());
        }
    }
    const std::vector<std::string>& models = unused.empty() ? all : unused;
    if (models.empty()) return {};
    return models[static_cast<size_t>(Random::Permutation(static_cast<int>(models.size())).front())];
}

Slaver* FriendManager::GetSlaverBySlaverId(int slaverId) {
    const auto found = std::ranges::find(slaverListModel.slavers, slaverId, &Slaver::slaveId);
    return found == slaverListModel.slavers.end() ? nullptr : &*found;
}

void FriendManager::ChangeSlave(int slaverId, const std::function<void(Slaver&)>& change) {
    if (Slaver* slaver = GetSlaverBySlaverId(slaverId)) change(*slaver);
    if (slaveFriendInfoModel.slaveId == slaverId) change(slaveFriendInfoModel);
}

// He can be caught again.
void FriendManager::RemoveSlave(int slaverId) {
    std::erase_if(slaverListModel.slavers, [&](const Slaver& slaver) { return slaver.slaveId == slaverId; });
    if (Friend* him = GetFriend(slaverId)) him->interactionState = FriendInteractionState::Arrest;
    OnSlaveLeft.Call(slaverId);
}

int FriendManager::GetCompressCost(const Slaver& slaver) const {
    const FriendSlaveConfig& rules = Rules();
    return PriceOf(slaver.compressTotalTimes, rules.compressTimes, rules.buyCompressTimesCostBase,
                   rules.buyCompressTimesCostAdd, rules.buyCompressTimesCostTopLimit);
}

int FriendManager::GetPlacateBullyCost() const {
    const FriendSlaveConfig& rules = Rules();
    return PriceOf(slaveFriendInfoModel.placateBullyTotalTimes, rules.placateBullyTimes,
                   rules.buyPlacateBullyTimesCostBase, rules.buyPlacateBullyTimesCostAdd,
                   rules.buyPlacateBullyTimesCostLimit);
}

void FriendManager::AddRecord(PlacateBullyRecord record) {
    if (placateBullyRecords.size() >= MaxRecords) placateBullyRecords.pop_back();
    placateBullyRecords.insert(placateBullyRecords.begin(), std::move(record));
}

std::string FriendManager::GetPlacateBullyRecordDesc(const PlacateBullyRecord& record) {
    const std::string award = Format("{0}*{1}", TextManger::GetItemNameByItemId(record.awardItemId), record.count);
    return Format(TextManger::GetTextByType(record.type), record.friendName, award);
}

const char* FriendManager::GetPlacateBullyToast(TextConfigType type) {
    using enum TextConfigType;
    if (type >= Friend_Placate1 && type <= Friend_Placate3) return TextManger::FriendPlacateBully[0];
    if (type >= Friend_Bully1 && type <= Friend_Bully3) return TextManger::FriendPlacateBully[1];
    return "";
}

// --- Battles among friends

static constexpr int FriendPlans = static_cast<int>(StrategyTypes::FriendDefence);

void FriendManager::GetBattleZhenRongRequest(Handler<const Lineup&> callback) {
    if (_battleZhenRong) return callback(_battleZhenRong);
    auto onReply = [this, callback](ActionResult* result) {
        _battleZhenRong = result->Record<FriendBattleZhenRong>("NetZhenRong");
        callback(_battleZhenRong);
    };
    Net::Send(ActionType::GetFriendBattleZhenRong, {this, onReply});
}

void FriendManager::GetBattleStrategyRequest(Handler<> callback) {
    if (!BattleStrategy::CanSetStrategy()) {
        _battleZhenRong->ClearStrategies();
        return callback();
    }
    auto onReply = [this, callback](ActionResult* result) {
        using Strategies = OrderedMap<int, FriendBattleZhenRong::Strategy>;
        for (const auto& [troop, strategy] : result->Get<Strategies>("strategyMap"))
            _battleZhenRong->ChangeStrategy(troop, strategy);
        callback();
    };
    Net::Send(ActionType::GetTroopStrategy, {this, onReply}, ActionParam().Short("sType", FriendPlans));
}

void FriendManager::SaveBattleStrategyRequest(int troopIndex, const std::shared_ptr<BattleStrategy>& strategy,
                                              Handler<StandardStatus> onSaveEnd) {
    auto onReply = [this, troopIndex, strategy, onSaveEnd](ActionResult* result) {
        const auto status = result->Get<StandardStatus>("status");
        if (status == StandardStatus::Success) _battleZhenRong->ChangeStrategy(troopIndex, strategy);
        onSaveEnd(status);
    };
    Net::Send(ActionType::SaveTroopStrategy, {this, onReply},
              ActionParam().Short("sType", FriendPlans).Int("troopIndex", troopIndex).Set("strategy", strategy));
}

void FriendManager::SaveBattleZhenRong(Handler<int> callback) {
    Net::Send(ActionType::ChangeFriendBattleZhenRong,
              {this, [callback](ActionResult* result) { callback(result->Int("status")); }},
              ActionParam().Set("friendBattleZhenRong", _battleZhenRong));
}

void FriendManager::PrepareFriendFight(
    FriendBattleInfo::BattleTypes type, int targetUserId,
    Handler<StandardStatus, const std::shared_ptr<FriendTargetZhenRong>&> onPrepareEnd) {
    auto onReply = [onPrepareEnd](ActionResult* result) {
        onPrepareEnd(static_cast<StandardStatus>(result->Short("status")),
                     result->Record<FriendTargetZhenRong>("targetFriendBattleZhenRong"));
    };
    Net::Send(ActionType::PrepareFriendBattle, {this, onReply},
              ActionParam().Short("type", static_cast<int>(type)).Int("tUId", targetUserId));
}

void FriendManager::StartFriendBattle(FriendBattleInfo::BattleTypes type, int targetUserId,
                                      const Lineup& attackZhenRong,
                                      Handler<StandardStatus, const std::shared_ptr<FriendBattleInfo>&> onStart) {
    auto onReply = [onStart](ActionResult* result) {
        onStart(result->Get<StandardStatus>("status"), result->Record<FriendBattleInfo>("newBattle"));
    };
    Net::Send(ActionType::StartFriendBattle, {this, onReply},
              ActionParam()
                  .Short("type", static_cast<int>(type))
                  .Int("tUId", targetUserId)
                  .Set("myAttackZhenRong", attackZhenRong));
}
