#include "city/guide/GuideManager.h"

#include <algorithm>

#include "app/EventManager.h"
#include "app/GameManager.h"
#include "city/guide/GuideViewManager.h"
#include "config/ConfigManager.h"
#include "config/city/GuideConfig.h"
#include "config/parameters/GameConfig.h"
#include "net/Net.h"

GuideEventListener::GuideEventListener(const GuideTriggerInfo* info) : m_info(info) {
    EventManager::AddEventListener(info->triggerEvent, {this, &GuideEventListener::OnEvent});
}

// A guide that starts has waited long enough: that ends this listener.
void GuideEventListener::OnEvent(BaseEventBody& body) {
    if (m_info->needEventParam && body.eventData().Number() != m_info->triggerEventParam) return;
    GuideManager::instance().TriggerGuide(*m_info);
}

static std::unique_ptr<GuideManager>& Current() {
    static auto manager = std::make_unique<GuideManager>();
    return manager;
}

GuideManager& GuideManager::instance() {
    return *Current();
}

void GuideManager::OnLogOut() {
    Current() = std::make_unique<GuideManager>();
    GuideViewManager::OnLogOut();
}

void GuideManager::Init(const std::vector<int>& guideList) {
    const GameManager* manager = GameManager::m_instance;
    leftGuideListenerMap.clear();
    if (!manager || !manager->IsFetchingAnew()) {  // what still plays is of the time before
        m_curGuideQueue.clear();
        m_isInGuide = false;
        GuideViewManager::OnLogOut();
    }
    if (!manager || !manager->needGuide || !GameGlobalConfig::IsOpenGuide()) return;
    for (const int id : guideList) AddTriggerGuide(id);
}

void GuideManager::AddTriggerGuide(int id) {
    const GuideTriggerInfo* guide = ConfigManager::triggerGuideData.GetConfigByID(id);
    if (guide && !IsPending(id)) leftGuideListenerMap[id] = std::make_unique<GuideEventListener>(guide);
}

bool GuideManager::TriggerGuide(const GuideTriggerInfo& guide) {
    if (m_isInGuide || !IsPending(guide.typeId)) return false;
    Net::Send(ActionType::GuideComplete, nullptr, ActionParam().Short("typeId", guide.typeId));
    leftGuideListenerMap.erase(guide.typeId);
    for (const int id : guide.guideSequence) {
        if (const GuideInfo* step = ConfigManager::guideConfig.GetConfigByID(id)) m_curGuideQueue.push_back(step);
    }
    m_isInGuide = true;
    MoveToNextGuideView();
    return true;
}

bool GuideManager::IsListening(CustomEventType type) const {
    return std::ranges::any_of(leftGuideListenerMap,
                               [&](const auto& guide) { return guide.second->info()->triggerEvent == type; });
}

bool GuideManager::IsNoobGuideOver() const {
    return !IsPending(GameGlobalConfig::EndTriggerGuideId());
}

void GuideManager::MoveToNextGuideView() {
    if (m_curGuideQueue.empty()) {
        EndGuide();
        return;
    }
    GuideViewManager::curInfo = m_curGuideQueue.front();
    m_curGuideQueue.pop_front();
    if (GuideViewManager* view = GuideViewManager::curGuideView()) view->ShowCurrenGuide();
}

void GuideManager::EndGuide() {
    m_curGuideQueue.clear();
    m_isInGuide = false;
    if (IsNoobGuideOver()) EventManager::QueueSimpleEvent(CustomEventType::GuideEnd);
}
