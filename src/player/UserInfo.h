#pragma once
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"

class AdInfo;
class ActivityManager;
class ArenaInfo;
class BattleProgressInfo;
class BattleRecordInfo;
class ChargeMgr;
class ChestManager;
class DailyTaskManager;
class EvaluateLogic;
class FighterInfo;
class FriendManager;
class GangManager;
class GlobalNoticeManager;
class GuardBattleLogicManager;
class ISdk;
class LordInfo;
class LotteryController;
class MailManager;
class MainTaskManager;
class QunXiongManager;
class RankManager;
class SettingManager;
class SighInManager;
class StrengthInfo;
class SurviveLogicManager;
class ZhenFaManager;
class ZhenRongInfo;
struct BattleConfig;
struct ChapterInfo;
struct CompoundFomularConfig;
struct FighterEquipConfig;
struct ItemConfig;
struct ItemInfo;
struct MineFighterInfo;
struct NetBattleAward;
struct NetBattleRecord;
struct NetChangeItemInfo;
struct NetFighterInfo;
struct NetItemInfo;
struct ServerConfig;
struct ShopViewModel;
enum class CurrencyType;
enum class EquipInBagState;
enum class ShopType;

// The complete state of the logged-in player. A log-out replaces all records and managers: access them through this
// struct every time, and don't keep pointers to them.
struct UserInfo {
    static constexpr int MaxLv = 99;

    // --- Server, login and role
    static inline const ServerConfig* curServerConfig = nullptr;
    static std::string curServerHttpAddr;  // URL of the game server for requests
    static std::string PayCenterUrl;
    static inline bool IsUsingSdk = false;  // whether this build logs in through an app store's SDK
    static std::string nickname;
    static inline int UserId = 0;  // the account's id; after the choice of a role, the role's id
    static inline int RoleId = 0;
    static inline int CreateRoleTimeStamp = 0;  // Unix time at which the role was created
    static std::string UserIcon;                // sprite name of the player's portrait

    static void SetLoginInfo(const ServerConfig* serverConfig, const std::string& curUrl);
    static void SetCurUrl(const std::string& url);
    static std::string CurServerName();
    static int CurServerId();  // -1 if no server is chosen
    static ISdk* SdkMgr();     // the app store's SDK; QuickSdkMgr if none was set
    static void SetSdkMgr(ISdk* sdk) { _sdkMgr = sdk; }
    static void LogOut();  // asks the app store's SDK to log out; the state is reset once the SDK confirms
    static void SaveAccountInfo(const std::string& account, const std::string& pwd);
    static void SendInfoToSdk(int dataType);

    static void UpdateUserIconFromNet(Handler<> onUpdateEnd, Handler<> onFailed = nullptr);
    // Sets the icon at once; ChangeIconSuccess is raised when the server confirms it.
    static void SetUserIcon(const std::string& icon);

    // --- Lord and heroes
    static std::shared_ptr<LordInfo> lordInfo;
    // All hero types by type id, and the owned heroes by server id in the order in which they were acquired.
    static OrderedMap<int, std::shared_ptr<FighterInfo>> allFighterMap;
    static OrderedMap<int, std::shared_ptr<FighterInfo>> enableFighterMap;
    static std::vector<std::shared_ptr<FighterInfo>> enableFighterList;

    static std::shared_ptr<FighterInfo> GetFighterDetail(int typeID);
    static std::shared_ptr<FighterInfo> GetEnableFighter(int id);
    static void AddEnableFighter(const std::shared_ptr<FighterInfo>& info);
    static void AddNewFighter(const NetFighterInfo& newFighter);

    // --- Items and currencies, which share one id space. Replies contain new totals, not changes.
    static std::map<int, std::shared_ptr<ItemInfo>> bagInfo;
    static OrderedMap<CurrencyType, int> currencyInfo;

    static void UpdateBagInfo(int itemTypeID, int itemNum);
    static void ChangeItemNum(int itemTypeID,
                              int difference);  // for replies that contain a change instead of the new total
    static void UpdateCurrencyNum(CurrencyType type, int num);
    static void ProcessNetChangeItems(const std::vector<NetChangeItemInfo>& awardList);
    static void UpdateItemFromBattleAward(const NetBattleAward& battleAward);
    static int GetItemNum(int typeID);
    static int GetCurrencyNum(CurrencyType type);
    static int GetGeneralStoneNum();
    static int goldNum();
    static int diamondNum();
    static void SetGoldNum(int num);
    static void SetDiamondNum(int num);
    static bool EnoughItemNum(int typeId, int requireNum);
    static bool EnoughCurrency(CurrencyType type, int require);
    static bool EnoughGold(int cost);
    static bool EnoughDiamond(int cost);
    static bool IsCostEnough(const std::vector<NetItemInfo>& costList);

    // Whether this number of items can be crafted from the bag, including intermediate products.
    static bool EnoughCompoundMat(const CompoundFomularConfig* formula, int compoundNum);
    static EquipInBagState GetEquipStateInBag(const FighterEquipConfig& config);
    // Whether the target is the item itself or one of its ingredients.
    static bool IsItemRelatedToTarget(const ItemConfig* item, int targetTypeID);
    // Whether the recipe uses the item, directly or in one of its ingredients.
    static bool IsItemInCompoundFormular(int itemTypeID, int formularID);

    // --- Stamina and skill points
    static std::shared_ptr<StrengthInfo> strength;
    static inline int timeToGetNextSkillPoint = 0;  // seconds, counted from recordUpdateSkillTime
    static inline int recordUpdateSkillTime = 0;
    static inline int buyNextSkillPointCost = 0;  // price of the next skill point, in diamonds

    static int skillPoint() { return curSkillPoint; }
    static void UpdateSkillPoint(int newSkillPoint, int newCdTime, int recordTime);
    static int GetSkillPointLeftCD();
    static void SendSkillPointReq(Handler<> onEnd, bool showLoading = true);
    static void SendBuySkillPointReq(Handler<> onEnd);

    // --- Battles and chapters
    static OrderedMap<int, std::shared_ptr<BattleRecordInfo>> battleRecordMap;  // by battle id
    static std::shared_ptr<BattleProgressInfo> curCommonBattleProgressInfo;
    static std::shared_ptr<BattleProgressInfo> curEliteBattleProgressInfo;

    static std::shared_ptr<BattleRecordInfo> GetBattleRecordInfo(int typeId);
    // Stores a battle's record as received from the server.
    static void UpdateBattleRecord(const NetBattleRecord& record);
    static void UpdateBattleRecord(int typeId, int star, int leftCnt);
    static void UpdateBattlBuyInfo(int typeId, int leftBuyCnt, int nextBuyCost);
    static void OnVipLvUp();
    static std::shared_ptr<ChapterInfo> GetChapterInfo(int chapterId);
    static void UpdateChapterInfo(const ChapterInfo& info);
    static void InitChapterInfo(Handler<> onInitEnd, Handler<> onFailed = nullptr);
    static void GetChaterAward(int chapterId, Handler<const std::vector<NetChangeItemInfo>&> onGetEnd);
    static bool CanGoToBattle(const BattleConfig* config);
    static bool IsUnlockedByProgress(const BattleConfig& config);  // the lord's level may still be too low

    // --- Lineup and formation
    static std::shared_ptr<ZhenRongInfo> pveZhenRong;
    static std::shared_ptr<::ZhenFaManager> ZhenFaManager;

    static void UpdatePVEZhenRong(Handler<> onUpdateEnd);

    // --- Battle modes
    static std::shared_ptr<ArenaInfo> arenaInfo;
    static std::vector<MineFighterInfo> inMineFighterList;
    static std::shared_ptr<SurviveLogicManager> surviveManager;
    static std::shared_ptr<GuardBattleLogicManager> guardBattleManager;
    static std::shared_ptr<::QunXiongManager> QunXiongManager;

    // --- Payment and features of the city
    static std::shared_ptr<ChargeMgr> chargeMgr;
    static std::shared_ptr<AdInfo> AdData;
    static std::shared_ptr<MainTaskManager> mainTaskManager;
    static std::shared_ptr<DailyTaskManager> dailyTaskManager;
    static std::shared_ptr<LotteryController> lotteryController;
    static std::shared_ptr<SighInManager> sighinMgr;
    static std::shared_ptr<SettingManager> settingManager;
    static std::shared_ptr<::ActivityManager> ActivityManager;
    static std::shared_ptr<ChestManager> chestManager;
    static std::shared_ptr<::EvaluateLogic> EvaluateLogic;
    // Shops that were opened before, with their current goods.
    static std::map<ShopType, std::shared_ptr<ShopViewModel>> shops;

    // --- Social and other managers
    static std::shared_ptr<MailManager> mailManger;
    static std::shared_ptr<GangManager> gangManger;
    static std::shared_ptr<FriendManager> friendManager;
    static std::shared_ptr<GlobalNoticeManager> globalNoticeMgr;
    static std::shared_ptr<RankManager> rankManager;

    // --- Life cycle
    static void Make();  // creates all records and managers; called once at the start by GameManager
    static void Init();  // called after the tables are loaded
    static void InitBagInfo();
    static void InitFighterInfo();
    static void OnLogIn();   // called when a role is chosen, before its state is loaded: clears data of another role
    static void OnLogOut();  // resets all state except battle records, chapters and skill points
    // Target for callbacks that must not run after a log-out or another login.
    static Tracked* Session() { return session.get(); }

private:
    static void CreateRecords();
    static void CreatePersistentRecords();  // creates the records that survive a log-out

    static inline ISdk* _sdkMgr = nullptr;
    static inline int curSkillPoint = 0;
    static OrderedMap<int, std::shared_ptr<ChapterInfo>> _chapterInfoMap;
    static std::shared_ptr<Tracked> session;
    static inline std::pair<int, int> persistentRecordsOwner{
        -1, 0};  // server and role of the records that survive a log-out
};
