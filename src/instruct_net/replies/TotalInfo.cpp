// Reply 2601: the complete state of the player after login.
#include "instruct_net/replies/TotalInfo.h"

#include "city/guide/GuideManager.h"
#include "city/signin/SighInManager.h"
#include "city/tasks/MainTaskManager.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/mine/MineWorldInfo.h"
#include "player/UserInfo.h"

// Reads the player's whole state from one packet, and Apply then spreads it over the lottery,
// MineWorldInfo, the guide and the managers in UserInfo. The lottery part is a reply type of its
// own, so its Fields and Apply are called directly, and its place in the middle of the packet is
// fixed. Apply doesn't use lord and mailList, which stay in the reply.
void Rp_TotalInfo::Fields(PacketBody& body) {
    std::vector<int16_t> unusedList1, unusedList2;
    std::vector<NetBeast> beasts;
    // Read only to reach the fields behind them; unlike Rp_MineWorldInfo, this reply doesn't keep
    // the two flags.
    bool anyBattleMail = false, anyRewardMail = false;
    body(lord, unusedList1, unusedList2, beasts);
    lottery.Fields(body);
    body(cities, anyBattleMail, anyRewardMail, ShortList{guideList});
    body(Short{commonChapter}, Short{nextCommonBattleIndex}, Short{eliteChapter}, Short{nextEliteBattleIndex},
         ShortList{taskIdList});
    body(mailList, FlagAsNumber{isTodaySighed, 1}, Short{monthSighTotal}, Short{nextGiftBagIndex});
}

void Rp_TotalInfo::Apply() {
    lottery.Apply();
    for (const NetMineCity& city : cities) MineWorldInfo::Instance().AddCityInfo(city.id, city.typeId, city.totalPage);
    GuideManager::instance().Init(guideList);
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(commonChapter, nextCommonBattleIndex);
    UserInfo::curEliteBattleProgressInfo->UpdateProgress(eliteChapter, nextEliteBattleIndex);
    UserInfo::mainTaskManager->Init(taskIdList);
    UserInfo::sighinMgr->InitInfo(isTodaySighed, monthSighTotal, nextGiftBagIndex);
}
static const Registered<Rp_TotalInfo> totalInfo(ResponseInstruction::TotalInfo_rp);
