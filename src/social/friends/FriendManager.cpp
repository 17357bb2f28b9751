/*
 * Sends the player's requests about friends, slaves and friend battles to the server and answers
 * questions from the data held in its models. The request methods pack their arguments into an
 * ActionParam and hand the reply to the caller's callback, so results arrive later, not as return
 * values. Lookups, counts and prices read friendListModel, slaverListModel and
 * slaveFriendInfoModel, and limits and costs come from SlaveRules. ApplySlaves, UpdateSlave and
 * RemoveSlave keep the slave list, the slave shown in detail and the friends' states consistent
 * with each other. A friend battle is prepared, then started with the attacker's lineup, and its
 * result is reported by the end request for arresting, saving or fighting.
 */
#include "social/friends/FriendManager.h"

#include <algorithm>
#include <limits>

#include "app/EngineUtils.h"
#include "app/NotifyManager.h"
#include "app/texts/TextManger.h"
#include "app/util/PlayerNames.h"
#include "app/util/RandomUtil.h"
#include "battle/BattleStrategy.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/social/FriendConfig.h"
#include "net/Net.h"
#include "platform/base/Format.h"
#include "player/FighterInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

// Shows the number of pending requests, but only once that model exists and the friend feature is
// open; in all other cases the count is 0.
static const RedDot friendRequests(NotifyType::HasOtherPlayerApplyU, {CustomEventType::HasOtherPlayerApplyU}, [] {
    const auto& requests = UserInfo::friendManager->hasOtherPlayerApplyUModel;
    return requests && NewFeatureOpenManager::IsFeatureOpen(FeatureType::Friend) ? requests->result : 0;
});

namespace {

// Limit for placateBullyRecords, enforced by AddTreatmentRecord.
constexpr size_t MaxTreatmentRecords = 4;

// Price of an action that was already used usedTimes times: free at first, then rising with each purchase.
int PriceOfNextUse(int usedTimes, int freeTimes, int basePrice, int priceStep, int maxPrice) {
    // With 3 free uses, base price 10, step 5 and maximum 30, the third use (usedTimes 2) gives -1
    // and is free, the fourth gives 0 and costs 10, the sixth costs 20, and the tenth would cost
    // 40 but is capped at 30. The arithmetic is done in 64 bits, so a high count can't overflow
    // before the cap is applied.
    const int64_t boughtTimes = int64_t{usedTimes} - freeTimes;
    return boughtTimes < 0 ? 0 : static_cast<int>(std::min<int64_t>(maxPrice, basePrice + boughtTimes * priceStep));
}

}  // namespace

FriendManager::FriendManager()
    : troops(ActionType::GetFriendBattleZhenRong, ActionType::ChangeFriendBattleZhenRong,
             StrategyTypes::FriendDefence) {}

// Returns the config row with id 1, or default rules if there is no such row, so callers need no
// null check. The fallback is static because the method returns a reference. The row is looked up
// on each call, so callers don't depend on the config being loaded earlier.
const FriendSlaveConfig& FriendManager::SlaveRules() {
    static const FriendSlaveConfig emptyRules;
    const FriendSlaveConfig* rules = ConfigManager::friendSlaveConfig.GetConfigById(1);
    return rules ? *rules : emptyRules;
}

// Stores the server's number together with the time it arrived, and nothing ticks. Whether the
// number is a countdown or an age depends on the field that uses it: read the first kind with
// RemainingSeconds and the second with ElapsedSeconds.
ServerTimer::ServerTimer(int seconds) : m_secondsAtReceipt(seconds), m_receiptTime(EngineUtils::GetTimeNow()) {}

int ServerTimer::RemainingSeconds() const {
    return EngineUtils::GetLeftTime(m_secondsAtReceipt, m_receiptTime);
}

int ServerTimer::ElapsedSeconds() const {
    // An age of 100 seconds on receipt is 120 after 20 more complete seconds. The sum is 64-bit
    // and clamped, so a huge value from the server stays at the largest int and doesn't turn
    // negative.
    const int64_t elapsed = int64_t{m_secondsAtReceipt} + EngineUtils::GetCompleteSeconds(m_receiptTime);
    return static_cast<int>(std::min<int64_t>(elapsed, std::numeric_limits<int>::max()));
}

// --- Friends

void FriendManager::SendFriendListRequest(Handler<> callback) {
    // Runs after the friend list has arrived and only then asks for AmICarried, whose reply
    // triggers the caller's callback. The callback is captured by value because this method has
    // returned long before.
    const auto onFriendsLoaded = [callback] { Net::Send(ActionType::AmICarried, callback); };
    // Not part of the chain: nothing waits for this reply, so the callback can't assume that the
    // slaves are already up to date.
    Net::Send(ActionType::SlaverList, nullptr, {}, false);
    Net::Send(ActionType::FriendList, {this, onFriendsLoaded});
}

void FriendManager::SendWarReportReq(Handler<> callback) {
    Net::Send(ActionType::WarReport, callback);
}

void FriendManager::SendAddFriendInfoReq(Handler<> callback) {
    // Both overloads use the same action, and this number tells the server which kind of query it
    // is: 1 for suggestions, 2 for a search by name.
    constexpr int suggestionsQueryType = 1;
    Net::Send(ActionType::AddFriendInfo, callback, ActionParam().Int("type", suggestionsQueryType));
}

void FriendManager::SendAddFriendInfoReq(const std::string& nickName, Handler<> callback) {
    constexpr int nameSearchQueryType = 2;
    Net::Send(ActionType::AddFriendInfo, callback,
              ActionParam().Int("type", nameSearchQueryType).Text("nickName", nickName));
}

void FriendManager::SendAddFriendReq(const std::vector<int>& lordIds, Handler<AddFriendState> callback) {
    Net::Send(ActionType::AddFriend, Net::Then(callback), ActionParam(lordIds));
}

void FriendManager::SendApplyListReq(Handler<> callback) {
    Net::Send(ActionType::FriendApplyList, callback);
}

void FriendManager::SendHasOtherPlayerApplyUReq(Handler<> callback, Handler<> onFailed) {
    Net::Send(ActionType::HasOtherPlayerApplyU, callback, {}, onFailed);
}

void FriendManager::SendReceivePowerReq(int lordId, Handler<StandardStatus> callback) {
    Net::Send(ActionType::ReceivePower, Net::Then(callback), ActionParam().Int("friendId", lordId));
}

// Sends no request, it only applies values the caller already has. The player's own stamina is
// updated even if the friend is no longer in the list; in that case only the gift state is
// dropped.
void FriendManager::ApplyStaminaGift(int lordId, int myCurPower, FriendPowerState powerState) {
    UserInfo::strength->UpdateCurStrength(myCurPower);
    if (Friend* friendInfo = GetFriend(lordId)) friendInfo->powerState = powerState;
}

void FriendManager::SendGivePowerReq(int lordId, int power, Handler<StandardStatus> callback) {
    Net::Send(ActionType::GivePower, Net::Then(callback), ActionParam().Int("friendId", lordId).Int("power", power));
}

// After a success, reloads the list of friends, so that it has the new friend's complete data. The callback is called
// even if the reload fails.
void FriendManager::SendAgreeAddFriendReq(int lordId, Handler<AgreeAddFriendState> callback, Handler<> onFailed) {
    const auto onRequestAccepted = [this, callback](AgreeAddFriendState state) {
        // Captures the state of the acceptance, so the caller learns that result and not the
        // outcome of the reload. A refused acceptance calls this at once, without a reload.
        const Handler<> onFriendsLoaded{this, [callback, state] { callback(state); }};
        if (state != AgreeAddFriendState::Success) return onFriendsLoaded();
        // The same handler serves success and failure here. The method's own onFailed is for the
        // acceptance request alone, so a failed reload doesn't look like a failed acceptance.
        Net::Send(ActionType::FriendList, onFriendsLoaded, {}, onFriendsLoaded);
    };
    Net::Send(ActionType::AgreeAddFriend, Net::Then(Handler<AgreeAddFriendState>{this, onRequestAccepted}),
              ActionParam().Int("lordId", lordId), onFailed);
}

void FriendManager::SendRefuseAddFriendReq(int lordId, Handler<StandardStatus> callback) {
    Net::Send(ActionType::RefuseAddFriend, Net::Then(callback), ActionParam().Int("applyerId", lordId));
}

// Doesn't touch friendListModel itself; the outcome is known only when the callback gets its
// state.
void FriendManager::DelFriendReq(int friendId, Handler<DelFriendState> callback, Handler<> onFailed) {
    Net::Send(ActionType::DelFriend, Net::Then(callback), ActionParam().Int("lordId", friendId), onFailed);
}

// Returns null for a player who isn't a friend. The pointer refers to an element of friendList, so
// don't keep it across a reload or other change of that list.
Friend* FriendManager::GetFriend(int lordId) {
    const auto found = std::ranges::find(friendListModel.friendList, lordId, &Friend::lordId);
    return found == friendListModel.friendList.end() ? nullptr : &*found;
}

// The master isn't stored separately: he is the first friend whose interaction state is Fight.
// Null means that no friend in the list has that state.
const Friend* FriendManager::GetMyLandlord() const {
    const auto& friends = friendListModel.friendList;
    const auto found = std::ranges::find(friends, FriendInteractionState::Fight, &Friend::interactionState);
    return found == friends.end() ? nullptr : &*found;
}

// --- Slaves

void FriendManager::SendSlaverListReq(Handler<> callback, Handler<> onFailed) {
    Net::Send(ActionType::SlaverList, callback, {}, onFailed);
}

void FriendManager::SendSlaveFriendInfoReq(int lordId, Handler<> callback, bool showLoading) {
    Net::Send(ActionType::ShowSlaveFriendInfo, callback, ActionParam().Int("lordId", lordId), showLoading);
}

void FriendManager::SendCompressReq(int friendId, Handler<const CompressModel&> callback) {
    Net::Send(ActionType::CompressFriend, Net::Then(callback), ActionParam().Int("freindId", friendId));
}

void FriendManager::SendBuyCompressCDTimeReq(int friendId, Handler<BuyCDTimeState> callback) {
    Net::Send(ActionType::BuyCompressCDTime, Net::Then(callback), ActionParam().Int("friendId", friendId));
}

void FriendManager::SendSpeedUpReq(int friendId, Handler<SpeedUpState> callback) {
    Net::Send(ActionType::SpeedUp, Net::Then(callback), ActionParam().Int("friendId", friendId));
}

void FriendManager::SendReleaseFriendReq(int friendId, Handler<const ReleaseFriendModel&> callback) {
    Net::Send(ActionType::ReleaseFriend, Net::Then(callback), ActionParam().Int("friendId", friendId));
}

void FriendManager::SendPlacateBullyReq(int friendId, TextConfigType type, Handler<const PlacateBullyModel&> callback) {
    Net::Send(ActionType::PlacateBully, Net::Then(callback),
              ActionParam().Int("friendId", friendId).Int("type", static_cast<int>(type)));
}

void FriendManager::SendBuyPlacateBullyCDTimeReq(int friendId, Handler<BuyCDTimeState> callback) {
    Net::Send(ActionType::BuyPlacateBullyCDTime, Net::Then(callback), ActionParam().Int("friendId", friendId));
}

void FriendManager::ArrestCallback(int friendId, const std::string& friendNickName, int result,
                                   Handler<SlaveFightEndState> callback, Handler<> onFailed) {
    ActionParam param;
    param.Int("friendId", friendId).Int("result", result).Text("nickName", friendNickName);
    // Only result 0 makes the target a slave who needs a model, so the model is chosen here and
    // sent along; other results go without one.
    if (result == 0) param.Text("prefabName", ChooseSlaveModel());
    Net::Send(ActionType::ArrestFriendEnd, Net::Then(callback, "state"), param, onFailed);
}

void FriendManager::SaveFriendCallback(int friendId, int result, Handler<SlaveFightEndState> callback,
                                       Handler<> onFailed) {
    Net::Send(ActionType::SaveFriendEnd, Net::Then(callback, "state"),
              ActionParam().Int("friendId", friendId).Int("result", result), onFailed);
}

void FriendManager::FightFriendCallback(int friendId, int result, Handler<SlaveFightEndState> callback,
                                        Handler<> onFailed) {
    Net::Send(ActionType::FightFriendEnd, Net::Then(callback, "state"),
              ActionParam().Int("friendId", friendId).Int("result", result), onFailed);
}

// One of the player's heroes who isn't the model of another slave yet. With more slaves than heroes, models are reused.
std::string FriendManager::ChooseSlaveModel() const {
    // With heroes A, B and C and slaves already using A and B, only C is a candidate. If C is
    // taken too, unusedModels is empty and the choice falls back to all three.
    std::vector<std::string> allModels, unusedModels;
    for (const auto& [typeId, fighter] : UserInfo::allFighterMap) {
        allModels.push_back(fighter->configInfo->prefabName);
        if (std::ranges::find(slaverListModel.slavers, allModels.back(), &Slaver::prefabName) ==
            slaverListModel.slavers.end()) {
            unusedModels.push_back(allModels.back());
        }
    }
    const std::vector<std::string>& models = unusedModels.empty() ? allModels : unusedModels;
    // Must come before the random pick, since there is no first index to take from an empty
    // sequence. A player without heroes gets an empty name.
    if (models.empty()) return {};
    return models[static_cast<size_t>(RandomUtil::GetRandomSequence(static_cast<int>(models.size())).front())];
}

int FriendManager::CountSlaves() const {
    return static_cast<int>(std::ranges::count_if(slaverListModel.slavers, [](const Slaver& slave) {
        // Slaves whose time is up may still be in the list, so its size isn't the answer. With a
        // limit of 3600 seconds, a slave at 3599 counts and one at 3600 doesn't.
        return slave.slaveTime.ElapsedSeconds() < SlaveRules().slaveTime;
    }));
}

// Returns null for an unknown id. ApplySlaves and RemoveSlave change the list, so a pointer
// obtained before them must not be used afterwards.
Slaver* FriendManager::GetSlaverBySlaverId(int slaverId) {
    const auto found = std::ranges::find(slaverListModel.slavers, slaverId, &Slaver::slaveId);
    return found == slaverListModel.slavers.end() ? nullptr : &*found;
}

// The same slave can exist twice, in the list and as the one shown in detail, and both copies must
// change together. The update may therefore run twice, once or not at all, so it should only
// modify the slave passed to it and have no other side effects.
void FriendManager::UpdateSlave(int slaverId, const std::function<void(Slaver&)>& update) {
    if (Slaver* slaver = GetSlaverBySlaverId(slaverId)) update(*slaver);
    if (slaveFriendInfoModel.slaveId == slaverId) update(slaveFriendInfoModel);
}

// Slaves without a model from the server get the models of different heroes.
void FriendManager::ApplySlaves(std::vector<Slaver> slaves) {
    std::vector<std::string> models;
    for (const auto& [typeId, fighter] : UserInfo::allFighterMap) models.push_back(fighter->configInfo->prefabName);
    // A shuffled order of hero indices. Each slave uses the entry at his own position in the list,
    // so no two of them share an index.
    const std::vector<int> modelIndices = RandomUtil::GetRandomSequence(static_cast<int>(models.size()));
    for (size_t i = 0; i < slaves.size(); ++i) {
        // With 3 heroes, a fourth slave without a model (i = 3) finds no index and keeps his empty
        // name.
        if (slaves[i].prefabName.empty() && i < modelIndices.size()) slaves[i].prefabName = models[modelIndices[i]];
        // Copies only the Slaver part, so the details that slaveFriendInfoModel adds to it
        // survive. This has to follow the model choice, or the two copies would show different
        // models, and precede the move of the list below.
        if (slaveFriendInfoModel.slaveId == slaves[i].slaveId) static_cast<Slaver&>(slaveFriendInfoModel) = slaves[i];
    }
    // The new list is installed before anyone is removed, so RemoveSlave and the listeners it
    // calls already see it. Going from slaves 1, 2, 3 to 2, 4 removes 1 and 3. Looping over the
    // old list, now separate, also keeps the erasing in RemoveSlave from disturbing the loop.
    const std::vector<Slaver> previousSlaves = std::exchange(slaverListModel.slavers, std::move(slaves));
    for (const Slaver& slave : previousSlaves) {
        if (!GetSlaverBySlaverId(slave.slaveId)) RemoveSlave(slave.slaveId);
    }
}

// Removes a slave who is free now. If he is still a friend, he can be caught again, unless the list of friends already
// shows him as another player's slave.
void FriendManager::RemoveSlave(int slaverId) {
    // Finds nothing when called from ApplySlaves, where the slave is already gone from the list;
    // the steps below still have to run.
    std::erase_if(slaverListModel.slavers, [&](const Slaver& slaver) { return slaver.slaveId == slaverId; });
    Friend* friendInfo = GetFriend(slaverId);
    // Interaction marks a friend as the player's own slave. Any other state is newer information
    // and is left alone.
    if (friendInfo && friendInfo->interactionState == FriendInteractionState::Interaction)
        friendInfo->interactionState = FriendInteractionState::Arrest;
    // Comes last, so listeners find the list and the friend's state already updated.
    OnSlaveLeft.Call(slaverId);
}

int FriendManager::GetRemainCompressTimesToday() const {
    // A negative counter is treated as 0, so it can't raise the allowance, and going over the
    // limit leaves 0. With a limit of 10, a count of 12 gives 0 and a count of -1 gives 10.
    return std::max(0, SlaveRules().compressTimesToday - std::max(0, slaverListModel.compressTotalTimesToday));
}

// Combines two separate limits: the wait of this one slave and the daily allowance shared by all
// slaves. The price isn't considered here.
bool FriendManager::CanCompress(const Slaver& slaver) const {
    return !slaver.MustWaitToCompress() && GetRemainCompressTimesToday() > 0;
}

int FriendManager::GetCompressCost(const Slaver& slaver) const {
    const FriendSlaveConfig& rules = SlaveRules();
    // Counts the uses on this slave, not the shared daily total, so the price rises for each slave
    // separately.
    return PriceOfNextUse(slaver.compressTotalTimes, rules.compressTimes, rules.buyCompressTimesCostBase,
                          rules.buyCompressTimesCostAdd, rules.buyCompressTimesCostTopLimit);
}

// Takes the count from slaveFriendInfoModel, so the price is for the slave that model currently
// holds. Load the right slave's details before asking.
int FriendManager::GetPlacateBullyCost() const {
    const FriendSlaveConfig& rules = SlaveRules();
    return PriceOfNextUse(slaveFriendInfoModel.placateBullyTotalTimes, rules.placateBullyTimes,
                          rules.buyPlacateBullyTimesCostBase, rules.buyPlacateBullyTimesCostAdd,
                          rules.buyPlacateBullyTimesCostLimit);
}

void FriendManager::AddTreatmentRecord(PlacateBullyRecord record) {
    // The newest record is at the front, so the last one is the oldest. Dropping it before the
    // insertion keeps the list within its limit: a fifth record pushes out the first.
    if (placateBullyRecords.size() >= MaxTreatmentRecords) placateBullyRecords.pop_back();
    placateBullyRecords.insert(placateBullyRecords.begin(), std::move(record));
}

std::string FriendManager::GetPlacateBullyRecordDesc(const PlacateBullyRecord& record) {
    // The award, such as "Rice*3" for three of an item named Rice, is built first because it is
    // one of the two values put into the text for the record's type.
    const std::string awardText = Format("{0}*{1}", TextManger::GetItemNameByItemId(record.awardItemId), record.count);
    return Format(TextManger::GetTextByType(record.type), PlayerNames::Shorten(record.friendName), awardText);
}

const char* FriendManager::GetPlacateBullyToast(TextConfigType type) {
    using enum TextConfigType;
    // Relies on the order of the enum: the three placate values must stay together, as must the
    // three bully values, because anything between the ends of a range gets its toast. Other types
    // get an empty text.
    if (type >= Friend_Placate1 && type <= Friend_Placate3) return TextManger::FriendPlacateBully[0];
    if (type >= Friend_Bully1 && type <= Friend_Bully3) return TextManger::FriendPlacateBully[1];
    return "";
}

// --- Friend battles

void FriendManager::PrepareFriendFight(
    FriendBattleInfo::BattleTypes type, int targetUserId,
    Handler<StandardStatus, const std::shared_ptr<FriendTargetZhenRong>&> onPrepareEnd, Handler<> onRefused) {
    // The callback needs two fields of the reply, the status and the target's lineup, so they are
    // unpacked here by hand. The status is sent as a short and has to be cast.
    auto onReply = [onPrepareEnd](ActionResult* result) {
        onPrepareEnd(static_cast<StandardStatus>(result->Short("status")),
                     result->Record<FriendTargetZhenRong>("targetFriendBattleZhenRong"));
    };
    Net::Send(ActionType::PrepareFriendBattle, {this, onReply},
              ActionParam().Short("type", static_cast<int>(type)).Int("tUId", targetUserId), onRefused);
}

void FriendManager::StartFriendBattle(FriendBattleInfo::BattleTypes type, int targetUserId,
                                      const Lineup& attackZhenRong,
                                      Handler<StandardStatus, const std::shared_ptr<FriendBattleInfo>&> onStart,
                                      Handler<> onRefused) {
    // Passes on the status with the new battle, so the callback should look at the status before
    // it uses the battle. The captured copy of onStart keeps it available until the reply comes.
    auto onReply = [onStart](ActionResult* result) {
        onStart(result->Get<StandardStatus>("status"), result->Record<FriendBattleInfo>("newBattle"));
    };
    Net::Send(ActionType::StartFriendBattle, {this, onReply},
              ActionParam()
                  .Short("type", static_cast<int>(type))
                  .Int("tUId", targetUserId)
                  .Set("myAttackZhenRong", attackZhenRong),
              onRefused);
}
