#include "modes/mine/MineWorldInfo.h"

#include "config/ConfigManager.h"
#include "modes/mine/MineMails.h"

void MineCityInfo::UpdateFromNet(int newId, int typeId, int totalPage) {
    id = newId;
    config = ConfigManager::mineCityConfig.GetConfigByID(typeId);
    totalMinePage = totalPage;
    minUserMinePage = totalPage;
    anyUserMine = false;
}

MineWorldInfo& MineWorldInfo::Instance() {
    static MineWorldInfo world;
    return world;
}

void MineWorldInfo::AddCityInfo(int id, int typeId, int totalPage) {
    auto& city = cityMap[id];
    if (!city) city = std::make_shared<MineCityInfo>();
    city->UpdateFromNet(id, typeId, totalPage);
}

void MineWorldInfo::AddCities(const std::vector<NetMineCity>& cities) {
    for (const NetMineCity& city : cities) AddCityInfo(city.id, city.typeId, city.totalPage);
}

void MineWorldInfo::UpdateAwardMail(int id, int typeId, int timeStamp, MineType type, int oHour,
                                    const std::vector<NetItemInfo>& currencyList,
                                    const std::vector<NetItemInfo>& itemList) {
    auto& mail = awardMailMap[id];
    if (mail) {
        mail->UpdateInfo(id, typeId, MailState::Unread, timeStamp);
        mail->UpdateRewardMail(type, oHour, currencyList, itemList);
    } else {
        mail = std::make_shared<MineRewardMail>(id, typeId, timeStamp, type, oHour, currencyList, itemList);
    }
}
