#pragma once
#include <memory>
#include <vector>

#include "config/modes/MineConfig.h"
#include "net/records/NetItemInfo.h"
#include "net/records/NetMineDetail.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"

class MineInfo;
class MineRewardMail;

// A city of the mine world with the pages that the player has seen.
class MineCityInfo : public Tracked {
public:
    using Page = OrderedMap<int, std::shared_ptr<MineInfo>>;  // by mine

    void UpdateFromNet(int newId, int typeId, int totalPage);

    int id = 0;
    const MineCityConfig* config = nullptr;
    int totalMinePage = 0;
    bool anyUserMine = false;
    int minUserMinePage = 0;
    OrderedMap<int, Page> minePageInfo;
};

// What the client knows of the mine world; there is one for the whole run.
class MineWorldInfo : public Tracked {
public:
    static MineWorldInfo& Instance();

    void AddCityInfo(int id, int typeId, int totalPage);
    void AddCities(const std::vector<NetMineCity>& cities);
    void UpdateAwardMail(int id, int typeId, int timeStamp, MineType type, int oHour,
                         const std::vector<NetItemInfo>& currencyList, const std::vector<NetItemInfo>& itemList);

    OrderedMap<int, std::shared_ptr<MineCityInfo>> cityMap;
    OrderedMap<int, std::shared_ptr<MineRewardMail>> awardMailMap;  // not yet claimed
};
