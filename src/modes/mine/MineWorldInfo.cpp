/*
 * Keeps the player's data of the mine world: cities with their loaded pages, the lineup for
 * attacks, battle reports and unclaimed yields. Some methods send requests and pass on the
 * caller's callback, while others, such as AddCityInfo, UpdateAwardMail and SetBattleMails, put
 * data into the maps. Where a newer request replaces an older one, LatestRequest drops the older
 * callback. Requests for mails end with an event, to which the red dots at the top are bound.
 */
#include "modes/mine/MineWorldInfo.h"

#include <algorithm>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "battle/BattleStrategy.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/ConfigManager.h"
#include "modes/mine/MineInfo.h"
#include "modes/mine/MineMails.h"
#include "net/Net.h"
#include "net/records/StandardStatus.h"
#include "platform/services/Preferences.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"

// Counts zero while the mine world is locked, so that no dot points to something the player can't
// open.
static const RedDot mineReports(NotifyType::UnreadMineBattleMail, {CustomEventType::MineBattleMailChange}, [] {
    return NewFeatureOpenManager::IsFeatureOpen(FeatureType::MineWorld)
               ? MineWorldInfo::Instance().GetUnReadBattleMailCnt()
               : 0;
});
static const RedDot mineRewards(NotifyType::UnreadMineRewardMail, {CustomEventType::MineRewardMailChange}, [] {
    return NewFeatureOpenManager::IsFeatureOpen(FeatureType::MineWorld) ? MineWorldInfo::Instance().GetAwardMailCnt()
                                                                        : 0;
});

// --- One city

void MineCityInfo::UpdateFromNet(int newId, int typeId, int totalPage) {
    id = newId;
    config = ConfigManager::mineCityConfig.GetConfigByID(typeId);
    totalMinePage = totalPage;
    // Has to come after totalMinePage is set, which it uses as the starting value. It also means
    // that the player's mines must be marked again after each update.
    UnmarkUserMines();
}

void MineCityInfo::MarkUserMine(int page) {
    anyUserMine = true;
    // Keeps the lowest page: in a city with 5 pages, marks for page 4 and then page 2 leave 2.
    minUserMinePage = std::min(minUserMinePage, page);
}

void MineCityInfo::UnmarkUserMines() {
    anyUserMine = false;
    minUserMinePage = totalMinePage;
}

// Both limits are inclusive. A city without a config allows no level.
bool MineCityInfo::LvEnough(int curLv) const {
    return config && config->lvLimitLow <= curLv && curLv <= config->lvLimitHigh;
}

void MineCityInfo::UpdatePageInfo(int page, Handler<> onUpdateEnd) {
    // Creates an empty page if there is none yet; a page that is already loaded stays as it is.
    minePageInfo[page];
    // The tracker belongs to the city: if the player turns pages quickly, only the last request
    // calls back, and requests for other cities aren't affected.
    Net::Send(ActionType::MinePageInfo, m_pageRequest.CancelPrevious(std::move(onUpdateEnd)),
              ActionParam().Short("cityId", id).Short("page", page));
}

// --- Mine world

MineWorldInfo::MineWorldInfo() : MineAttackZhenRong(std::make_shared<ZhenRongInfo>()) {}

MineWorldInfo& MineWorldInfo::Instance() {
    static MineWorldInfo world;
    return world;
}

void MineWorldInfo::AddCityInfo(int id, int typeId, int totalPage) {
    auto& city = cityMap[id];
    // A known city is updated in place, so everyone who shares the pointer, such as the city items
    // of the window, sees the new data.
    if (!city) city = std::make_shared<MineCityInfo>();
    city->UpdateFromNet(id, typeId, totalPage);
}

void MineWorldInfo::AddCities(const std::vector<NetMineCity>& cities) {
    for (const NetMineCity& city : cities) AddCityInfo(city.id, city.typeId, city.totalPage);
}

void MineWorldInfo::InitCityInfo(Handler<> onEnd) {
    // The flag is set when the first request is sent. Later calls send nothing and call onEnd at
    // once.
    if (std::exchange(m_hasRequestedCities, true)) {
        onEnd();
    } else {
        Net::Send(ActionType::MineCityInfo, std::move(onEnd));
    }
}

void MineWorldInfo::GetUserMineBrief(Handler<> onGetBrief) {
    Net::Send(ActionType::MineUserMine, m_ownMinesRequest.CancelPrevious(std::move(onGetBrief)));
}

// Searches all loaded pages of all cities. The page still owns the mine, so don't keep the pointer
// beyond the next change of the page.
MineInfo* MineWorldInfo::FindMine(int id) const {
    for (const auto& [cityId, city] : cityMap) {
        for (const auto& [number, page] : city->minePageInfo) {
            if (const auto* mine = page.Find(id)) return mine->get();
        }
    }
    return nullptr;
}

void MineWorldInfo::GetMineAttackZhenRong(Handler<> onGetEnd) {
    Net::Send(ActionType::MineAttackZhenRong, m_lineupRequest.CancelPrevious(std::move(onGetEnd)));
}

void MineWorldInfo::GetMineAttackStrategy(Handler<> onGetEnd) {
    // While strategies are locked, an earlier one is dropped, and the callback still runs so that
    // the caller can go on.
    if (!BattleStrategy::CanSetStrategy()) {
        MineAttackStrategy = nullptr;
        onGetEnd();
        return;
    }
    // Shares its tracker with GetMineAttackZhenRong: if both requests are under way, only the
    // later one calls back. Send the second from the callback of the first.
    Net::Send(ActionType::GetMineAttackStrategy, m_lineupRequest.CancelPrevious(std::move(onGetEnd)));
}

void MineWorldInfo::SaveAttackStrategy(const std::shared_ptr<BattleStrategy>& strategy,
                                       Handler<StandardStatus> onResult) {
    // Nothing is sent then, and onResult isn't called.
    if (!strategy) return;
    Net::Send(ActionType::SaveMineAttackStrategy,
              Net::Then(m_saveCastPlanRequest.CancelPrevious(std::move(onResult)), "status"),
              ActionParam().Set("strategy", strategy));
}

// --- Battle reports and yields

void MineWorldInfo::FetchMails() {
    if (!NewFeatureOpenManager::IsFeatureOpen(FeatureType::MineWorld)) return;
    GetMineBattleMail(nullptr, false);
    GetMineRewardMail(nullptr, false);
}

void MineWorldInfo::GetMineBattleMail(Handler<> onGetBattleMail, bool showLoading) {
    const auto onReply = [onGetBattleMail] {
        // The caller gets its turn first, and the event for the red dots follows.
        onGetBattleMail();
        EventManager::DispatchSimpleEvent(CustomEventType::MineBattleMailChange);
    };
    Net::Send(ActionType::MineBattleMail, {this, onReply}, {}, showLoading);
}

void MineWorldInfo::DeleteAllBattleMail(Handler<StandardStatus> onDeleteAll) {
    const auto onReply = [onDeleteAll](ActionResult* result) {
        // The event is sent whatever the status says; judging the status is up to the caller.
        onDeleteAll(static_cast<StandardStatus>(result->Short("status")));
        EventManager::DispatchSimpleEvent(CustomEventType::MineBattleMailChange);
    };
    Net::Send(ActionType::MineBattleMailClear, {this, onReply});
}

void MineWorldInfo::GetMineRewardMail(Handler<> onGetRewardMail, bool showLoading) {
    const auto onReply = [onGetRewardMail] {
        onGetRewardMail();
        EventManager::DispatchSimpleEvent(CustomEventType::MineRewardMailChange);
    };
    Net::Send(ActionType::MineRewardMail, {this, onReply}, {}, showLoading);
}

void MineWorldInfo::UpdateAwardMail(int id, int typeId, int timeStamp, MineType type, int oHour,
                                    const std::vector<NetItemInfo>& currencyList,
                                    const std::vector<NetItemInfo>& itemList) {
    auto& mail = awardMailMap[id];
    // Changes the existing mail instead of replacing it, so a view that shares it sees the new
    // yield.
    if (mail) {
        mail->UpdateInfo(id, typeId, MailState::Unread, timeStamp);
        mail->UpdateRewardMail(type, oHour, currencyList, itemList);
    } else {
        mail = std::make_shared<MineRewardMail>(id, typeId, timeStamp, type, oHour, currencyList, itemList);
    }
}

void MineWorldInfo::GetMineReward(const MineRewardMail& mail) {
    // The event is sent only if the mail was still in the map, so a repeated call has no effect.
    if (awardMailMap.Remove(mail.id())) EventManager::DispatchSimpleEvent(CustomEventType::MineRewardMailChange);
}

// Called if the reply to a claim was lost. Removes the mail and reloads the list: if the reward wasn't claimed, the
// mail comes back.
void MineWorldInfo::CheckIfRewardIsClaimed(const MineRewardMail& mail, Handler<> onGetRewardMail) {
    awardMailMap.Remove(mail.id());
    // Needs no event of its own for the removal, since the reply to this request sends one.
    GetMineRewardMail(std::move(onGetRewardMail));
}

// Preference with the time of the newest report that this player has read.
static std::string LastReadReportKey() {
    // Server and role are part of the key, so characters on one device don't share it: role 1001
    // on server 3 gets "lastReadMineReport3-1001".
    return "lastReadMineReport" + std::to_string(UserInfo::CurServerId()) + "-" + std::to_string(UserInfo::RoleId);
}

void MineWorldInfo::SetBattleMails(const std::vector<std::shared_ptr<MineBattleMail>>& mails) {
    const int lastReadTime = Preferences::Int(LastReadReportKey()).value_or(0);
    battleMailMap.Clear();
    for (const auto& mail : mails) {
        // Reports are created as unread, so the state is restored from the saved time. With a
        // saved time of 1000, reports from 990 and 1000 count as read and one from 1010 stays
        // unread.
        if (mail->getTime().seconds <= lastReadTime) mail->UpdateState(MailState::Read);
        battleMailMap.Set(mail->id(), mail);
    }
}

void MineWorldInfo::MarkBattleMailsRead() {
    // Also covers an empty list, which would otherwise overwrite the saved time with 0.
    if (GetUnReadBattleMailCnt() == 0) return;
    int64_t newestTime = 0;
    for (const auto& [id, mail] : battleMailMap) {
        mail->UpdateState(MailState::Read);
        newestTime = std::max(newestTime, mail->getTime().seconds);
    }
    Preferences::Set(LastReadReportKey(), static_cast<int>(newestTime));
}

int MineWorldInfo::GetUnReadBattleMailCnt() const {
    return static_cast<int>(std::ranges::count_if(
        battleMailMap, [](const auto& mail) { return mail.second->curState() == MailState::Unread; }));
}
