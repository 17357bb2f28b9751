#include "social/chat/GlobalNoticeManager.h"

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "city/gold/GoldExchangeViewModel.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/fighters/FighterConfig.h"
#include "config/modes/GuardBattleConfig.h"
#include "config/texts/TextConfig.h"
#include "modes/arena/ArenaBattleInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "social/chat/ChatLogic.h"
#include "social/friends/Slaver.h"

GlobalNoticeManager::GlobalNoticeManager() {
    using enum CustomEventType;
    const auto listen = [this](CustomEventType type, void (GlobalNoticeManager::*handler)(BaseEventBody&)) {
        EventManager::AddEventListener(type, {this, handler});
    };
    listen(AddNewFighter, &GlobalNoticeManager::OnAddNewFighter);
    listen(ArenaRankUp, &GlobalNoticeManager::OnArenaRankUp);
    listen(Fighter_Stage_Up, &GlobalNoticeManager::OnFighterStageUp);
    listen(Fighter_Star_Up, &GlobalNoticeManager::OnFighterStarUp);
    listen(GoldExchangeCrit, &GlobalNoticeManager::OnGoldExchangeCrit);
    listen(GuardBattleWin, &GlobalNoticeManager::OnGuardBattleWin);
    listen(SurrviewBattleComplete, &GlobalNoticeManager::OnSurviveComplete);
    listen(PlacateBullyCrit, &GlobalNoticeManager::OnPlacateBullyCrit);
    listen(NewGlobalNotice, &GlobalNoticeManager::OnNewNotice);
}

std::string GlobalNoticeManager::GetNextNotice() {
    if (!AnyNewNotice()) return {};
    std::string notice = std::move(noticeWaitToReadQueue.front());
    noticeWaitToReadQueue.pop_front();
    return notice;
}

void GlobalNoticeManager::SendNotice(NoticeType type, const std::vector<FormatValue>& args) {
    const std::string notice = FormatList(ConfigManager::textConfig.GetConfigByID(static_cast<int>(type)), args);
    if (!notice.empty()) EventManager::QueueSimpleEvent(CustomEventType::SendGlobalNotice, notice);
}

void GlobalNoticeManager::OnAddNewFighter(BaseEventBody& info) {
    const auto fighter = info.eventData().Record<FighterInfo>();
    if (fighter) SendNotice(NoticeType::GetNewFighter, {UserInfo::nickname, fighter->configInfo->name});
}

void GlobalNoticeManager::OnArenaRankUp(BaseEventBody& info) {
    constexpr int Elite = 10, Worthy = 500;
    const auto rankUp = info.eventData().Record<ArenaRankUpInfo>();
    if (!rankUp || rankUp->newRank > Worthy) return;
    SendNotice(rankUp->newRank <= Elite ? NoticeType::ArenaEliteWin : NoticeType::ArenaNormalWin,
               {rankUp->fromName, rankUp->targetName, rankUp->newRank});
}

void GlobalNoticeManager::OnFighterStageUp(BaseEventBody& info) {
    struct Grade {
        int stage;
        const char* name;
        Color color;
    };
    static constexpr Grade grades[] = {{4, TextManger::StageBlue, Color::Bytes(0, 0, 220)},
                                       {7, TextManger::StagePurple, Color::Bytes(129, 17, 212)},
                                       {12, TextManger::StageOrange, Color::Bytes(255, 134, 24)}};
    const auto fighter = info.eventData().Record<FighterInfo>();
    if (!fighter) return;
    for (const Grade& grade : grades) {
        if (static_cast<int>(fighter->stage) != grade.stage) continue;
        const std::string name = EngineUtils::ColorSurrondText(grade.color, grade.name);
        SendNotice(NoticeType::FighterStageUp, {UserInfo::nickname, fighter->configInfo->name, name});
    }
}

void GlobalNoticeManager::OnFighterStarUp(BaseEventBody& info) {
    constexpr int Worthy = 3;
    const auto fighter = info.eventData().Record<FighterInfo>();
    if (!fighter || fighter->star < Worthy) return;
    SendNotice(NoticeType::FighterStarUp, {UserInfo::nickname, fighter->configInfo->name, fighter->star});
}

void GlobalNoticeManager::OnGoldExchangeCrit(BaseEventBody& info) {
    constexpr int Worthy = 10;
    const auto exchange = info.eventData().Record<GoldExchangeViewModel>();
    if (!exchange || exchange->critTimes < Worthy) return;
    SendNotice(NoticeType::GoldExchangeCritTen, {UserInfo::nickname, exchange->getGold});
}

void GlobalNoticeManager::OnGuardBattleWin(BaseEventBody& info) {
    const auto battle = info.eventData().As<const BattleConfig*>();
    if (!battle || !*battle) return;
    for (const auto& [id, row] : ConfigManager::guardBattleConfig.ConfigMap()) {
        if (row.battleConfigId == (*battle)->typeID)
            SendNotice(NoticeType::GuardBattleWin, {UserInfo::nickname, TextManger::GetDiffcultyText(row.diffculty)});
    }
}

void GlobalNoticeManager::OnSurviveComplete(BaseEventBody&) {
    SendNotice(NoticeType::SurrviveWin, {UserInfo::nickname});
}

void GlobalNoticeManager::OnPlacateBullyCrit(BaseEventBody& info) {
    const auto luck = info.eventData().Record<PlacateBullyModel>();
    if (!luck) return;
    const std::string item = TextManger::GetItemNameByItemId(luck->itemId);
    SendNotice(NoticeType::PlacateBullyCritTen, {UserInfo::nickname, item, luck->changeCOunt});
}

// Queues the unread notices for display and marks them as read, so that they aren't shown again after another login.
void GlobalNoticeManager::OnNewNotice(BaseEventBody&) {
    for (ChatEntity& notice : ChatLogic::NoticeQueue()) {
        if (!std::exchange(notice.isRead, true)) noticeWaitToReadQueue.push_back(notice.content);
    }
}
