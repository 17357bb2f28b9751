/*
 * Turns game events into the numbers of the red dots. RedDot objects register how a kind is
 * counted, and an event that they name only marks the kind. The counting waits for
 * RecountPendingTypes, which a NotifyEntity calls while animating and GetNotifyNum calls before it
 * answers. NotifyNumUpdate hands each result to the registered entities, which sum up their kinds
 * for their view.
 */
#include "app/NotifyManager.h"

#include <algorithm>
#include <utility>

#include "app/EventManager.h"

// A static inside the function, because RedDot objects can be statics of several files,
// constructed in no fixed order: the first one creates the list.
static std::vector<const RedDot*>& RedDots() {
    static std::vector<const RedDot*> dots;
    return dots;
}

RedDot::RedDot(NotifyType type, std::vector<CustomEventType> events, std::function<int()> count)
    : type(type), events(std::move(events)), count(std::move(count)) {
    RedDots().push_back(this);
}

NotifyView* NotifyView::Add(Layout& ui, GameObject* object) {
    Label* number = ui.Badge(object);
    auto* view = number->gameObject->Add<NotifyView>();
    view->notifyNum = number;
    return view;
}

void NotifyView::ShowNotify(int num) {
    if (num <= 0) {
        Hide();
        return;
    }
    if (notifyNum) {
        notifyNum->text = std::to_string(num);
        // One digit gives 21, so the minimum of 30 applies; two digits give 32.
        if (auto* background = notifyNum->gameObject->Get<Sprite>())
            background->size.x = static_cast<float>(std::max(30, 10 + 11 * static_cast<int>(notifyNum->text.size())));
    }
    gameObject->SetActive(true);
}

NotifyEntity* NotifyEntity::Add(Layout& ui, GameObject* button, NotifyType concernType) {
    auto* entity = button->Add<NotifyEntity>();
    // One bit shared with the uncounted kinds is enough to leave out the number.
    entity->view = Contains(UncountedNotifications, concernType) ? ui.RedDot(button)->Add<NotifyView>()
                                                                 : NotifyView::Add(ui, button);
    entity->concernType = concernType;
    return entity;
}

void NotifyEntity::OnCreate() {
    if (view) view->ShowNotify(0);
    NotifyManager::Instance().Register(this);
}

void NotifyEntity::OnDestroy() {
    NotifyManager::Instance().UnRegister(this);
}

void NotifyEntity::OnAnimate() {
    NotifyManager::Instance().RecountPendingTypes();
}

// Stores the latest number per kind, so an update replaces its share of the sum: 3 for UnreadMail
// and 2 for UnreadMineBattleMail show 5.
void NotifyEntity::UpdateCurNotify(NotifyType type, int num) {
    if (Contains(concernType, type)) notifyMap[type] = num;
    UpdateView();
}

void NotifyEntity::UpdateView() {
    curNum = 0;
    for (const auto& [type, num] : notifyMap) curNum += num;
    if (view) view->ShowNotify(curNum);
}

NotifyManager& NotifyManager::Instance() {
    static NotifyManager instance;
    return instance;
}

NotifyManager::NotifyManager() {
    Listen();
}

void NotifyManager::Listen() {
    for (const RedDot* dot : RedDots()) {
        for (const CustomEventType event : dot->events) {
            // Removed first, so that an event named by several dots still has one subscription.
            EventManager::RemoveEventListener(event, {this, &NotifyManager::OnChange});
            EventManager::AddEventListener(event, {this, &NotifyManager::OnChange});
        }
    }
}

void NotifyManager::OnChange(BaseEventBody& info) {
    for (const RedDot* dot : RedDots()) {
        if (std::ranges::count(dot->events, info.type) > 0) m_typesToRecount = m_typesToRecount | dot->type;
    }
}

void NotifyManager::RecountPendingTypes() {
    // Marking keeps the None bit, as in 1 | 16 = 17, so equality means that no kind is marked.
    if (m_typesToRecount == NotifyType::None) return;
    // Reset before counting, so that a kind marked during the loop stays marked for the next
    // recount.
    const NotifyType typesToRecount = std::exchange(m_typesToRecount, NotifyType::None);
    for (const RedDot* dot : RedDots()) {
        if (Contains(typesToRecount, dot->type)) NotifyNumUpdate(dot->type, dot->count());
    }
}

void NotifyManager::Init() {
    for (const RedDot* dot : RedDots()) m_typesToRecount = m_typesToRecount | dot->type;
}

void NotifyManager::Clear() {
    // Pending marks go first, or the next recount could overwrite the zeros.
    m_typesToRecount = NotifyType::None;
    const auto counts = notifyMap;
    for (const auto& [type, num] : counts) NotifyNumUpdate(type, 0);
}

void NotifyManager::Register(NotifyEntity* entity) {
    if (std::ranges::count(notifyEntities, entity) == 0) notifyEntities.push_back(entity);
}

void NotifyManager::UnRegister(NotifyEntity* entity) {
    std::erase(notifyEntities, entity);
}

void NotifyManager::NotifyNumUpdate(NotifyType type, int newNum) {
    notifyMap[type] = newNum;
    // A copy, so that entities registered or removed during the updates don't disturb the loop.
    const auto entities = notifyEntities;
    for (NotifyEntity* entity : entities) {
        if (Exists(entity)) entity->UpdateCurNotify(type, newNum);
    }
}

int NotifyManager::GetNotifyNum(NotifyType type) {
    RecountPendingTypes();
    const auto found = notifyMap.find(type);
    return found == notifyMap.end() ? 0 : found->second;
}
