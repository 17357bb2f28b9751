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

// The state of the logged-in player. A log-out replaces the records and managers: read them through here each time and
// keep none of them.
struct UserInfo {
    static constexpr int MaxLv = 99;

    // --- Server, login and role
    static inline const ServerConfig* curServerConfig = nullptr;
    static std::string curServerHttpAddr;  // where the server's actions are
    static std::string PayCenterUrl;
    static inline bool IsUsingSdk = false;  // this build logs in through the channel
    static std::string nickname;
    static inline int UserId = 0;  // of the account; once a role is chosen, of the role
    static inline int RoleId = 0;
    static inline int CreateRoleTimeStamp = 0;  // seconds since 1970
    static std::string UserIcon;                // a sprite name

    static void SetLoginInfo(const ServerConfig* serverConfig, const std::string& curUrl);
    static void SetCurUrl(const std::string& url);
    static std::string CurServerName();
    static int CurServerId();  // -1 when none is chosen
    static ISdk* SdkMgr();     // the channel's own, unless another one is set
    static void SetSdkMgr(ISdk* sdk) { _sdkMgr = sdk; }
    static void LogOut();  // asks the channel; the state goes when it answers
    static void SaveAccountInfo(const std::string& account, const std::string& pwd);
    static void SendInfoToSdk(int dataType);

    static void UpdateUserIconFromNet(Handler<> onUpdateEnd, Handler<> onFailed = nullptr);
    static void SetUserIcon(const std::string& icon);  // at once; ChangeIconSuccess follows the server's answer

    // --- Lord and heroes
    static std::shared_ptr<LordInfo> lordInfo;
    // Every kind of hero that can be owned, by type id; and the player's own, by their ids and in the order in which
    // they came.
    static OrderedMap<int, std::shared_ptr<FighterInfo>> allFighterMap;
    static OrderedMap<int, std::shared_ptr<FighterInfo>> enableFighterMap;
    static std::vector<std::shared_ptr<FighterInfo>> enableFighterList;

    static std::shared_ptr<FighterInfo> GetFighterDetail(int typeID);
    static std::shared_ptr<FighterInfo> GetEnableFighter(int id);
    static void AddEnableFighter(const std::shared_ptr<FighterInfo>& info);
    static void AddNewFighter(const NetFighterInfo& newFighter);

    // --- Items and currencies, which share one row of ids. Replies bring the counts as they are now.
    static OrderedMap<int, std::shared_ptr<ItemInfo>> bagInfo;
    static OrderedMap<CurrencyType, int> currencyInfo;

    static void UpdateBagInfo(int itemTypeID, int itemNum);
    static void ChangeItemNum(int itemTypeID, int by);  // where a reply doesn't tell how many there are now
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

    // Whether so many can be made from what the bag holds.
    static bool EnoughCompoundMat(const CompoundFomularConfig* formula, int compoundNum);
    static EquipInBagState GetEquipStateInBag(const FighterEquipConfig& config);
    // Whether a change of the target's count concerns the item: it is the item or one of those it is made of.
    static bool IsItemRelatedToTarget(const ItemConfig* item, int targetTypeID);
    static bool IsItemInCompoundFormular(int itemTypeID, int formularID);  // at any depth

    // --- Stamina and skill points
    static std::shared_ptr<StrengthInfo> strength;
    static inline int timeToGetNextSkillPoint = 0;  // seconds, from the moment of the record
    static inline int recordUpdateSkillTime = 0;
    static inline int buyNextSkillPointCost = 0;  // diamonds

    static int skillPoint() { return curSkillPoint; }
    static void UpdateSkillPoint(int newSkillPoint, int newCdTime, int recordTime);
    static int GetSkillPointLeftCD();
    static void SendSkillPointReq(Handler<> onEnd);
    static void SendBuySkillPointReq(Handler<> onEnd);

    // --- Battles and chapters
    static OrderedMap<int, std::shared_ptr<BattleRecordInfo>> battleRecordMap;  // by battle
    static std::shared_ptr<BattleProgressInfo> curCommonBattleProgressInfo;
    static std::shared_ptr<BattleProgressInfo> curEliteBattleProgressInfo;

    static std::shared_ptr<BattleRecordInfo> GetBattleRecordInfo(int typeId);
    static void UpdateBattleRecord(const NetBattleRecord& record);  // all that a reply tells of a battle
    static void UpdateBattleRecord(int typeId, int star, int leftCnt);
    static void UpdateBattlBuyInfo(int typeId, int leftBuyCnt, int nextBuyCost);
    static void OnVipLvUp();
    static std::shared_ptr<ChapterInfo> GetChapterInfo(int chapterId);
    static void UpdateChapterInfo(const ChapterInfo& info);
    static void InitChapterInfo(Handler<> onInitEnd, Handler<> onFailed = nullptr);
    static void GetChaterAward(int chapterId, Handler<const std::vector<NetChangeItemInfo>&> onGetEnd);
    static bool CanGoToBattle(const BattleConfig* config);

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
    static std::map<ShopType, std::shared_ptr<ShopViewModel>> shops;  // those seen already, as they are now

    // --- Others
    static std::shared_ptr<MailManager> mailManger;
    static std::shared_ptr<GangManager> gangManger;
    static std::shared_ptr<FriendManager> friendManager;
    static std::shared_ptr<GlobalNoticeManager> globalNoticeMgr;
    static std::shared_ptr<RankManager> rankManager;

    // --- Life
    static void Make();  // all records and managers anew; the app root does so first of all
    static void Init();  // once the tables are loaded
    static void InitBagInfo();
    static void InitFighterInfo();
    static void OnLogIn();   // a role is chosen and its state comes next: drops what is left of another one
    static void OnLogOut();  // replaces the state of the player who left, but for stage records, chapters and the like
    // Ends with a log-out or another login: replies meant for it reach nobody else.
    static Tracked* Session() { return session.get(); }

private:
    static void MakeRecords();
    static void MakeKeptRecords();  // what a log-out keeps

    static inline ISdk* _sdkMgr = nullptr;
    static inline int curSkillPoint = 0;
    static OrderedMap<int, std::shared_ptr<ChapterInfo>> _chapterInfoMap;
    static std::shared_ptr<Tracked> session;
    static inline std::pair<int, int> stateOf{-1, 0};  // the server and role whose state this is
};
