#pragma once

#include <any>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/CustomEventType.h"

// Types that event data must not have, since no listener could read them: float, and raw scene objects or managers
// without a Ref.
template <class T>
concept NoEventData = std::is_floating_point_v<T> ||
    (std::is_pointer_v<T>&& std::is_base_of_v<Tracked, std::remove_cv_t<std::remove_pointer_t<T>>>);

// The data of an event. A record is stored as shared_ptr, a scene object as Ref, an integer or enumeration as int, a
// text as std::string. Scene objects and records whose class derives from Tracked can be read as any of their base
// classes, all other records only as the class that was passed in.
class EventData {
public:
    EventData() = default;
    EventData(std::nullptr_t) {}
    template <class T>
    EventData(const Ref<T>& object) : m_value(Ref<Tracked>(object.Get())) {}
    template <class T>
    EventData(std::shared_ptr<T> record) : m_value(std::shared_ptr<StoredType<T>>(std::move(record))) {}
    template <class T>
    requires(!std::is_same_v<T, EventData> && !NoEventData<T>) EventData(T value) {
        if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
            m_value = static_cast<int>(value);
        } else if constexpr (std::is_convertible_v<T, std::string_view>) {
            m_value = std::string(std::string_view(value));
        } else {
            m_value = std::move(value);
        }
    }

    template <class T>
    std::shared_ptr<T> Record() const {
        const auto* found = std::any_cast<std::shared_ptr<StoredType<T>>>(&m_value);
        if (!found) return nullptr;
        if constexpr (std::is_same_v<StoredType<T>, T>) {
            return *found;
        } else {
            return std::dynamic_pointer_cast<T>(*found);
        }
    }
    template <class T>
    T* Object() const {
        const auto* found = std::any_cast<Ref<Tracked>>(&m_value);
        return found ? dynamic_cast<T*>(found->Get()) : nullptr;
    }
    std::optional<int> Number() const { return As<int>(); }
    std::optional<std::string> Text() const { return As<std::string>(); }
    template <class T>
    std::optional<T> As() const {
        static_assert(std::is_same_v<T, int> || !(std::is_arithmetic_v<T> || std::is_enum_v<T>), "it is read as int");
        const auto* found = std::any_cast<T>(&m_value);
        return found ? std::optional<T>(*found) : std::nullopt;
    }

private:
    template <class T>
    using StoredType = std::conditional_t<std::is_base_of_v<Tracked, T>, Tracked, T>;

    std::any m_value;
};

// An event: its type, its sender, its receiver and its data.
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
    BaseGameEntity* receiver() const { return m_receiver.Get(); }  // null if unset or if the receiver was destroyed
    const ReceiverList& receiverList() const { return m_receiverList; }
    const EventData& eventData() const { return m_eventData; }

private:
    Ref<BaseGameEntity> m_dispatcher;
    Ref<BaseGameEntity> m_receiver;
    ReceiverList m_receiverList;
    EventData m_eventData;
};
