/*
 * Delivers events to handlers kept in one list per event type, either at once through
 * DispatchEvent or later through a queue that Update drains. Two queues take turns, so what
 * handlers queue during an Update waits for the next one. EventListener sits on top: it registers
 * its CheckReceiver for each type it listens to, and that method filters by receiver before it
 * calls the stored handler.
 */
#include "app/EventManager.h"

#include <algorithm>
#include <chrono>
#include <deque>

#include "app/util/ListUtils.h"
#include "platform/base/Log.h"

struct EventManager::State {
    std::unordered_map<CustomEventType, HandlerList<BaseEventBody&>> listenersByType;
    std::deque<EventBody> eventQueues[2];
    int activeQueueIndex = 0;  // index of the queue that new events are added to

    State() {
        // Each known type gets its list up front. A null from FindListeners therefore means an
        // unknown type, not one without listeners.
        for (CustomEventType type : AllEventTypes()) listenersByType[type];
    }

    HandlerList<BaseEventBody&>* FindListeners(CustomEventType type) {
        const auto found = listenersByType.find(type);
        return found == listenersByType.end() ? nullptr : &found->second;
    }
};

EventManager::State& EventManager::state() {
    // Created on first use, so it is ready whichever caller comes first.
    static State state;
    return state;
}

bool EventManager::AddEventListener(CustomEventType eventType, const EventHandler& handle) {
    auto* listeners = state().FindListeners(eventType);
    if (!listeners) {
        Log::Error("the event isn't exist!");
        return false;
    }
    listeners->Add(handle);
    return true;
}

bool EventManager::RemoveEventListener(CustomEventType eventType, const EventHandler& handle) {
    auto* listeners = state().FindListeners(eventType);
    if (listeners) listeners->Remove(handle);
    return listeners != nullptr;
}

// True means that the type is known, even if its list is empty and nobody was called.
bool EventManager::DispatchEvent(BaseEventBody& info) {
    auto* listeners = state().FindListeners(info.type);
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
    State& queueState = state();
    queueState.eventQueues[queueState.activeQueueIndex].push_back(std::move(eventData));
    return true;
}

bool EventManager::QueueSimpleEvent(CustomEventType eventType, EventData eventData) {
    return QueueEvent(std::make_shared<BaseEventBody>(eventType, nullptr, nullptr, BaseEventBody::ReceiverList(),
                                                      std::move(eventData)));
}

bool EventManager::AbortEvent(CustomEventType eventType, bool allOfType) {
    State& queueState = state();
    auto& queue = queueState.eventQueues[queueState.activeQueueIndex];
    const auto matches = [&](const EventBody& event) { return event->type == eventType; };
    if (allOfType) {
        std::erase_if(queue, matches);
    } else {
        ListUtils::RemoveFirstMatch(queue, matches);
    }
    // Also true if nothing matched.
    return true;
}

void EventManager::ClearAllListener() {
    // Empties the lists but keeps the entries, because AddEventListener refuses types without one.
    for (auto& [type, listeners] : state().listenersByType) listeners.Clear();
}

bool EventManager::Update(int maxMillis) {
    State& queueState = state();
    auto& dueEvents = queueState.eventQueues[queueState.activeQueueIndex];
    if (dueEvents.empty()) return true;
    // Must happen before the first dispatch. Handlers then queue into the other deque; otherwise a
    // handler that queues its own event again would keep the loop below running forever when there
    // is no time limit.
    queueState.activeQueueIndex = 1 - queueState.activeQueueIndex;
    auto& nextQueue = queueState.eventQueues[queueState.activeQueueIndex];
    nextQueue.clear();

    const auto startTime = std::chrono::steady_clock::now();
    while (!dueEvents.empty()) {
        // Taken out of the queue before the call; this pointer keeps the event alive until its
        // handlers are done.
        const EventBody event = std::move(dueEvents.front());
        dueEvents.pop_front();
        // Unknown types are dropped here without the error that DispatchEvent would log.
        if (queueState.FindListeners(event->type)) DispatchEvent(*event);
        // Checked only after an event, so one slow handler can overrun the limit. With 20 ms and
        // events of 15 ms each, two are processed and the third is left over.
        if (maxMillis != 0 && std::chrono::steady_clock::now() - startTime >= std::chrono::milliseconds(maxMillis)) {
            // Has to be read before clear(). It speaks of this batch only, not of events queued
            // meanwhile.
            const bool isQueueEmpty = dueEvents.empty();
            // Leftovers go to the front to keep the order: if A of A, B, C was processed and its
            // handler queued D, the next round is B, C, D.
            nextQueue.insert(nextQueue.begin(), std::make_move_iterator(dueEvents.begin()),
                             std::make_move_iterator(dueEvents.end()));
            dueEvents.clear();
            return isQueueEmpty;
        }
    }
    return true;
}

Ref<EventMono> EventMono::_instance;

void EventMono::OnCreate() {
    // A second instance removes its own object, as two would run Update twice per frame.
    if (_instance) {
        Destroy(gameObject);
        return;
    }
    _instance = this;
    gameObject->KeepAcrossScenes();
}

void EventListener::ListenEvent(CustomEventType eventType, const EventHandler& handle) {
    // One handler per type: emplace leaves an existing one in place, and the bus isn't given a
    // second registration that would call it twice.
    if (!m_handlersByType.emplace(eventType, handle).second) {
        Log::Error(std::string("I am listening") + NameOf(eventType) + ",don't let me do it again!!");
        return;
    }
    EventManager::AddEventListener(eventType, {this, &EventListener::CheckReceiver});
}

void EventListener::StopListenEvent(CustomEventType eventType) {
    if (m_handlersByType.erase(eventType)) {
        EventManager::RemoveEventListener(eventType, {this, &EventListener::CheckReceiver});
    }
}

void EventListener::CheckReceiver(BaseEventBody& eventInfo) {
    const auto found = m_handlersByType.find(eventInfo.type);
    // ClearEventHandler empties the map but leaves the bus registrations, so a type can arrive
    // here without a handler.
    if (found == m_handlersByType.end()) return;
    const auto& receivers = eventInfo.receiverList();
    const bool hasNoReceiver = !eventInfo.receiver() && receivers.empty();
    // The test of m_owner matters for events that have only a receiver list: their single receiver
    // is null and would equal an empty owner.
    if (hasNoReceiver || (m_owner && (eventInfo.receiver() == m_owner.Get() ||
                                      std::find(receivers.begin(), receivers.end(), m_owner) != receivers.end()))) {
        found->second(eventInfo);
    }
}
