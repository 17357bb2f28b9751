/*
 * Turns events of the player's game into notices for other players and queues received notices for
 * display. A handler checks that its event deserves a notice and calls SendNotice, which fills in
 * a configured text and raises SendGlobalNotice for ChatLogic to send. The way back is separate:
 * ChatLogic raises NewGlobalNotice, OnNewNotice copies unread texts into noticeWaitToReadQueue,
 * and GetNextNotice takes them out one at a time.
 */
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
    // The handler's type is left open because OnSurviveComplete and OnNewNotice take no event
    // body.
    const auto addListener = [this](CustomEventType type, auto handler) {
        EventManager::AddEventListener(type, {this, handler});
    };
    addListener(AddNewFighter, &GlobalNoticeManager::OnAddNewFighter);
    addListener(ArenaRankUp, &GlobalNoticeManager::OnArenaRankUp);
    addListener(Fighter_Stage_Up, &GlobalNoticeManager::OnFighterStageUp);
    addListener(Fighter_Star_Up, &GlobalNoticeManager::OnFighterStarUp);
    addListener(GoldExchangeCrit, &GlobalNoticeManager::OnGoldExchangeCrit);
    addListener(GuardBattleWin, &GlobalNoticeManager::OnGuardBattleWin);
    addListener(SurrviewBattleComplete, &GlobalNoticeManager::OnSurviveComplete);
    addListener(PlacateBullyCrit, &GlobalNoticeManager::OnPlacateBullyCrit);
    addListener(NewGlobalNotice, &GlobalNoticeManager::OnNewNotice);
}

std::string GlobalNoticeManager::GetNextNotice() {
    // An empty string means that nothing waits; the check also keeps front() from being called on
    // an empty queue.
    if (!AnyNewNotice()) return {};
    std::string notice = std::move(noticeWaitToReadQueue.front());
    noticeWaitToReadQueue.pop_front();
    return notice;
}

void GlobalNoticeManager::SendNotice(NoticeType type, const std::vector<FormatValue>& args) {
    // The number of the enum value is the id of the text, so the two have to agree. An empty
    // result sends nothing.
    const std::string notice = FormatWithValues(ConfigManager::textConfig.GetConfigByID(static_cast<int>(type)), args);
    if (!notice.empty()) EventManager::QueueSimpleEvent(CustomEventType::SendGlobalNotice, notice);
}

void GlobalNoticeManager::OnAddNewFighter(BaseEventBody& info) {
    const auto fighter = info.eventData().Record<FighterInfo>();
    if (fighter) SendNotice(NoticeType::GetNewFighter, {UserInfo::nickname, fighter->configInfo->name});
}

void GlobalNoticeManager::OnArenaRankUp(BaseEventBody& info) {
    constexpr int MaxEliteRank = 10, MaxNoticeRank = 500;
    const auto rankUp = info.eventData().Record<ArenaRankUpInfo>();
    if (!rankUp || rankUp->newRank > MaxNoticeRank) return;
    // Rank 10 gets the elite text, 11 to 500 the normal one, and 501 was turned away above.
    SendNotice(rankUp->newRank <= MaxEliteRank ? NoticeType::ArenaEliteWin : NoticeType::ArenaNormalWin,
               {rankUp->fromName, rankUp->targetName, rankUp->newRank});
}

void GlobalNoticeManager::OnFighterStageUp(BaseEventBody& info) {
    struct NoticeStage {
        int stage;
        const char* stageName;
        Color color;
    };
    // Only these exact stages are announced: reaching 7 sends a notice, 8 doesn't. The colour is
    // applied to the stage's name alone.
    static constexpr NoticeStage noticeStages[] = {{4, TextManger::StageBlue, Color::Bytes(0, 0, 220)},
                                                   {7, TextManger::StagePurple, Color::Bytes(129, 17, 212)},
                                                   {12, TextManger::StageOrange, Color::Bytes(255, 134, 24)}};
    const auto fighter = info.eventData().Record<FighterInfo>();
    if (!fighter) return;
    for (const NoticeStage& noticeStage : noticeStages) {
        if (static_cast<int>(fighter->stage) != noticeStage.stage) continue;
        const std::string stageName = EngineUtils::ColorSurrondText(noticeStage.color, noticeStage.stageName);
        SendNotice(NoticeType::FighterStageUp, {UserInfo::nickname, fighter->configInfo->name, stageName});
    }
}

void GlobalNoticeManager::OnFighterStarUp(BaseEventBody& info) {
    constexpr int MinStars = 3;
    const auto fighter = info.eventData().Record<FighterInfo>();
    // Two stars send nothing; three and more do.
    if (!fighter || fighter->star < MinStars) return;
    SendNotice(NoticeType::FighterStarUp, {UserInfo::nickname, fighter->configInfo->name, fighter->star});
}

void GlobalNoticeManager::OnGoldExchangeCrit(BaseEventBody& info) {
    constexpr int MinGoldMultiplier = 10;
    const auto exchange = info.eventData().Record<GoldExchangeViewModel>();
    // A multiplier of 9 is passed over, 10 is announced.
    if (!exchange || exchange->critTimes < MinGoldMultiplier) return;
    SendNotice(NoticeType::GoldExchangeCritTen, {UserInfo::nickname, exchange->getGold});
}

void GlobalNoticeManager::OnGuardBattleWin(BaseEventBody& info) {
    const auto battle = info.eventData().As<const BattleConfig*>();
    // The data is itself a pointer, so both a missing value and a null pointer have to be ruled
    // out.
    if (!battle || !*battle) return;
    // The difficulty is found through the guard battle whose battleConfigId matches. The search
    // goes on after a match, so two entries with the same battle would send two notices.
    for (const auto& [id, guardConfig] : ConfigManager::guardBattleConfig.ConfigMap()) {
        if (guardConfig.battleConfigId == (*battle)->typeID)
            SendNotice(NoticeType::GuardBattleWin,
                       {UserInfo::nickname, TextManger::GetDiffcultyText(guardConfig.diffculty)});
    }
}

void GlobalNoticeManager::OnSurviveComplete() {
    SendNotice(NoticeType::SurrviveWin, {UserInfo::nickname});
}

void GlobalNoticeManager::OnPlacateBullyCrit(BaseEventBody& info) {
    const auto placateResult = info.eventData().Record<PlacateBullyModel>();
    if (!placateResult) return;
    const std::string itemName = TextManger::GetItemNameByItemId(placateResult->itemId);
    // No minimum is checked here, unlike for gold: whatever raises the event decides.
    SendNotice(NoticeType::PlacateBullyCritTen, {UserInfo::nickname, itemName, placateResult->changeCOunt});
}

// Queues the unread notices for display and marks them as read, so that they aren't shown again after another login.
void GlobalNoticeManager::OnNewNotice() {
    for (ChatEntity& notice : ChatLogic::NoticeQueue()) {
        // exchange returns the old flag while setting it, so a notice is queued once, however
        // often the event comes. The text is copied, since ChatLogic keeps the notice.
        if (!std::exchange(notice.isRead, true)) noticeWaitToReadQueue.push_back(notice.content);
    }
}
