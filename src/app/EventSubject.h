/*
 * Lets an object publish named events with no argument or with one argument passed by const
 * reference. The public overloads forward to AddHandler, RemoveHandler and Raise, which share
 * eventMap: each name leads to a handler list whose type is hidden behind EventHandlers and
 * recovered by a dynamic cast. The first handler added to an empty name fixes its signature;
 * adding or removing one of another signature is logged and changes nothing.
 */
#pragma once

#include <map>
#include <string>
#include <typeinfo>
#include <variant>

#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Tracked.h"

// Base of state objects that publish named changes to their own listeners. All handlers of a name must have the same
// signature; a name can get another signature once it has no handlers.
class EventSubject : public Tracked {
public:
    void AddEventListener(const std::string& eventName, const Handler<>& onEventAction) {
        AddHandler<>(eventName, onEventAction);
    }
    template <class T>
    void AddEventListener(const std::string& eventName, const Handler<const T&>& onEventAction) {
        AddHandler<const T&>(eventName, onEventAction);
    }
    void RemoveEventListener(const std::string& eventName, const Handler<>& onEventAction) {
        RemoveHandler<>(eventName, onEventAction);
    }
    template <class T>
    void RemoveEventListener(const std::string& eventName, const Handler<const T&>& onEventAction) {
        RemoveHandler<const T&>(eventName, onEventAction);
    }

    void DispatchEvent(const std::string& eventName) { Raise<>(eventName); }
    // T comes from the argument and must match the handlers exactly, as nothing is converted:
    // dispatching 5 reaches handlers for const int&, not those for const float&.
    template <class T>
    void DispatchEvent(const std::string& eventName, const T& para) {
        Raise<const T&>(eventName, para);
    }

private:
    // What can be asked of a list without knowing its argument types. Signature only serves the
    // error messages.
    struct EventHandlers {
        virtual ~EventHandlers() = default;
        virtual bool Empty() const = 0;
        virtual const char* Signature() const = 0;
    };
    template <class... Args>
    struct TypedEventHandlers : EventHandlers {
        HandlerList<Args...> handlers;
        bool Empty() const override { return handlers.Empty(); }
        const char* Signature() const override { return typeid(Handler<Args...>).name(); }
    };

    template <class... Args>
    void AddHandler(const std::string& eventName, const Handler<Args...>& handler) {
        // A new name gets a null entry, which the next line fills at once; RemoveHandler relies on
        // finding no null in the map. The reference makes that assignment replace the entry in the
        // map itself.
        std::shared_ptr<EventHandlers>& entry = eventMap[eventName];
        // Replacing an empty list is what frees the name for another signature, for example const
        // std::string& after the last const int& handler has gone.
        if (!entry || entry->Empty()) entry = std::make_shared<TypedEventHandlers<Args...>>();
        auto typedHandlers = std::dynamic_pointer_cast<TypedEventHandlers<Args...>>(entry);
        if (!typedHandlers) {
            Log::Error(Format("Try to add not correct event {0}. Current type is {1}, adding type is {2}.", eventName,
                              entry->Signature(), typeid(handler).name()));
            return;
        }
        typedHandlers->handlers.Add(handler);
    }

    template <class... Args>
    void RemoveHandler(const std::string& eventName, const Handler<Args...>& handler) {
        const auto found = eventMap.find(eventName);
        // An empty list returns before the cast, so removing a handler of an earlier signature
        // isn't reported as an error.
        if (found == eventMap.end() || found->second->Empty()) return;
        auto typedHandlers = std::dynamic_pointer_cast<TypedEventHandlers<Args...>>(found->second);
        if (!typedHandlers) {
            Log::Error(Format("Remove listener {0}\" failed, Current type is {1}, adding type is {2}.", eventName,
                              found->second->Signature(), typeid(handler).name()));
            return;
        }
        typedHandlers->handlers.Remove(handler);
    }

    // Callers name Args explicitly. Deduced from the value, it would be T instead of const T&, and
    // the cast would look for a different list type.
    template <class... Args>
    void Raise(const std::string& eventName, Args... args) {
        const auto found = eventMap.find(eventName);
        if (found == eventMap.end()) return;
        // The cast yields a shared pointer of its own, which keeps the list alive if a handler
        // empties it and adds one of another signature during the call. A mismatched signature is
        // passed over silently.
        if (auto typedHandlers = std::dynamic_pointer_cast<TypedEventHandlers<Args...>>(found->second))
            typedHandlers->handlers.Call(args...);
    }

    std::map<std::string, std::shared_ptr<EventHandlers>> eventMap;
};
