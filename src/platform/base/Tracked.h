#pragma once

#include <algorithm>
#include <cstring>
#include <functional>
#include <memory>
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
    virtual ~Tracked() { MarkGone(); }

    bool IsGone() const { return m_gone; }

protected:
    void MarkGone() {
        m_gone = true;
        if (m_life) *m_life = false;
    }

private:
    template <class T>
    friend class Ref;
    template <class... Args>
    friend class Handler;

    const std::shared_ptr<bool>& Life() const;

    mutable std::shared_ptr<bool> m_life;
    bool m_gone = false;
};

// Whether a scene object is neither null nor destroyed. Valid until its scene is left.
inline bool Exists(const Tracked* object) {
    return object && !object->IsGone();
}

// A weak reference, which reads as null after the object was destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_object(object) {
        if (object) m_life = static_cast<const Tracked*>(object)->Life();
    }

    T* Get() const { return m_life && *m_life ? m_object : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }

private:
    T* m_object = nullptr;
    std::shared_ptr<bool> m_life;
};

namespace detail {
void LogThrown(const char* what);
std::shared_ptr<void> Own(void* object, void (*destroy)(void*));
}  // namespace detail

// Runs a callback. An exception is logged and ends only this call.
template <class Call>
void Guarded(const char* what, const Call& call) {
    try {
        call();
    } catch (...) {
        detail::LogThrown(what);
    }
}

template <class... Args>
class HandlerList;

// A delegate: an object and its method; two are equal if both are. It does nothing once the object is gone. It can also
// hold a plain function, or an object and a lambda, which is only equal to its own copies.
template <class... Args>
class Handler {
public:
    Handler() = default;
    Handler(std::nullptr_t) {}

    template <class T, class Owner, class Result>
    requires std::is_base_of_v<Owner, T> Handler(T* target, Result (Owner::*method)(Args...))
        : m_target(static_cast<Owner*>(target)), m_life(LifeOf(target)) {
        static_assert(sizeof(method) <= sizeof(m_method));
        std::memcpy(m_method, &method, sizeof(method));
        m_call = [](const Handler& self, Args... args) {
            Result (Owner::*method)(Args...);
            std::memcpy(&method, self.m_method, sizeof(method));
            (static_cast<Owner*>(self.m_target)->*method)(std::forward<Args>(args)...);
        };
    }

    Handler(void (*function)(Args...)) {
        if (!function) return;
        std::memcpy(m_method, &function, sizeof(function));
        m_call = [](const Handler& self, Args... args) {
            void (*function)(Args...);
            std::memcpy(&function, self.m_method, sizeof(function));
            function(std::forward<Args>(args)...);
        };
    }

    template <class T, class Call>
    requires std::is_invocable_v<Call&, Args...> && std::is_base_of_v<Tracked, T> Handler(T* target, Call call)
        : m_target(target),
          m_life(LifeOf(target)),
          m_own(detail::Own(new Call(std::move(call)), [](void* own) { delete static_cast<Call*>(own); })) {
        m_call = [](const Handler& self, Args... args) {
            (*static_cast<Call*>(self.m_own.get()))(std::forward<Args>(args)...);
        };
    }

    explicit operator bool() const { return m_call != nullptr; }
    bool IsGone() const { return m_life && !*m_life; }

    // Calls the method unless the object is gone. Exceptions are passed on to the caller.
    void operator()(Args... args) const {
        const Handler self = *this;  // keeps this handler alive if the call replaces it
        self.CallInPlace(std::forward<Args>(args)...);
    }

    bool operator==(const Handler& other) const {
        return m_target == other.m_target && m_call == other.m_call && m_own == other.m_own &&
               std::memcmp(m_method, other.m_method, sizeof(m_method)) == 0;
    }

private:
    friend class HandlerList<Args...>;

    static std::shared_ptr<bool> LifeOf(const Tracked* target) { return target ? target->Life() : nullptr; }

    void CallInPlace(Args... args) const {
        if (m_call && !IsGone()) m_call(*this, std::forward<Args>(args)...);
    }

    void* m_target = nullptr;
    void (*m_call)(const Handler&, Args...) = nullptr;
    unsigned char m_method[2 * sizeof(void*)] = {};
    std::shared_ptr<bool> m_life;
    std::shared_ptr<void> m_own;  // the lambda that this handler calls, or null
};

// A signal with handlers in the order of subscription. A handler can be added twice; removing removes the last equal
// one. A call uses the list as it was at its start, and skips handlers whose object is gone; these are removed when the
// list grows.
template <class... Args>
class HandlerList {
public:
    using Entry = Handler<Args...>;

    void Add(Entry handler) {
        if (!handler) return;
        auto& own = Own();
        if (own.size() == own.capacity()) {
            std::erase_if(own, [](const Entry& entry) { return entry.IsGone(); });
            own.reserve(2 * own.size() + 1);
        }
        own.push_back(std::move(handler));
    }

    void Remove(const Entry& handler) {
        if (!m_list) return;
        for (size_t i = m_list->size(); i-- > 0;) {
            if ((*m_list)[i] == handler) {
                auto& own = Own();
                own.erase(own.begin() + static_cast<std::ptrdiff_t>(i));
                return;
            }
        }
    }

    void Call(Args... args) {
        if (!m_list || m_list->empty()) return;
        const std::shared_ptr<std::vector<Entry>> list = m_list;  // keeps the running handlers alive
        for (const Entry& handler : *list) Guarded("handler", [&] { handler.CallInPlace(args...); });
    }

    void Clear() { m_list.reset(); }
    size_t Count() const {  // number of handlers whose object still exists
        if (!m_list) return 0;
        return std::count_if(m_list->begin(), m_list->end(), [](const Entry& entry) { return !entry.IsGone(); });
    }
    bool Empty() const { return Count() == 0; }

private:
    // The list for changes: copy-on-write if a call is iterating over it.
    std::vector<Entry>& Own() {
        if (!m_list) {
            m_list = std::make_shared<std::vector<Entry>>();
        } else if (m_list.use_count() > 1) {
            m_list = std::make_shared<std::vector<Entry>>(*m_list);
        }
        return *m_list;
    }

    std::shared_ptr<std::vector<Entry>> m_list;
};
