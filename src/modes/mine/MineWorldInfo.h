#pragma once
#include <memory>
#include <vector>

#include "config/modes/MineConfig.h"
#include "modes/mine/MineRecords.h"
#include "net/records/NetItemInfo.h"
#include "net/records/NetMineDetail.h"
#include "platform/base/OrderedMap.h"

class BattleStrategy;
class MineBattleMail;
class MineInfo;
class MineRewardMail;
class ZhenRongInfo;
enum class StandardStatus;

// A city of the mine world with the pages that were loaded.
class MineCityInfo : public Tracked {
public:
    using Page = OrderedMap<int, std::shared_ptr<MineInfo>>;  // mines by id

    void UpdateFromNet(int newId, int typeId, int totalPage);
    void MarkUserMine(int page);
    void UnmarkUserMines();
    bool LvEnough(int curLv) const;

    void UpdatePageInfo(int page, Handler<> onUpdateEnd);

    int id = 0;
    const MineCityConfig* config = nullptr;  // null if the table doesn't have the type
    int totalMinePage = 0;
    bool anyUserMine = false;  // whether the player holds a mine in this city
    int minUserMinePage = 0;   // first page with one of the player's mines
    OrderedMap<int, Page> minePageInfo;

private:
    LatestRequest m_pageRequest;
};

// All loaded data of the mine world (a singleton).
class MineWorldInfo : public Tracked {
public:
    static MineWorldInfo& Instance();

    void AddCityInfo(int id, int typeId, int totalPage);
    void AddCities(const std::vector<NetMineCity>& cities);
    void InitCityInfo(Handler<> onEnd);
    void GetUserMineBrief(Handler<> onGetBrief);
    MineInfo* FindMine(int id) const;  // null if its page isn't loaded

    // Load the lineup for attacks on mines, and its cast plan (the order of automatic casting) if that feature is
    // unlocked.
    void GetMineAttackZhenRong(Handler<> onGetEnd);
    void GetMineAttackStrategy(Handler<> onGetEnd);
    void SaveAttackStrategy(const std::shared_ptr<BattleStrategy>& strategy, Handler<StandardStatus> onResult);

    // --- Battle reports and yields
    void FetchMails();  // loads reports and yields for the red dots
    void GetMineBattleMail(Handler<> onGetBattleMail, bool showLoading = true);
    void DeleteAllBattleMail(Handler<StandardStatus> onDeleteAll);
    void GetMineRewardMail(Handler<> onGetRewardMail, bool showLoading = true);
    void UpdateAwardMail(int id, int typeId, int timeStamp, MineType type, int oHour,
                         const std::vector<NetItemInfo>& currencyList, const std::vector<NetItemInfo>& itemList);
    void GetMineReward(const MineRewardMail& mail);  // call after a claim: removes the mail from the list
    // Call it if the reply to a claim was lost: asks the server whether the reward was claimed.
    void CheckIfRewardIsClaimed(const MineRewardMail& mail, Handler<> onGetRewardMail);
    void SetBattleMails(const std::vector<std::shared_ptr<MineBattleMail>>& mails);
    void MarkBattleMailsRead();  // also remembers it for the next start of the game
    int GetUnReadBattleMailCnt() const;
    int GetAwardMailCnt() const { return static_cast<int>(awardMailMap.size()); }
    int GetNotifyNum() const { return GetUnReadBattleMailCnt() + GetAwardMailCnt(); }

    OrderedMap<int, std::shared_ptr<MineCityInfo>> cityMap;
    int ownMineCount = 0;  // number of the player's mines, as of the last GetUserMineBrief
    OrderedMap<int, std::shared_ptr<MineBattleMail>> battleMailMap;
    OrderedMap<int, std::shared_ptr<MineRewardMail>> awardMailMap;  // unclaimed yields
    std::shared_ptr<ZhenRongInfo> MineAttackZhenRong;
    std::shared_ptr<BattleStrategy> MineAttackStrategy;

    MineWorldInfo();

private:
    bool m_hasRequestedCities = false;
    LatestRequest m_ownMinesRequest, m_lineupRequest, m_saveCastPlanRequest;
};
