#pragma once

#include <memory>

#include "app/BaseEventBody.h"

using EventHandler = Handler<BaseEventBody&>;
using EventBody = std::shared_ptr<BaseEventBody>;

// The event bus. DispatchEvent calls the listeners immediately; QueueEvent defers the event to the next frame or later.
//
//     EventManager::AddEventListener(CustomEventType::Change_FighterInfo,
//                                    {this, &FighterListWindow::OnChange});
class EventManager {
public:
    static bool AddEventListener(CustomEventType eventType, const EventHandler& handle);
    static bool RemoveEventListener(CustomEventType eventType, const EventHandler& handle);

    static bool DispatchEvent(BaseEventBody& info);
    static bool DispatchEvent(BaseEventBody&& info) { return DispatchEvent(info); }
    static bool DispatchSimpleEvent(CustomEventType type, EventData eventData = {});

    static bool QueueEvent(EventBody eventData);
    static bool QueueSimpleEvent(CustomEventType eventType, EventData eventData = {});
    // Removes the first queued event of a type, or all of them. Events that are already being processed stay.
    static bool AbortEvent(CustomEventType eventType, bool allOfType);

    static void ClearAllListener();
    // Processes queued events, at least one, until maxMillis have passed (0: no limit). The rest comes first in the
    // next frame. Returns whether the queue is empty.
    static bool Update(int maxMillis);

private:
    struct State;
    static State& state();
};

// Calls EventManager::Update every frame; there is one for the whole run.
class EventMono : public Component {
public:
    int EventMsPerFrame = 20;

private:
    void OnCreate() override;
    void OnFrame() override { EventManager::Update(EventMsPerFrame); }

    static Ref<EventMono> _instance;
};

// The subscriptions of one entity. The entity only receives events that are addressed to it or have no receiver.
class EventListener : public Tracked {
public:
    explicit EventListener(BaseGameEntity* owner) : m_owner(owner) {}

    void ListenEvent(CustomEventType eventType, const EventHandler& handle);
    void StopListenEvent(CustomEventType eventType);
    void ClearEventHandler() { m_handlersByType.clear(); }
    void CheckReceiver(BaseEventBody& eventInfo);

private:
    Ref<BaseGameEntity> m_owner;
    std::unordered_map<CustomEventType, EventHandler> m_handlersByType;
};
