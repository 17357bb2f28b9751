#pragma once

#include <algorithm>
#include <concepts>
#include <cstring>
#include <functional>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

// Base of objects that handlers and weak references can outlive: scene objects and managers. A scene object counts as
// gone as soon as it is destroyed, although its memory is only freed with its scene.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() { MarkDestroyed(); }

    bool IsDestroyed() const { return m_isDestroyed; }

protected:
    void MarkDestroyed() {
        m_isDestroyed = true;
        if (m_aliveFlag) *m_aliveFlag = false;
    }

private:
    template <class T>
    friend class Ref;
    template <class... Args>
    friend class Handler;

    const std::shared_ptr<bool>& AliveFlag() const;

    mutable std::shared_ptr<bool> m_aliveFlag;
    bool m_isDestroyed = false;
};

// Whether a scene object is neither null nor destroyed. Valid until its scene is left.
inline bool Exists(const Tracked* object) {
    return object && !object->IsDestroyed();
}

// A weak reference, which reads as null after the object was destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_object(object) {
        if (object) m_aliveFlag = static_cast<const Tracked*>(object)->AliveFlag();
    }

    T* Get() const { return m_aliveFlag && *m_aliveFlag ? m_object : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }

private:
    T* m_object = nullptr;
    std::shared_ptr<bool> m_aliveFlag;
};

namespace detail {
void LogException(const char* context);
std::shared_ptr<void> OwnObject(void* object, void (*destroy)(void*));
}  // namespace detail

// Runs a callback. An exception is logged and ends only this call.
template <class Call>
void CallSafely(const char* context, const Call& call) {
    try {
        call();
    } catch (...) {
        detail::LogException(context);
    }
}

template <class... Args>
class HandlerList;

// Whether a handler with these arguments can call it, with them or without any.
template <class Call, class... Args>
concept Callback = std::is_invocable_v<Call, Args...> || std::is_invocable_v<Call>;

// A delegate: an object and its method; two are equal if both are. It does nothing once the object is gone. It can also
// hold a plain function, or an object and a lambda, which is only equal to its own copies. Methods, lambdas and other
// handlers without parameters are called without the arguments.
template <class... Args>
class Handler {
public:
    Handler() = default;
    Handler(std::nullptr_t) {}

    template <std::derived_from<Tracked> T, class Owner, class Result, class... Parameters>
    Handler(T* target, Result (Owner::*method)(Parameters...))
        : m_target(static_cast<Owner*>(target)), m_aliveFlag(AliveFlagOf(target)) {
        static_assert(sizeof(method) <= sizeof(m_methodBytes));
        std::memcpy(m_methodBytes, &method, sizeof(method));
        m_invokeFunction = [](const Handler& self, Args... args) {
            Result (Owner::*method)(Parameters...);
            std::memcpy(&method, self.m_methodBytes, sizeof(method));
            Owner* const owner = static_cast<Owner*>(self.m_target);
            if constexpr (sizeof...(Parameters) == 0) {
                (owner->*method)();
            } else {
                (owner->*method)(std::forward<Args>(args)...);
            }
        };
    }

    Handler(void (*function)(Args...)) {
        if (!function) return;
        std::memcpy(m_methodBytes, &function, sizeof(function));
        m_invokeFunction = [](const Handler& self, Args... args) {
            void (*function)(Args...);
            std::memcpy(&function, self.m_methodBytes, sizeof(function));
            function(std::forward<Args>(args)...);
        };
    }

    template <std::derived_from<Tracked> T, Callback<Args...> Call>
    Handler(T* target, Call call)
        : m_target(target),
          m_aliveFlag(AliveFlagOf(target)),
          m_ownedLambda(
              detail::OwnObject(new Call(std::move(call)), [](void* object) { delete static_cast<Call*>(object); })) {
        m_invokeFunction = [](const Handler& self, Args... args) {
            Call& call = *static_cast<Call*>(self.m_ownedLambda.get());
            if constexpr (std::is_invocable_v<Call, Args...>) {
                call(std::forward<Args>(args)...);
            } else {
                call();
            }
        };
    }

    template <std::same_as<Handler<>> Other>  // a template, so that it doesn't replace the copy constructor
    Handler(Other handler) {
        if (!handler) return;
        std::shared_ptr<bool> aliveFlag = handler.m_aliveFlag;
        *this = Handler(static_cast<Tracked*>(nullptr), [handler = std::move(handler)] { handler(); });
        m_aliveFlag = std::move(aliveFlag);
    }

    explicit operator bool() const { return m_invokeFunction != nullptr; }
    bool IsTargetDestroyed() const { return m_aliveFlag && !*m_aliveFlag; }

    // Calls the method unless the object is gone. Exceptions are passed on to the caller.
    void operator()(Args... args) const {
        const Handler self = *this;  // keeps this handler alive if the call replaces it
        self.Invoke(std::forward<Args>(args)...);
    }

    bool operator==(const Handler& other) const {
        return m_target == other.m_target && m_invokeFunction == other.m_invokeFunction &&
               m_ownedLambda == other.m_ownedLambda &&
               std::memcmp(m_methodBytes, other.m_methodBytes, sizeof(m_methodBytes)) == 0;
    }

private:
    template <class...>
    friend class Handler;
    friend class HandlerList<Args...>;

    static std::shared_ptr<bool> AliveFlagOf(const Tracked* target) { return target ? target->AliveFlag() : nullptr; }

    void Invoke(Args... args) const {
        if (m_invokeFunction && !IsTargetDestroyed()) m_invokeFunction(*this, std::forward<Args>(args)...);
    }

    void* m_target = nullptr;
    void (*m_invokeFunction)(const Handler&, Args...) = nullptr;
    unsigned char m_methodBytes[2 * sizeof(void*)] = {};
    std::shared_ptr<bool> m_aliveFlag;
    std::shared_ptr<void> m_ownedLambda;  // the lambda that this handler calls, or null
};

// A handler for an object's method that also ends with another object, the scope. The method's last parameters get the
// given values, the handler has the others.
template <class T, class... Parameters, class... Values>
auto BindUntilDestroyed(Tracked* scope, T* target, void (T::*method)(Parameters...), Values... values) {
    return [&]<size_t... I>(std::index_sequence<I...>) {
        using All = std::tuple<Parameters...>;
        return Handler<std::tuple_element_t<I, All>...>(scope, [=](std::tuple_element_t<I, All>... args) {
            if (Exists(target)) (target->*method)(std::forward<std::tuple_element_t<I, All>>(args)..., values...);
        });
    }
    (std::make_index_sequence<sizeof...(Parameters) - sizeof...(Values)>());
}

// A signal with handlers in the order of subscription. A handler can be added twice; removing removes the last equal
// one. A call uses the list as it was at its start, and skips handlers whose object is gone; these are removed when the
// list grows.
template <class... Args>
class HandlerList {
public:
    using Entry = Handler<Args...>;

    void Add(Entry handler) {
        if (!handler) return;
        auto& handlers = GetWritableHandlers();
        if (handlers.size() == handlers.capacity()) {
            std::erase_if(handlers, [](const Entry& entry) { return entry.IsTargetDestroyed(); });
            handlers.reserve(2 * handlers.size() + 1);
        }
        handlers.push_back(std::move(handler));
    }

    void Remove(const Entry& handler) {
        if (!m_handlers) return;
        for (size_t i = m_handlers->size(); i-- > 0;) {
            if ((*m_handlers)[i] == handler) {
                auto& handlers = GetWritableHandlers();
                handlers.erase(handlers.begin() + static_cast<std::ptrdiff_t>(i));
                return;
            }
        }
    }

    void Call(Args... args) {
        if (!m_handlers || m_handlers->empty()) return;
        const std::shared_ptr<std::vector<Entry>> handlers = m_handlers;  // keeps the running handlers alive
        for (const Entry& handler : *handlers) CallSafely("handler", [&] { handler.Invoke(args...); });
    }

    void Clear() { m_handlers.reset(); }
    size_t Count() const {  // number of handlers whose object still exists
        if (!m_handlers) return 0;
        return std::count_if(m_handlers->begin(), m_handlers->end(),
                             [](const Entry& entry) { return !entry.IsTargetDestroyed(); });
    }
    bool Empty() const { return Count() == 0; }

private:
    // The list for changes: copy-on-write if a call is iterating over it.
    std::vector<Entry>& GetWritableHandlers() {
        if (!m_handlers) {
            m_handlers = std::make_shared<std::vector<Entry>>();
        } else if (m_handlers.use_count() > 1) {
            m_handlers = std::make_shared<std::vector<Entry>>(*m_handlers);
        }
        return *m_handlers;
    }

    std::shared_ptr<std::vector<Entry>> m_handlers;
};
