/*
 * Runs the tutorials, one at a time. A waiting tutorial has a listener in leftGuideListenerMap;
 * when its event arrives, TriggerGuide takes it out of the map and queues the steps that apply
 * now, and MoveToNextGuideView hands them to the view one after the other. The server gets a
 * report when the first step is shown: until then m_unreportedGuideId holds the tutorial's id, and
 * EndGuide puts it back among the waiting ones. m_shownGuides records whether each report was
 * confirmed, so that lost ones can be repeated.
 */
#include "city/guide/GuideManager.h"

#include <algorithm>
#include <utility>

#include "app/EventManager.h"
#include "city/guide/GuideCondition.h"
#include "city/guide/GuideViewManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/city/GuideConfig.h"
#include "config/parameters/GameConfig.h"
#include "game/GameManager.h"
#include "game/PlayerStateLoader.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "net/Net.h"
#include "player/UserInfo.h"

GuideEventListener::GuideEventListener(const GuideTriggerInfo* info) : m_info(info) {
    EventManager::AddEventListener(info->triggerEvent, {this, &GuideEventListener::OnEvent});
}

// TriggerGuide may destroy this listener, so it must be the last call.
void GuideEventListener::OnEvent(BaseEventBody& body) {
    // Event data that isn't a number counts as parameter 0.
    if (!m_info->MatchesEventParam(body.eventData().Number().value_or(0))) return;
    GuideManager::instance().TriggerGuide(*m_info);
}

static std::unique_ptr<GuideManager>& CurrentManager() {
    static auto manager = std::make_unique<GuideManager>();
    return manager;
}

GuideManager& GuideManager::instance() {
    return *CurrentManager();
}

void GuideManager::OnLogOut() {
    CurrentManager() = std::make_unique<GuideManager>();
    GuideViewManager::EndStep();
}

void GuideManager::Init(const std::vector<int>& guideList) {
    const GameManager* manager = GameManager::m_instance;
    leftGuideListenerMap.clear();
    const PlayerStateLoader* loader = PlayerStateLoader::Instance();
    if (!loader || !loader->IsReloading()) {  // after another login: ends the previous player's tutorial
        // Must be 0 before EndGuide runs, which would otherwise put the previous player's
        // unreported tutorial back into the map that was just emptied.
        m_unreportedGuideId = 0;
        m_shownGuides.clear();
        EndGuide();
    }
    if (!manager || !manager->needGuide || !GameGlobalConfig::IsOpenGuide()) return;
    // Tutorials for a single battle hear of it first, since the others have more occasions.
    for (const bool isForOne : {true, false}) {
        for (const int id : guideList) {
            const GuideTriggerInfo* guide = ConfigManager::triggerGuideData.GetConfigByID(id);
            // The running tutorial must not wait for its event again, nor one whose report was lost.
            const bool isNew = id != m_unreportedGuideId && !m_shownGuides.contains(id);
            if (guide && guide->needEventParam == isForOne && isNew) AddTriggerGuide(id);
        }
    }
}

void GuideManager::AddTriggerGuide(int id) {
    const GuideTriggerInfo* guide = ConfigManager::triggerGuideData.GetConfigByID(id);
    if (guide && !IsGuidePending(id)) leftGuideListenerMap[id] = std::make_unique<GuideEventListener>(guide);
}

static GuideCondition::Steps LoadSteps(const GuideTriggerInfo& guide) {
    GuideCondition::Steps steps;
    for (const int id : guide.guideSequence) {
        if (const GuideInfo* step = ConfigManager::guideConfig.GetConfigByID(id)) steps.push_back(step);
    }
    return steps;
}

// Tutorials about new features are skipped if the player wins an old battle again.
static bool IsForRepeatedBattle(const GuideTriggerInfo& guide) {
    if (guide.triggerEvent != CustomEventType::SuccessFromPVE || !guide.needEventParam) return false;
    return UserInfo::curCommonBattleProgressInfo->IsNextBattleWon(
        ConfigManager::battleConfig.GetConfigByID(guide.triggerEventParam));
}

// Returns false and leaves the tutorial waiting if another one is running or if none of its steps
// apply now.
bool GuideManager::TriggerGuide(const GuideTriggerInfo& guide) {
    if (m_isInGuide || !IsGuidePending(guide.typeId)) return false;
    const auto onlyShowsText = [](const GuideInfo* step) { return GuideCondition::OnlyShowsText(*step); };
    const GuideCondition::Steps allSteps = LoadSteps(guide);
    GuideCondition::Steps steps = GuideCondition::GetApplicableSteps(allSteps);
    const bool isForRepeatedBattle = IsForRepeatedBattle(guide);
    if (isForRepeatedBattle) std::erase_if(steps, onlyShowsText);
    // A tutorial that consists only of texts is used up by a repeated battle: it goes on without
    // steps, so that it is reported and doesn't wait for its event again.
    const bool isObsolete = isForRepeatedBattle && std::ranges::all_of(allSteps, onlyShowsText);
    if (steps.empty() && !allSteps.empty() && !isObsolete) return false;
    // This destroys the listener; guide stays valid because it refers to the config entry, not to
    // the listener.
    leftGuideListenerMap.erase(guide.typeId);
    m_remainingSteps.assign(steps.begin(), steps.end());
    m_startedSteps.clear();
    m_unreportedGuideId = guide.typeId;
    m_isInGuide = true;
    // Without steps, no view will cause the report, so it is sent here; otherwise EndGuide,
    // reached through the next line, would make the tutorial wait again.
    if (steps.empty()) OnStepShown();
    MoveToNextGuideView();
    return true;
}

void GuideManager::TriggerGuideOfLastVictory() {
    for (const auto& [id, pendingGuide] : leftGuideListenerMap) {
        const GuideTriggerInfo& guide = *pendingGuide->info();
        if (guide.triggerEvent != CustomEventType::SuccessFromPVE || !guide.needEventParam) continue;
        bool isNextBattle = false;
        const bool isWon = UserInfo::curCommonBattleProgressInfo->IsBattled(
            ConfigManager::battleConfig.GetConfigByID(guide.triggerEventParam), isNextBattle);
        if (isWon && !IsForRepeatedBattle(guide) && TriggerGuide(guide)) return;  // triggering it changes the map
    }
}

// Looks at tutorials for a single battle first, in the same order as Init. The first match with
// applicable steps decides, even if it has only texts and the answer is therefore false.
bool GuideManager::HasPendingGuideFor(CustomEventType type, int param) const {
    for (const bool isForOne : {true, false}) {
        for (const auto& [id, pendingGuide] : leftGuideListenerMap) {
            const GuideTriggerInfo& guide = *pendingGuide->info();
            if (guide.triggerEvent != type || guide.needEventParam != isForOne || !guide.MatchesEventParam(param))
                continue;
            const GuideCondition::Steps steps = GuideCondition::GetApplicableSteps(LoadSteps(guide));
            if (steps.empty()) continue;
            return std::ranges::any_of(steps, [](const GuideInfo* step) { return !step->targetName.empty(); });
        }
    }
    return false;
}

bool GuideManager::IsListening(CustomEventType type) const {
    return std::ranges::any_of(leftGuideListenerMap,
                               [&](const auto& guide) { return guide.second->info()->triggerEvent == type; });
}

bool GuideManager::IsNoobGuideOver() const {
    return !IsGuidePending(GameGlobalConfig::EndTriggerGuideId());
}

void GuideManager::MoveToNextGuideView() {
    if (m_remainingSteps.empty()) {
        EndGuide();
        return;
    }
    // Started steps stay in this list because a condition may read a number from an earlier
    // target, such as the hero who was selected.
    m_startedSteps.push_back(m_remainingSteps.front());
    m_remainingSteps.pop_front();
    // The player may have used the free draw or the equipment himself since the tutorial began.
    if (!GuideCondition::IsApplicable({m_startedSteps})) return SkipMissingTargetSteps();
    GuideViewManager::curInfo = m_startedSteps.back();
    if (GuideViewManager* view = GuideViewManager::curGuideView()) view->ShowCurrenGuide();
}

// The exchange lets only the first shown step of a tutorial send the report; later calls find 0.
void GuideManager::OnStepShown() {
    if (const int id = std::exchange(m_unreportedGuideId, 0)) Report(id);
}

void GuideManager::Report(int id) {
    m_shownGuides[id] = false;
    constexpr bool ShowLoading = false;  // must not block taps
    Net::Send(ActionType::GuideComplete, {this, [this, id] { m_shownGuides[id] = true; }},
              ActionParam().Short("typeId", id), ShowLoading);
}

void GuideManager::RepeatLostReports() {
    // Report only writes to a key that the map already has here, so the loop over the map stays
    // valid.
    for (const auto& [id, isConfirmed] : m_shownGuides)
        if (!isConfirmed) Report(id);
}

// Also drops the following steps that wait for an event caused by a tap, up to the first one that
// doesn't. MoveToNextGuideView may call this method again; that comes to an end because each round
// takes at least one step from the queue.
void GuideManager::SkipMissingTargetSteps() {
    const auto dependsOnTap = [](const GuideInfo& step) {
        const CustomEventType event = step.triggerEvent;
        const bool isBattleEvent = event == CustomEventType::Start_Fight || event == CustomEventType::EndDemoBattle;
        return step.triggerType == TriggerType::Event && !isBattleEvent;
    };
    while (!m_remainingSteps.empty() && dependsOnTap(*m_remainingSteps.front())) m_remainingSteps.pop_front();
    MoveToNextGuideView();
}

void GuideManager::SkipToStepFor(CustomEventType event) {
    const auto step = std::ranges::find_if(m_remainingSteps, [event](const GuideInfo* candidate) {
        return candidate->triggerType == TriggerType::Event && candidate->triggerEvent == event;
    });
    if (step == m_remainingSteps.end()) return;
    // The step that was found stays at the front, so the next call takes it.
    m_remainingSteps.erase(m_remainingSteps.begin(), step);
    MoveToNextGuideView();
}

void GuideManager::EndGuide() {
    // A second call returns here, so GuideEnd isn't queued twice for the same tutorial.
    if (!std::exchange(m_isInGuide, false)) return;
    m_remainingSteps.clear();
    GuideViewManager::EndStep();
    // Must come before the check below: if the tutorial that IsNoobGuideOver looks for was never
    // shown, it is waiting again and GuideEnd isn't queued yet.
    if (const int id = std::exchange(m_unreportedGuideId, 0)) AddTriggerGuide(id);
    if (IsNoobGuideOver()) EventManager::QueueSimpleEvent(CustomEventType::GuideEnd);
}
