#pragma once

#include <any>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/CustomEventType.h"

// What an event carries: a record as shared_ptr, a scene object as Ref, a number or enumeration as int, a text as
// std::string. A reader that asks for another type finds nothing.
class EventData {
public:
    EventData() = default;
    EventData(std::nullptr_t) {}
    template <class T>
    requires(!std::is_same_v<std::decay_t<T>, EventData>) EventData(T value) {
        if constexpr (std::is_enum_v<T>) {
            m_value = static_cast<int>(value);
        } else if constexpr (std::is_convertible_v<T, std::string>) {
            m_value = std::string(std::move(value));
        } else {
            m_value = std::move(value);
        }
    }

    bool IsNone() const { return !m_value.has_value(); }
    template <class T>
    std::shared_ptr<T> Record() const {
        const auto* found = std::any_cast<std::shared_ptr<T>>(&m_value);
        return found ? *found : nullptr;
    }
    template <class T>
    T* Object() const {
        const auto* found = std::any_cast<Ref<T>>(&m_value);
        return found ? found->Get() : nullptr;
    }
    std::optional<int> Number() const { return As<int>(); }
    std::optional<std::string> Text() const { return As<std::string>(); }
    template <class T>
    std::optional<T> As() const {
        const auto* found = std::any_cast<T>(&m_value);
        return found ? std::optional<T>(*found) : std::nullopt;
    }

private:
    std::any m_value;
};

// An event: its type, who raised it, whom it is for, and what it carries.
class BaseEventBody {
public:
    using ReceiverList = std::vector<Ref<BaseGameEntity>>;

    explicit BaseEventBody(CustomEventType type, BaseGameEntity* dispatcher = nullptr,
                           BaseGameEntity* receiver = nullptr, ReceiverList receiverList = {}, EventData eventData = {})
        : type(type),
          m_dispatcher(dispatcher),
          m_receiver(receiver),
          m_receiverList(std::move(receiverList)),
          m_eventData(std::move(eventData)) {}
    virtual ~BaseEventBody() = default;

    CustomEventType type;
    BaseGameEntity* dispather() const { return m_dispatcher.Get(); }
    BaseGameEntity* receiver() const { return m_receiver.Get(); }  // one that was destroyed counts as none
    const ReceiverList& receiverList() const { return m_receiverList; }
    const EventData& eventData() const { return m_eventData; }

private:
    Ref<BaseGameEntity> m_dispatcher;
    Ref<BaseGameEntity> m_receiver;
    ReceiverList m_receiverList;
    EventData m_eventData;
};
