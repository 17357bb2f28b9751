#include "city/guide/GuideManager.h"

#include <algorithm>

#include "app/GameManager.h"
#include "config/ConfigManager.h"
#include "config/city/GuideConfig.h"
#include "config/parameters/GameConfig.h"

GuideManager& GuideManager::instance() {
    static GuideManager manager;
    return manager;
}

void GuideManager::OnLogOut() {
    instance().m_pending.clear();
}

void GuideManager::Init(const std::vector<int>& guideList) {
    m_pending.clear();
    if (!GameManager::m_instance || !GameManager::m_instance->needGuide || !GameGlobalConfig::IsOpenGuide()) return;
    for (const int id : guideList) {
        const GuideTriggerInfo* guide = ConfigManager::triggerGuideData.GetConfigByID(id);
        if (guide && std::find(m_pending.begin(), m_pending.end(), guide) == m_pending.end())
            m_pending.push_back(guide);
    }
}

bool GuideManager::IsListening(CustomEventType type) const {
    return std::any_of(m_pending.begin(), m_pending.end(),
                       [&](const GuideTriggerInfo* guide) { return guide->triggerEvent == type; });
}

bool GuideManager::IsFirstGuideAvalible() const {
    return std::any_of(m_pending.begin(), m_pending.end(),
                       [](const GuideTriggerInfo* guide) { return guide->typeId == FirstTriggerGuide; });
}
