/*
 * Holds the player's state in static members, changes it as replies arrive and announces changes
 * by events. Item and currency numbers go through UpdateBagInfo and UpdateCurrencyNum, which store
 * first and dispatch afterwards. The records form two groups: CreateRecords replaces its group at
 * each log-out, while the group of CreatePersistentRecords stays for the same role's return. Make
 * builds both and has to run before code that uses lordInfo or strength; the fighter map also
 * needs the loaded tables. OnLogIn compares server and role to decide whether everything is built
 * anew.
 */
#include "player/UserInfo.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <utility>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "city/activities/ActivityManager.h"
#include "city/chests/ChestManager.h"
#include "city/evaluate/EvaluateLogic.h"
#include "city/lottery/LotteryController.h"
#include "city/signin/SighInManager.h"
#include "city/tasks/DailyTaskManager.h"
#include "city/tasks/MainTaskManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/city/ServerConfig.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/CompoundFomularConfig.h"
#include "config/items/FighterEquipConfig.h"
#include "game/PlayerStateLoader.h"
#include "login/ads/AdInfo.h"
#include "login/channel/QuickSdkMgr.h"
#include "login/payment/ChargeMgr.h"
#include "modes/arena/ArenaInfo.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/chapters/BattleRecordInfo.h"
#include "modes/chapters/ChapterInfo.h"
#include "modes/guard/GuardBattleLogicManager.h"
#include "modes/league/QunXiongManager.h"
#include "modes/mine/MineInfo.h"
#include "modes/mine/MineMails.h"
#include "modes/mine/MineRecords.h"
#include "modes/mine/MineWorldInfo.h"
#include "modes/survival/SurviveLogicManager.h"
#include "net/Net.h"
#include "net/NetWriter.h"
#include "net/records/NetAwards.h"
#include "net/records/NetBattleRecord.h"
#include "net/records/NetFighterInfo.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/services/Preferences.h"
#include "platform/services/Secrets.h"
#include "platform/ui/TextInput.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/ItemInfo.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"
#include "player/settings/SettingManager.h"
#include "social/chat/GlobalNoticeManager.h"
#include "social/friends/FriendManager.h"
#include "social/gang/GangManager.h"
#include "social/mail/MailManager.h"
#include "social/rank/RankManager.h"

// Defined here instead of inline in the header, so that they aren't compiled in every file that includes it.
std::string UserInfo::curServerHttpAddr;
std::string UserInfo::PayCenterUrl;
std::string UserInfo::nickname;
std::string UserInfo::UserIcon;
std::shared_ptr<LordInfo> UserInfo::lordInfo;
OrderedMap<int, std::shared_ptr<FighterInfo>> UserInfo::allFighterMap;
OrderedMap<int, std::shared_ptr<FighterInfo>> UserInfo::enableFighterMap;
std::vector<std::shared_ptr<FighterInfo>> UserInfo::enableFighterList;
std::map<int, std::shared_ptr<ItemInfo>> UserInfo::bagInfo;
OrderedMap<CurrencyType, int> UserInfo::currencyInfo;
std::shared_ptr<StrengthInfo> UserInfo::strength;
OrderedMap<int, std::shared_ptr<BattleRecordInfo>> UserInfo::battleRecordMap;
std::shared_ptr<BattleProgressInfo> UserInfo::curCommonBattleProgressInfo;
std::shared_ptr<BattleProgressInfo> UserInfo::curEliteBattleProgressInfo;
std::shared_ptr<ZhenRongInfo> UserInfo::pveZhenRong;
std::shared_ptr<::ZhenFaManager> UserInfo::ZhenFaManager;
std::shared_ptr<ArenaInfo> UserInfo::arenaInfo;
std::shared_ptr<SurviveLogicManager> UserInfo::surviveManager;
std::shared_ptr<GuardBattleLogicManager> UserInfo::guardBattleManager;
std::shared_ptr<::QunXiongManager> UserInfo::QunXiongManager;
std::shared_ptr<ChargeMgr> UserInfo::chargeMgr;
std::shared_ptr<AdInfo> UserInfo::AdData;
std::shared_ptr<MainTaskManager> UserInfo::mainTaskManager;
std::shared_ptr<DailyTaskManager> UserInfo::dailyTaskManager;
std::shared_ptr<LotteryController> UserInfo::lotteryController;
std::shared_ptr<SighInManager> UserInfo::sighinMgr;
std::shared_ptr<SettingManager> UserInfo::settingManager;
std::shared_ptr<::ActivityManager> UserInfo::ActivityManager;
std::shared_ptr<ChestManager> UserInfo::chestManager;
std::shared_ptr<::EvaluateLogic> UserInfo::EvaluateLogic;
std::map<ShopType, std::shared_ptr<ShopViewModel>> UserInfo::shops;
std::shared_ptr<MailManager> UserInfo::mailManger;
std::shared_ptr<GangManager> UserInfo::gangManger;
std::shared_ptr<FriendManager> UserInfo::friendManager;
std::shared_ptr<GlobalNoticeManager> UserInfo::globalNoticeMgr;
std::shared_ptr<RankManager> UserInfo::rankManager;
OrderedMap<int, std::shared_ptr<ChapterInfo>> UserInfo::_chapterInfoMap;
// Created here already, so that there is a session before Make or OnLogIn runs. Replacing it
// cancels the callbacks bound to the old one.
std::shared_ptr<Tracked> UserInfo::session = std::make_shared<Tracked>();
std::vector<MineFighterInfo> UserInfo::inMineFighterList;

// A missing key gives null, so callers have to test the result. The returned pointer shares
// ownership, so the record outlives a clearing of the map for as long as the caller holds it.
template <class Value>
static std::shared_ptr<Value> FindByKey(const OrderedMap<int, std::shared_ptr<Value>>& map, int key) {
    const auto* found = map.Find(key);
    return found ? *found : nullptr;
}

// --- Server, login and role

void UserInfo::SetLoginInfo(const ServerConfig* serverConfig, const std::string& curUrl) {
    curServerConfig = serverConfig;
    SetCurUrl(curUrl);
}

// The address is kept in several places that must agree: here, in NetWriter and, if an SDK is
// used, in the SDK. Assigning curServerHttpAddr alone would leave requests going to the old
// server.
void UserInfo::SetCurUrl(const std::string& url) {
    Log::Line("服务器地址:" + url);
    curServerHttpAddr = url;
    NetWriter::SetUrl(url);
    if (IsUsingSdk) SdkMgr()->SetAuthUrl(url);
}

std::string UserInfo::CurServerName() {
    return curServerConfig ? curServerConfig->serverName : "nullServer";
}

int UserInfo::CurServerId() {
    // Stands for "no server chosen". Make uses the same -1 to mark the persistent records as
    // belonging to nobody.
    return curServerConfig ? curServerConfig->sid : -1;
}

ISdk* UserInfo::SdkMgr() {
    // An SDK set in _sdkMgr takes precedence; the shared QuickSdkMgr is the fallback.
    return _sdkMgr ? _sdkMgr : QuickSdkMgr::Instance();
}

void UserInfo::LogOut() {
    SdkMgr()->LogOut();
}

void UserInfo::SaveAccountInfo(const std::string& account, const std::string& pwd) {
    Secrets::Set("password", pwd);
    Preferences::Set("userName", account);
}

// Takes a snapshot of the role at the time of the call, so the role id, nickname, lord and
// diamonds must be up to date before it. Without an SDK it does nothing.
void UserInfo::SendInfoToSdk(int dataType) {
    if (!IsUsingSdk) return;
    U8ExtraGameData data;
    data.dataType = dataType;
    data.roleID = std::to_string(RoleId);
    data.roleName = nickname;
    data.roleLevel = std::to_string(lordInfo->level);
    data.moneyNum = diamondNum();
    data.serverName = CurServerName();
    data.serverID = CurServerId();
    data.roleCreateTimeStamp = CreateRoleTimeStamp;
    SdkMgr()->SubmitGameData(data);
}

void UserInfo::UpdateUserIconFromNet(Handler<> onUpdateEnd, Handler<> onFailed) {
    Net::Send(ActionType::GetUserIconInfo, onUpdateEnd, {}, onFailed);
}

void UserInfo::SetUserIcon(const std::string& icon) {
    // UserIcon isn't assigned here. Success is only announced, and through the event queue instead
    // of an immediate dispatch.
    const auto onReply = [](ActionResult* result) {
        if (!result->Bool("success")) return SimpleTip::ShowTip(TextManger::DataError);
        SimpleTip::ShowTip("设置头像成功");
        EventManager::QueueSimpleEvent(CustomEventType::ChangeIconSuccess);
    };
    // Bound to the session, so the reply is dropped if the player has logged out or in again by
    // then.
    Net::Send(ActionType::SetUserIcon, {Session(), onReply}, ActionParam().Text("icon", icon));
}

// --- Lord and heroes

std::shared_ptr<FighterInfo> UserInfo::GetFighterDetail(int typeID) {
    return FindByKey(allFighterMap, typeID);
}

std::shared_ptr<FighterInfo> UserInfo::GetEnableFighter(int id) {
    return FindByKey(enableFighterMap, id);
}

void UserInfo::AddEnableFighter(const std::shared_ptr<FighterInfo>& info) {
    // Null, a fighter that isn't enabled and one already in the list are ignored, so repeated
    // calls do no harm. The search compares pointers, not ids.
    if (!info || !info->enable || std::ranges::count(enableFighterList, info) != 0) return;
    // The list grows only if the map accepted the id, which keeps both holding the same fighters.
    // The list keeps the order in which they were added.
    if (enableFighterMap.Add(info->id, info)) enableFighterList.push_back(info);
}

void UserInfo::AddNewFighter(const NetFighterInfo& newFighter) {
    // The object made by InitFighterInfo is reused: allFighterMap holds it by type id,
    // enableFighterMap by its own id. A change through one map therefore shows in the other. A
    // type without an entry is ignored.
    const auto fighter = GetFighterDetail(newFighter.typeId);
    if (!fighter) return;
    // Has to come before AddEnableFighter, which reads the id and the enable flag of the fighter.
    fighter->SetInfo(newFighter.id, newFighter.curLv, newFighter.star, newFighter.stage, newFighter.curExp,
                     newFighter.curEquipMap, newFighter.skillMap);
    AddEnableFighter(fighter);
    EventManager::DispatchSimpleEvent(CustomEventType::AddNewFighter, fighter);
}

// --- Items and currencies

void UserInfo::UpdateBagInfo(int itemTypeID, int itemNum) {
    // Currencies share the id range of the items but are stored in currencyInfo, so their ids are
    // redirected here and in GetItemNum.
    if (ItemConfig::IsCurrencyType(itemTypeID)) {
        UpdateCurrencyNum(static_cast<CurrencyType>(itemTypeID), itemNum);
        return;
    }
    std::shared_ptr<ItemInfo> item;
    if (const auto found = bagInfo.find(itemTypeID); found != bagInfo.end()) {
        item = found->second;
        // An item that is used up stays in the bag with 0, and the object remains the same, so
        // pointers to it stay current. Negative numbers are stored as 0.
        item->curNum = std::max(itemNum, 0);
    } else {
        // A new entry needs a positive number and a known config. Otherwise nothing is stored and
        // no event is sent, so an item the player never had doesn't appear with 0.
        const ItemConfig* config = itemNum > 0 ? ConfigManager::itemData.GetConfigByID(itemTypeID) : nullptr;
        if (!config) return;
        item = std::make_shared<ItemInfo>(ItemInfo{config, itemNum});
        bagInfo[itemTypeID] = item;
    }
    EventManager::DispatchSimpleEvent(CustomEventType::User_ItemNum_Change, item);
}

void UserInfo::ChangeItemNum(int itemTypeID, int difference) {
    // The sum is a double, so that it can't overflow an int before Truncate. For an item with 5 in
    // the bag and a difference of -8, the result -3 is passed on and UpdateBagInfo stores 0.
    UpdateBagInfo(itemTypeID, Truncate(static_cast<double>(GetItemNum(itemTypeID)) + difference));
}

void UserInfo::UpdateCurrencyNum(CurrencyType type, int num) {
    // The new number is stored before the event, so listeners can read it at once. Unlike for
    // items, an unchanged number sends no event.
    if (std::exchange(currencyInfo[type], num) != num) {
        EventManager::DispatchSimpleEvent(CustomEventType::User_CurrencyNum_Change, type);
    }
}

void UserInfo::ProcessNetChangeItems(const std::vector<NetChangeItemInfo>& awardList) {
    // curNum is the total after the award, not the amount won, so applying the same list twice
    // leaves the same numbers.
    for (const NetChangeItemInfo& award : awardList) UpdateBagInfo(award.typeId, award.curNum);
}

void UserInfo::UpdateItemFromBattleAward(const NetBattleAward& battleAward) {
    ProcessNetChangeItems(battleAward.itemAward);
    // These are totals as well. They come after the item list, so they decide if that list also
    // contains gold or diamonds.
    SetGoldNum(battleAward.curGold);
    SetDiamondNum(battleAward.curDiamond);
    // The stamina part of the award is only meaningful if the flag is set. Applying it regardless
    // would overwrite the current values and restart the countdown.
    if (battleAward.isUpdateStrength) strength->UpdateFromNet(battleAward.updateStrength);
}

int UserInfo::GetItemNum(int typeID) {
    if (ItemConfig::IsCurrencyType(typeID)) return GetCurrencyNum(static_cast<CurrencyType>(typeID));
    const auto item = bagInfo.find(typeID);
    return item == bagInfo.end() ? 0 : item->second->curNum;
}

int UserInfo::GetCurrencyNum(CurrencyType type) {
    const int* num = currencyInfo.Find(type);
    return num ? *num : 0;
}

int UserInfo::GetGeneralStoneNum() {
    return GetItemNum(ItemConfig::GeneralStoneId);
}

int UserInfo::goldNum() {
    return GetCurrencyNum(CurrencyType::Gold);
}

int UserInfo::diamondNum() {
    return GetCurrencyNum(CurrencyType::Diamond);
}

void UserInfo::SetGoldNum(int num) {
    UpdateCurrencyNum(CurrencyType::Gold, num);
}

void UserInfo::SetDiamondNum(int num) {
    UpdateCurrencyNum(CurrencyType::Diamond, num);
}

bool UserInfo::EnoughItemNum(int typeId, int requireNum) {
    return GetItemNum(typeId) >= requireNum;
}

bool UserInfo::EnoughCurrency(CurrencyType type, int require) {
    return GetCurrencyNum(type) >= require;
}

bool UserInfo::EnoughGold(int cost) {
    return EnoughCurrency(CurrencyType::Gold, cost);
}

bool UserInfo::EnoughDiamond(int cost) {
    return EnoughCurrency(CurrencyType::Diamond, cost);
}

bool UserInfo::IsCostEnough(const std::vector<NetItemInfo>& costList) {
    // Costs may mix items and currencies, since GetItemNum handles both. An empty list counts as
    // affordable.
    return std::ranges::all_of(costList, [](const NetItemInfo& cost) { return EnoughItemNum(cost.typeID, cost.num); });
}

// Null means that the item can't be crafted: it is unknown, has no formula, or its formula isn't
// in the table. Craft and IsIngredientOf accept null and return false for it.
static const CompoundFomularConfig* FormulaOf(int itemTypeID) {
    const ItemConfig* item = ConfigManager::itemData.GetConfigByID(itemTypeID);
    if (!item || !item->canCompound()) return nullptr;
    return ConfigManager::compoundFomularData.GetConfigByID(item->compoundFomularID);
}

namespace {

// Crafts items from a copy of the bag, together with the intermediate products that are missing.
class TrialCrafting {
public:
    // Say A needs 2 B and 1 C, B needs 3 C, and the bag has 1 B and 4 C. Take uses the B, crafts
    // the second from 3 C, and the last C completes A. With only 3 C it fails, because the C spent
    // on B is no longer there. Items taken aren't put back after a failure, so an object serves
    // for one question only.
    bool Craft(const CompoundFomularConfig* formula, int64_t count) {
        if (!formula || std::ranges::count(m_openFormulas, formula) != 0) return false;  // an item can't contain itself
        m_openFormulas.push_back(formula);
        const bool isCrafted = std::ranges::all_of(
            formula->matInfoList, [&](const CompoundMatInfo& mat) { return Take(mat.matID, mat.matCount * count); });
        // Only formulas on the current path stay open. The same intermediate product may therefore
        // be crafted again for another material, while a formula that leads back to itself is
        // stopped.
        m_openFormulas.pop_back();
        return isCrafted;
    }

private:
    bool Take(int itemTypeID, int64_t count) {
        constexpr int64_t MaxCount = int64_t{1} << 31;  // more than any bag has, and its products don't overflow
        // The bag is read into the copy when an item is first needed. Later calls find the entry
        // and go on with what is left, so no item is spent twice.
        int64_t& left = m_itemsLeft.try_emplace(itemTypeID, UserInfo::GetItemNum(itemTypeID)).first->second;
        // Takes what there is, at most the count: with 4 left and 10 needed, 4 are taken and 6
        // remain to be crafted. A negative stock counts as 0.
        const int64_t taken = std::clamp<int64_t>(count, 0, std::max<int64_t>(left, 0));
        left -= taken;
        // Without the limit, the counts would multiply with each level of nested formulas. It is
        // applied before the next multiplication in Craft.
        const int64_t missing = std::min(count - taken, MaxCount);
        return missing <= 0 || Craft(FormulaOf(itemTypeID), missing);
    }

    std::unordered_map<int, int64_t> m_itemsLeft;  // by item id; only the items that were needed so far
    std::vector<const CompoundFomularConfig*> m_openFormulas;
};

}  // namespace

// Each call starts with a fresh copy, so the real bag doesn't change. A null formula gives false
// even for a count of 0; a valid one with a count of 0 gives true.
bool UserInfo::EnoughCompoundMat(const CompoundFomularConfig* formula, int compoundNum) {
    return TrialCrafting().Craft(formula, compoundNum);
}

EquipInBagState UserInfo::GetEquipStateInBag(const FighterEquipConfig& config) {
    // Owning the item is tested first, so EnoughEquip is returned even if another one could be
    // crafted. NoEquip means that it can't be crafted at all, whatever the bag holds.
    if (GetItemNum(config.typeID) > 0) return EquipInBagState::EnoughEquip;
    if (!config.canCompound()) return EquipInBagState::NoEquip;
    const auto* formula = ConfigManager::compoundFomularData.GetConfigByID(config.compoundFomularID);
    return EnoughCompoundMat(formula, 1) ? EquipInBagState::NoEquipHaveMat : EquipInBagState::NoEquipNoMat;
}

bool UserInfo::IsItemRelatedToTarget(const ItemConfig* item, int targetTypeID) {
    if (!item) return false;
    if (item->typeID == targetTypeID) return true;
    // relatedItem counts only for items that can be crafted; for others, just the item itself is
    // related.
    return item->canCompound() && std::ranges::count(item->relatedItem, targetTypeID) != 0;
}

static bool IsIngredientOf(int itemTypeID, const CompoundFomularConfig* formula,
                           std::unordered_set<const CompoundFomularConfig*>& visitedFormulas) {
    // A formula is searched once and, unlike in TrialCrafting, never released: amounts don't
    // matter here, so a second visit would find nothing new. This also ends the recursion if
    // formulas form a circle.
    if (!formula || !visitedFormulas.insert(formula).second) return false;
    return std::ranges::any_of(formula->matInfoList, [&](const CompoundMatInfo& mat) {
        return mat.matID == itemTypeID || IsIngredientOf(itemTypeID, FormulaOf(mat.matID), visitedFormulas);
    });
}

// Searches through all levels: if A needs B and B needs C, then C is found in the formula of A.
// The product A itself isn't, unless it is also an ingredient. An unknown formula gives false.
bool UserInfo::IsItemInCompoundFormular(int itemTypeID, int formularID) {
    std::unordered_set<const CompoundFomularConfig*> visitedFormulas;
    return IsIngredientOf(itemTypeID, ConfigManager::compoundFomularData.GetConfigByID(formularID), visitedFormulas);
}

// --- Stamina and skill points

void UserInfo::UpdateSkillPoint(int newSkillPoint, int newCdTime, int recordTime) {
    curSkillPoint = newSkillPoint;
    timeToGetNextSkillPoint = newCdTime;
    // The cooldown only has a meaning together with the time at which it was valid, so both are
    // replaced together. GetSkillPointLeftCD computes the rest from this pair.
    recordUpdateSkillTime = recordTime;
    // Sent even if the number of points is the same, since the countdown may have changed.
    EventManager::DispatchSimpleEvent(CustomEventType::User_SkillPoint_Change);
}

int UserInfo::GetSkillPointLeftCD() {
    return EngineUtils::GetLeftTime(timeToGetNextSkillPoint, recordUpdateSkillTime);
}

void UserInfo::SendSkillPointReq(Handler<> onEnd, bool showLoading) {
    Net::Send(ActionType::SkillPointTimeAdd, onEnd, {}, showLoading);
}

void UserInfo::SendBuySkillPointReq(Handler<> onEnd) {
    Net::Send(ActionType::BuySkillPoint, onEnd);
}

// --- Battles and chapters

std::shared_ptr<BattleRecordInfo> UserInfo::GetBattleRecordInfo(int typeId) {
    return FindByKey(battleRecordMap, typeId);
}

void UserInfo::UpdateBattleRecord(const NetBattleRecord& record) {
    // Has to come first, because it creates a missing record and UpdateBattlBuyInfo ignores
    // battles without one. In the other order, the purchase data of a new battle would be lost.
    UpdateBattleRecord(record.typeId, record.star, record.leftCnt);
    UpdateBattlBuyInfo(record.typeId, record.TodayLeftBuyCnt, record.TodayNextBuyDiamondCnt);
}

void UserInfo::UpdateBattleRecord(int typeId, int star, int leftCnt) {
    // An existing record is changed in place, so code that holds it sees the new stars and
    // attempts.
    if (const auto record = GetBattleRecordInfo(typeId))
        record->UpdateRecord(star, leftCnt);
    else
        battleRecordMap.Add(typeId, std::make_shared<BattleRecordInfo>(typeId, star, leftCnt));
}

void UserInfo::UpdateBattlBuyInfo(int typeId, int leftBuyCnt, int nextBuyCost) {
    const auto record = GetBattleRecordInfo(typeId);
    if (!record) return;
    record->UpdateBuyCnt(leftBuyCnt);
    record->UpdateBuyCost(nextBuyCost);
}

// A higher VIP level raises daily limits: how often stamina and attempts for chapter battles can be bought.
void UserInfo::OnVipLvUp() {
    constexpr bool ShowLoading = false;
    for (const ActionType action : {ActionType::AllItemAndStrengthInfo, ActionType::PveBattleRecord})
        Net::Send(action, nullptr, {}, ShowLoading, {PlayerStateLoader::Instance(), &PlayerStateLoader::MarkStale});
}

std::shared_ptr<ChapterInfo> UserInfo::GetChapterInfo(int chapterId) {
    return FindByKey(_chapterInfoMap, chapterId);
}

void UserInfo::UpdateChapterInfo(const ChapterInfo& info) {
    // Stores a copy in a new object, in contrast to the battle records. A ChapterInfo fetched
    // earlier keeps its old values and has to be fetched again.
    _chapterInfoMap.Set(info.Id, std::make_shared<ChapterInfo>(info));
}

void UserInfo::InitChapterInfo(Handler<> onInitEnd, Handler<> onFailed) {
    Net::Send(ActionType::ChapterInfoList, onInitEnd, {}, onFailed);
}

void UserInfo::GetChaterAward(int chapterId, Handler<const std::vector<NetChangeItemInfo>&> onGetEnd) {
    // The handler is captured by value, because the reply comes after this method has returned.
    // The awards are only passed on; the bag isn't changed here.
    const auto onReply = [onGetEnd](ActionResult* result) { onGetEnd(result->List<NetChangeItemInfo>("awardList")); };
    Net::Send(ActionType::ChapterAward, {Session(), onReply}, ActionParam().Int("cId", chapterId));
}

bool UserInfo::CanGoToBattle(const BattleConfig* config) {
    // The order matters: the null test protects the accesses after it. The required level itself
    // is enough, so a lord of level 10 may enter a battle that requires 10.
    return config && lordInfo->level >= config->lvRequire && IsUnlockedByProgress(*config);
}

bool UserInfo::IsUnlockedByProgress(const BattleConfig& config) {
    const BattleProgressInfo* progress = nullptr;
    if (config.battleType == BattleType::CommonBattle) progress = curCommonBattleProgressInfo.get();
    if (config.battleType == BattleType::EliteBattle) progress = curEliteBattleProgressInfo.get();
    // Only common and elite battles depend on progress. Other types count as unlocked here, which
    // leaves the level as their only condition in CanGoToBattle.
    if (!progress) return true;
    bool readyToBattle = false;
    // IsBattled also fills readyToBattle, and the left side of || is evaluated first, so the flag
    // is set before it is read. A battle is open if it was fought before or is next in line.
    return progress->IsBattled(&config, readyToBattle) || readyToBattle;
}

void UserInfo::UpdatePVEZhenRong(Handler<> onUpdateEnd) {
    Net::Send(ActionType::PveBattleZhenrongInfo, onUpdateEnd);
}

// --- Life cycle

void UserInfo::Make() {
    // Marks the persistent records as nobody's, since they are about to be replaced. OnLogIn
    // enters the new owner afterwards.
    persistentRecordsOwner = {-1, 0};
    CreateRecords();
    CreatePersistentRecords();
}

// Needs the loaded tables, because the fighters are built from them. Call it after Make, which
// empties the fighter map again.
void UserInfo::Init() {
    InitBagInfo();
    InitFighterInfo();
}

void UserInfo::InitBagInfo() {
    bagInfo.clear();
}

void UserInfo::InitFighterInfo() {
    allFighterMap.Clear();
    for (const auto& [typeId, config] : ConfigManager::fighterConfig.GetAllConfig()) {
        // Fighters with this flag get no entry, so GetFighterDetail returns null for them and
        // AddNewFighter ignores them.
        if (config.soulStoneID != FighterConfig::CantRecruitFlag) {
            allFighterMap.Add(typeId, std::make_shared<FighterInfo>(&config));
        }
    }
}

// Creates the player's records. Also called before the tables are loaded, so the constructors must not read them.
void UserInfo::CreateRecords() {
    // Replaced along with the records, so that a late reply meant for the previous player can't
    // write into the new ones.
    session = std::make_shared<Tracked>();
    // The records are replaced, not reset. Code that still holds an old pointer keeps the old
    // object alive but no longer sees changes, so it has to fetch the record again.
    lordInfo = std::make_shared<LordInfo>();
    // The fighter containers share their objects and are emptied together. allFighterMap stays
    // empty until InitFighterInfo fills it from the tables.
    allFighterMap.Clear();
    enableFighterMap.Clear();
    enableFighterList.clear();
    bagInfo.clear();
    currencyInfo.Clear();
    strength = std::make_shared<StrengthInfo>();
    curCommonBattleProgressInfo = std::make_shared<BattleProgressInfo>();
    curEliteBattleProgressInfo = std::make_shared<BattleProgressInfo>();
    pveZhenRong = std::make_shared<ZhenRongInfo>();
    ZhenFaManager = std::make_shared<::ZhenFaManager>();
    arenaInfo = std::make_shared<ArenaInfo>();
    surviveManager = std::make_shared<SurviveLogicManager>();
    inMineFighterList.clear();
    chargeMgr = std::make_shared<ChargeMgr>();
    AdData = std::make_shared<AdInfo>();
    mainTaskManager = std::make_shared<MainTaskManager>();
    dailyTaskManager = std::make_shared<DailyTaskManager>();
    guardBattleManager = std::make_shared<GuardBattleLogicManager>();
    lotteryController = std::make_shared<LotteryController>();
    sighinMgr = std::make_shared<SighInManager>();
    settingManager = std::make_shared<SettingManager>();
    mailManger = std::make_shared<MailManager>();
    friendManager = std::make_shared<FriendManager>();
    ActivityManager = std::make_shared<::ActivityManager>();
    chestManager = std::make_shared<ChestManager>();
    globalNoticeMgr = std::make_shared<GlobalNoticeManager>();
    rankManager = std::make_shared<RankManager>();
    gangManger = std::make_shared<GangManager>();
    shops.clear();
    QunXiongManager = std::make_shared<::QunXiongManager>();
}

// OnLogOut doesn't call this, so these records survive until Make runs. A record that must not
// outlast a log-out belongs in CreateRecords instead.
void UserInfo::CreatePersistentRecords() {
    // Assigned into the existing instance, so references to it stay valid and see the empty state.
    MineWorldInfo::Instance() = MineWorldInfo();
    EvaluateLogic = std::make_shared<::EvaluateLogic>();
    battleRecordMap.Clear();
    _chapterInfoMap.Clear();
    curSkillPoint = 0;
    timeToGetNextSkillPoint = 0;
    recordUpdateSkillTime = 0;
    buyNextSkillPointCost = 0;
}

void UserInfo::OnLogOut() {
    // The persistent records and their owner are left alone, because only the next log-in shows
    // whether the same role returns.
    CreateRecords();
    NotifyManager::Instance().Clear();
    for (TextInput* input : FindComponents<TextInput>(true))
        input->text.clear();  // the windows are reused for the next player, so typed text must go
}

void UserInfo::OnLogIn() {
    session = std::make_shared<Tracked>();  // cancels callbacks of an earlier login that is still waiting for a reply
    // The server and the role id must be set before this call, as they identify the owner. The
    // same role id on another server is a different player.
    const std::pair serverAndRole(CurServerId(), RoleId);
    // If the owner is {3, 42} and role 42 returns on server 3, the battle records, chapters and
    // skill points are kept. Role 43 gets new ones.
    if (persistentRecordsOwner == serverAndRole) return;
    Make();
    // Init isn't needed here, since Make has already emptied the bag.
    InitFighterInfo();
    // Has to follow Make, which resets the owner. Set earlier, it would be lost, and the next
    // log-in of the same role would discard the records again.
    persistentRecordsOwner = serverAndRole;
}
