#include "app/EventManager.h"

#include <algorithm>
#include <chrono>
#include <deque>

#include "app/util/ListUtils.h"
#include "platform/base/Log.h"

struct EventManager::State {
    std::unordered_map<CustomEventType, HandlerList<BaseEventBody&>> listenerMap;
    std::deque<EventBody> eventQueueList[2];
    int activeQueue = 0;  // index of the queue that new events are added to

    State() {
        for (CustomEventType type : AllEventTypes()) listenerMap[type];
    }

    HandlerList<BaseEventBody&>* Find(CustomEventType type) {
        const auto found = listenerMap.find(type);
        return found == listenerMap.end() ? nullptr : &found->second;
    }
};

EventManager::State& EventManager::state() {
    static State state;
    return state;
}

bool EventManager::AddEventListener(CustomEventType eventType, const EventHandler& handle) {
    auto* listeners = state().Find(eventType);
    if (!listeners) {
        Log::Error("the event isn't exist!");
        return false;
    }
    listeners->Add(handle);
    return true;
}

bool EventManager::RemoveEventListener(CustomEventType eventType, const EventHandler& handle) {
    auto* listeners = state().Find(eventType);
    if (listeners) listeners->Remove(handle);
    return listeners != nullptr;
}

bool EventManager::DispatchEvent(BaseEventBody& info) {
    auto* listeners = state().Find(info.type);
    if (!listeners) {
        Log::Error("the event to dispatch  don't have an listener!");
        return false;
    }
    listeners->Call(info);
    return true;
}

bool EventManager::DispatchSimpleEvent(CustomEventType type, EventData eventData) {
    return DispatchEvent(BaseEventBody(type, nullptr, nullptr, {}, std::move(eventData)));
}

bool EventManager::QueueEvent(EventBody eventData) {
    if (!eventData) {
        Log::Error("Invalid event in QueueEvent()");
        return false;
    }
    State& bus = state();
    bus.eventQueueList[bus.activeQueue].push_back(std::move(eventData));
    return true;
}

bool EventManager::QueueSimpleEvent(CustomEventType eventType, EventData eventData) {
    return QueueEvent(std::make_shared<BaseEventBody>(eventType, nullptr, nullptr, BaseEventBody::ReceiverList(),
                                                      std::move(eventData)));
}

bool EventManager::AbortEvent(CustomEventType eventType, bool allOfType) {
    State& bus = state();
    auto& queue = bus.eventQueueList[bus.activeQueue];
    const auto matches = [&](const EventBody& event) { return event->type == eventType; };
    if (allOfType) {
        std::erase_if(queue, matches);
    } else {
        ListUtils::RemoveFirstMatch(queue, matches);
    }
    return true;
}

void EventManager::ClearAllListener() {
    for (auto& [type, listeners] : state().listenerMap) listeners.Clear();
}

bool EventManager::Update(int maxMillis) {
    State& bus = state();
    auto& due = bus.eventQueueList[bus.activeQueue];
    if (due.empty()) return true;
    bus.activeQueue = 1 - bus.activeQueue;
    auto& later = bus.eventQueueList[bus.activeQueue];
    later.clear();

    const auto begin = std::chrono::steady_clock::now();
    while (!due.empty()) {
        const EventBody event = std::move(due.front());
        due.pop_front();
        if (bus.Find(event->type)) DispatchEvent(*event);
        if (maxMillis != 0 && std::chrono::steady_clock::now() - begin >= std::chrono::milliseconds(maxMillis)) {
            const bool all = due.empty();
            later.insert(later.begin(), std::make_move_iterator(due.begin()), std::make_move_iterator(due.end()));
            due.clear();
            return all;
        }
    }
    return true;
}

Ref<EventMono> EventMono::_instance;

void EventMono::OnCreate() {
    if (_instance) {
        Destroy(gameObject);
        return;
    }
    _instance = this;
    gameObject->KeepAcrossScenes();
}

void EventListener::ListenEvent(CustomEventType eventType, const EventHandler& handle) {
    if (!m_handleMap.emplace(eventType, handle).second) {
        Log::Error(std::string("I am listening") + NameOf(eventType) + ",don't let me do it again!!");
        return;
    }
    EventManager::AddEventListener(eventType, {this, &EventListener::CheckReceiver});
}

void EventListener::StopListenEvent(CustomEventType eventType) {
    if (m_handleMap.erase(eventType)) {
        EventManager::RemoveEventListener(eventType, {this, &EventListener::CheckReceiver});
    }
}

void EventListener::CheckReceiver(BaseEventBody& eventInfo) {
    const auto found = m_handleMap.find(eventInfo.type);
    if (found == m_handleMap.end()) return;
    const auto& list = eventInfo.receiverList();
    const bool forNobody = !eventInfo.receiver() && list.empty();
    if (forNobody || (m_owner && (eventInfo.receiver() == m_owner.Get() ||
                                  std::find(list.begin(), list.end(), m_owner) != list.end()))) {
        found->second(eventInfo);
    }
}
