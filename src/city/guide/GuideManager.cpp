#include "city/guide/GuideManager.h"

#include <utility>

GuideManager& GuideManager::instance() {
    static GuideManager manager;
    return manager;
}

void GuideManager::Init(std::vector<int> guideList) {
    m_pending = std::move(guideList);
}
