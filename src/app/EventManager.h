#pragma once

#include <memory>

#include "app/BaseEventBody.h"

using EventHandler = Handler<BaseEventBody&>;
using EventBody = std::shared_ptr<BaseEventBody>;

// The bus: DispatchEvent calls the listeners of an id at once, QueueEvent leaves the event to the pump, which handles
// it one frame later at the earliest.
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
    // Takes the first queued event of a type, or all of them, out of the list that still fills.
    static bool AbortEvent(CustomEventType eventType, bool allOfType);

    static void ClearAllListener();
    // The pump. It handles at least one event and stops when so many milliseconds are over (0: no limit); what is left
    // comes first in the next frame. Says whether all was handled.
    static bool Update(int maxMillis);

private:
    struct State;
    static State& state();
};

// Runs the pump each frame; one for the whole run.
class EventMono : public Component {
public:
    int EventMsPerFrame = 20;

private:
    void OnCreate() override;
    void OnFrame() override { EventManager::Update(EventMsPerFrame); }

    static Ref<EventMono> _instance;
};

// The subscriptions of one entity: it hears only events that are for nobody in particular or for itself.
class EventListener : public Tracked {
public:
    explicit EventListener(BaseGameEntity* owner) : m_owner(owner) {}

    void ListenEvent(CustomEventType eventType, const EventHandler& handle);
    void StopListenEvent(CustomEventType eventType);
    void ClearEventHandler() { m_handleMap.clear(); }
    void CheckReceiver(BaseEventBody& eventInfo);

private:
    Ref<BaseGameEntity> m_owner;
    std::unordered_map<CustomEventType, EventHandler> m_handleMap;
};
