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

// A city of the mine world with the pages that the player has seen.
class MineCityInfo : public Tracked {
public:
    using Page = OrderedMap<int, std::shared_ptr<MineInfo>>;  // by mine

    void UpdateFromNet(int newId, int typeId, int totalPage);
    void MarkUserMine(int page);
    bool LvEnough(int curLv) const;

    void UpdatePageInfo(int page, Handler<> onUpdateEnd);

    int id = 0;
    const MineCityConfig* config = nullptr;  // null when the table lacks its type
    int totalMinePage = 0;
    bool anyUserMine = false;  // at the last login, or since
    int minUserMinePage = 0;   // the first page with one of them
    OrderedMap<int, Page> minePageInfo;

private:
    LatestRequest m_page;
};

// What the client knows of the mine world; there is one for the whole run.
class MineWorldInfo : public Tracked {
public:
    static MineWorldInfo& Instance();

    void AddCityInfo(int id, int typeId, int totalPage);
    void AddCities(const std::vector<NetMineCity>& cities);
    void InitCityInfo(Handler<> onEnd);
    void GetUserMineBrief(Handler<> onGetBrief);
    MineInfo* FindMine(int id) const;  // on the pages that were seen; null elsewhere

    // The lineup of attacks on mines, and its cast plan if the lord may have one.
    void GetMineAttackZhenRong(Handler<> onGetEnd);
    void GetMineAttackStrategy(Handler<> onGetEnd);
    void SaveAttackStrategy(const std::shared_ptr<BattleStrategy>& strategy, Handler<StandardStatus> onResult);

    // --- Reports of fights, and what the mines have brought
    void FetchMails();  // on arrival in the city, for its red dots
    void GetMineBattleMail(Handler<> onGetBattleMail, bool showLoading = true);
    void DeleteAllBattleMail(Handler<StandardStatus> onDeleteAll);
    void GetMineRewardMail(Handler<> onGetRewardMail, bool showLoading = true);
    void UpdateAwardMail(int id, int typeId, int timeStamp, MineType type, int oHour,
                         const std::vector<NetItemInfo>& currencyList, const std::vector<NetItemInfo>& itemList);
    void GetMineReward(const MineRewardMail& mail);  // it has been claimed
    // Nobody knows whether it has: the server tells.
    void DoubtMineReward(const MineRewardMail& mail, Handler<> onGetRewardMail);
    int GetUnReadBattleMailCnt() const;
    int GetAwardMailCnt() const { return static_cast<int>(awardMailMap.size()); }
    int GetNotifyNum() const { return GetUnReadBattleMailCnt() + GetAwardMailCnt(); }

    OrderedMap<int, std::shared_ptr<MineCityInfo>> cityMap;
    OrderedMap<int, std::shared_ptr<MineBattleMail>> battleMailMap;
    OrderedMap<int, std::shared_ptr<MineRewardMail>> awardMailMap;  // not yet claimed
    std::shared_ptr<ZhenRongInfo> MineAttackZhenRong;
    std::shared_ptr<BattleStrategy> MineAttackStrategy;

    MineWorldInfo();

private:
    bool m_knowsCities = false;
    Ref<Tracked> m_reportsOf;  // the session that has seen its reports
    LatestRequest m_brief, m_lineup, m_plan;
};
